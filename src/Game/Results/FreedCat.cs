using System.Numerics;
using Engine;
using static Levels.LevelSpriteSetting;

namespace QXGame;

/// <summary>A cat that stands where it was on the board, comes forward, rejoices and hops off.</summary>
public sealed class FreedCat : Component
{
    /// <summary>Seconds that the cat takes to come forward, and then rests before it rejoices.</summary>
    const float ComesForward = 1.35f, HopsHappily = 0.1f;

    /// <summary>When it hops off after that, and for how long, as in the state "Walk".</summary>
    const float HopsOff = 2, HopsOffSeconds = 1.5f;

    [At("obj_cat")] Skeleton _figure = null!;
    [At("obj_cat")] Animator _walk = null!;

    public Vector2 Size => _figure.size;

    /// <summary>The figure that it is drawn as.</summary>
    public SkeletonData? Look { set => _figure.Data = value; }

    /// <summary>Begins as large and at the same place as the cat on the board.</summary>
    /// <param name="wait">Seconds until it comes forward; call <see cref="Walk"/> then.</param>
    /// <param name="way">How much farther than a single cat it has to hop to leave the screen.</param>
    public void ComeForward(LevelSprite cat, Canvas canvas, float wait, Vector2 goal, float scale, float way)
    {
        float size = cat.skeletonAnimation.size.X * cat.Node.LocalScale.X;
        var place = UIUtil.WorldToUIPosition(canvas, cat.Node.Position);
        var edge = UIUtil.WorldToUIPosition(canvas, cat.Node.Position + new Vector3(size, 0, 0));
        Node.LocalPosition = new Vector3(place, 0);
        Node.LocalScale = new Vector2((edge.X - place.X) / Size.X);
        Look = cat.skeletonAnimation.Data;
        _figure.Play(StateToAnimationName[RoleState.Calm], true);
        new Sequence(Node)
            .Insert(wait, Node.MoveTo(goal, ComesForward).Ease(Ease.InOutQuad))
            .Insert(wait, Node.ScaleTo(scale, ComesForward).Ease(Ease.InOutQuad))
            .Insert(wait + HopsOff, Node.MoveTo(goal + new Vector2(way, 0), HopsOffSeconds).Ease(Ease.InSine));
    }

    public void Walk()
    {
        _walk.Play("Walk");
        _figure.Play(ActionToAnimationName[RoleAction.Move], true);
        _figure.Queue(ActionToAnimationName[RoleAction.MoveIdle], false, ComesForward, () =>
        {
            _figure.Play(ActionToAnimationName[RoleAction.MoveHappy], true);
            _figure.Queue(ActionToAnimationName[RoleAction.HappyMove], false, HopsHappily, () => _figure.Play(ActionToAnimationName[RoleAction.Move], true));
        });
    }
}
