using BenchmarkDotNet.Running;
using Benchmarks;

if (args is ["frames"])
    return Frames.Run();
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
return 0;
