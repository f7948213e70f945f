static class Allocation
{
    const int Runs = 5;

    /// <summary>The bytes that the best of five runs takes on this thread: now and then the runtime itself takes some.</summary>
    public static long Of(Action run) => Enumerable.Range(0, Runs).Min(_ =>
    {
        long before = GC.GetAllocatedBytesForCurrentThread();
        run();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    });
}
