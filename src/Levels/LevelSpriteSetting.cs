/*
 * Ties a cat's id to its skeleton's address and maps moods and actions to animation names, in
 * static tables that all cats share.
 */
namespace Levels;

/// <summary>One kind of cat.</summary>
public sealed class LevelSpriteSetting
{
    public enum RoleState
    {
        /// <summary>
        /// Has no entry in StateToAnimationName, so indexing that table with it throws.
        /// </summary>
        None,
        Sad,
        Calm,
    }

    public enum RoleAction
    {
        Look,
        Raise,
        Trapped,
        Move,
        MoveIdle,
        MoveHappy,
        HappyMove,
    }

    public static readonly IReadOnlyDictionary<RoleState, string> StateToAnimationName = new Dictionary<RoleState, string>
    {
        [RoleState.Sad] = "trapped_idle",
        [RoleState.Calm] = "idle",
    };

    /// <summary>
    /// Covers each RoleAction; a new action needs its entry here too.
    /// </summary>
    public static readonly IReadOnlyDictionary<RoleAction, string> ActionToAnimationName = new Dictionary<RoleAction, string>
    {
        [RoleAction.Look] = "look",
        [RoleAction.Raise] = "raise_head",
        [RoleAction.Trapped] = "trapped",
        [RoleAction.Move] = "move",
        [RoleAction.MoveIdle] = "move_idle",
        [RoleAction.MoveHappy] = "move_happy",
        [RoleAction.HappyMove] = "happy_move",
    };

    /// <summary>What levels call this cat by.</summary>
    public int id;

    /// <summary>
    /// Stem of the skeleton's address: "tom" gives "tom_SkeletonData", so renaming it changes which
    /// address is built.
    /// </summary>
    public string roleName = "";

    /// <summary>The address of the cat's skeleton and animations.</summary>
    public string GetSkeletonDataName() => roleName + "_SkeletonData";
}
