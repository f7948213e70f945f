using Levels;

namespace Authoring;

/// <summary>Turns arrows of a finished layout end for end, until none looks into a cat and a careless player loses as often as planned.</summary>
public sealed class ArrowTurner
{
    readonly SegGenContext _ctx;
    readonly LevelPlan _plan;

    /// <summary>Always holds the arrows as they lie now.</summary>
    readonly LevelConfig _draft;

    CarelessPlayer _player;

    ArrowTurner(SegGenContext ctx, LevelPlan plan)
    {
        (_ctx, _plan) = (ctx, plan);
        _draft = plan.Draft(ctx.Segments);
        _player = new CarelessPlayer(_draft);
    }

    /// <returns>False when turning alone doesn't get there.</returns>
    public static bool Turn(SegGenContext ctx, LevelPlan plan)
    {
        var turner = new ArrowTurner(ctx, plan);
        bool isDone = turner.TurnFromCats() && turner.MeetLosses();
        SolvabilityUtil.Validate(ctx);
        return isDone;
    }

    bool TurnFromCats() => _ctx.Segments.FindAll(LooksIntoCat).TrueForAll(arrow => TryTurn(arrow, static _ => true));

    bool MeetLosses()
    {
        var arrows = _ctx.Segments.ToList();
        _ctx.Rnd.Shuffle(arrows);
        foreach (var arrow in arrows.TakeWhile(_ => !_plan.Allows(_player.Losses)))
        {
            bool wantsMore = _player.Losses < _plan.Losses.Least;
            TryTurn(arrow, next => next.Bumps > _player.Bumps == wantsMore);
        }
        return _plan.Allows(_player.Losses);
    }

    bool LooksIntoCat(SegmentConfig arrow) => LevelGate.LooksIntoCat(arrow, _draft);

    /// <param name="isBetter">Judges by how a careless player fares afterwards.</param>
    bool TryTurn(SegmentConfig arrow, Func<CarelessPlayer, bool> isBetter)
    {
        if (_ctx.FixedSegIds.Contains(arrow.Id))
            return false;
        SegGenerator.Reverse(arrow);
        if (SolvabilityUtil.CheckSolvable(_ctx) && !LooksIntoCat(arrow) && new CarelessPlayer(_draft) is var next && isBetter(next))
        {
            _ctx.MapCells(arrow);
            _player = next;
            return true;
        }
        SegGenerator.Reverse(arrow);
        return false;
    }
}
