namespace TQ;

public static partial class Utility
{
    public static class Operation
    {
        public static void StartOperation(AsyncOperation operation) => operation.Start();
    }
}
