using Benchmarks;

return args switch
{
    ["frames"] => Frames.Run(),
    ["level-frames"] => LevelFrames.Run(),
    ["start"] => ColdStart.Run(),
    [ColdStart.Once] => ColdStart.RunOnce(),
    ["next-level-frames"] => NextLevelFrames.Run(),
    _ => Micro.Run(args),
};
