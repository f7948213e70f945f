using Engine;

namespace TQ;

public static partial class Utility
{
    public static class UI
    {
        /// <summary>Works out the layout below the rectangle anew, one frame from now.</summary>
        public static void RefreshLayout(Rect rect) => Timer.DelayFrame(1, () =>
        {
            if (rect.IsAlive())
                rect.Rebuild();
        });
    }
}
