using Benchmarks;

return args switch
{
    ["frames"] => Frames.Run(),
    ["level-frames"] => LevelFrames.Run(),
    ["start"] => ColdStart.Run(),
    _ => Micro.Run(args),
};
