namespace Engine;

/// <summary>How much one file among the assets may ask for. The game's own files stay far below; one beyond would hold the game up for seconds.</summary>
static class AssetLimits
{
    public const int DrawingCharacters = 1_000_000, DrawingParts = 5000, DrawingDepth = 100;

    /// <summary>Counted with all that a template includes.</summary>
    public const int TemplateNodes = 10_000, TemplateDepth = 200;

    /// <summary>All of a sound lies in memory.</summary>
    public const float SoundSeconds = 600;

    /// <summary>Of all its tones, one after the other.</summary>
    public const float SoundWork = 3000;

    /// <summary>Of one that comes from the web.</summary>
    public const int VideoBytes = 64 * 1024 * 1024;

    /// <summary>What is longer is shown only so far.</summary>
    public const int TextCharacters = 50_000;
}
