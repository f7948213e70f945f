namespace TQ;

public static partial class Utility
{
    public static class Path
    {
        /// <summary>The platform's folder in content addresses.</summary>
        public const string Platform = "Android";
    }
}
