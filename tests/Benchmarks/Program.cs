using Benchmarks;

return args switch
{
    ["frames"] => Frames.Run(),
    ["level-frames"] => LevelFrames.Run(),
    ["start"] => ColdStart.Run(),
    [ColdStart.Game] => ColdStart.RunGame(),
    [ColdStart.Bare] => BareStart.Run(),
    ["play", var minutes] => PlayedFrames.Run(minutes),
    [PlayedFrames.Game, var minutes] => PlayedFrames.RunGame(minutes),
    ["next-level-frames"] => NextLevelFrames.Run(),
    ["workbench"] => TabOpenings.Run(),
    _ => Micro.Run(args),
};
