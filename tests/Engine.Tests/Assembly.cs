// One game runs at a time.
[assembly: Parallelization(Mode = Xunit.Sdk.ParallelMode.None)]
