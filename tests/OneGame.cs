using Xunit.Sdk;
using Xunit.v3;

// One process holds one game at a time.
[assembly: Parallelization(Mode = ParallelMode.None)]
