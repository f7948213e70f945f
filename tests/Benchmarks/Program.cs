using Benchmarks;

return args switch
{
    ["frames"] => Frames.Run(),
    ["first-picture"] => FirstPicture.Show(),
    _ => Micro.Run(args),
};
