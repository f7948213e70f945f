using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Jobs;
using BenchmarkDotNet.Running;
using BenchmarkDotNet.Toolchains.InProcess.Emit;

namespace Benchmarks;

/// <summary>The measured paths that are shorter than a frame, run within this process.</summary>
static class Micro
{
    public static int Run(string[] args)
    {
        var inThisProcess = DefaultConfig.Instance.AddJob(Job.ShortRun.WithToolchain(InProcessEmitToolchain.Instance));
        BenchmarkSwitcher.FromAssembly(typeof(Micro).Assembly).Run(args, inThisProcess);
        return 0;
    }
}
