using Levels;
using TQ;

namespace QXGame;

/// <summary>What lies over the board while a level is played. Opened with <see cref="InGameViewParams"/>.</summary>
[UIView(UILayer.BaseLayer, "Assets/QXGame/Bundles/UI/InGameView")]
public sealed class InGameView : QxUIView
{
    /// <summary>What the view shows. The view keeps the object up to date, as it is opened with it again whenever it is uncovered.</summary>
    public sealed class InGameViewParams
    {
        public int levelIndex;
        public Level? level;
        public int difficulty;
        public int maxLivesCount;
        public int livesCount;

        /// <summary>There is no level left to play.</summary>
        public bool showComingSoon;
        public bool playEnterAnim;
        public bool isContinue;
    }
}
