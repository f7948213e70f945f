using Benchmarks;

return args switch
{
    ["frames"] => Frames.Run(),
    ["level-frames"] => LevelFrames.Run(),
    ["first-picture"] => FirstPicture.Show(),
    _ => Micro.Run(args),
};
