namespace QXGame;

/// <summary>Volumes from 0 to 1, and the addresses of all sounds.</summary>
public sealed class AudioSetting
{
    /// <summary>Notes as 1-based places in <see cref="arrowEscapeAudioPaths2"/>; the first two are for small levels.</summary>
    public static readonly int[][] Melodies =
    [
        [3, 2, 1, 2, 3, 3, 3, 2, 2, 2, 3, 5, 5, 3, 2, 1, 2, 3, 3, 3, 3, 2, 2, 3, 2, 1],
        [5, 6, 5, 4, 3, 4, 5, 2, 3, 4, 3, 4, 5, 5, 6, 5, 4, 3, 4, 5, 2, 5, 3, 1],
        [
            10, 9, 8, 7, 6, 5, 6, 7, 8, 7, 6, 5, 4, 3, 4, 2, 1, 3, 5, 4, 3, 1, 3, 2, 1, 1, 1, 5, 4, 6, 5, 4, 3, 1, 2, 7, 8, 10, 12, 5, 6,
            4, 5, 3, 1, 8, 8, 7, 8, 7, 8, 1, 1, 5, 2, 3, 1, 8, 7, 6, 5, 10, 12, 13, 11, 10, 9, 11, 10, 9, 8, 7, 6, 5, 4, 3, 2, 8, 8, 7, 8,
        ],
        [
            3, 3, 5, 3, 3, 5, 3, 5, 8, 7, 6, 6, 5, 2, 3, 4, 2, 2, 3, 4, 2, 4, 7, 6, 5, 7, 8, 1, 1, 8, 6, 4, 5, 3, 1, 4, 5, 6, 5, 1, 1,
            8, 6, 4, 5, 3, 1, 4, 3, 2, 1,
        ],
        [
            3, 3, 4, 5, 5, 4, 3, 2, 1, 1, 2, 3, 3, 2, 2, 3, 3, 4, 5, 5, 4, 3, 2, 1, 1, 2, 3, 2, 1, 1, 2, 2, 3, 1, 2, 3, 4, 3, 1, 2, 3,
            4, 3, 2, 1, 2, 5, 3, 3, 4, 5, 5, 4, 3, 2, 1, 1, 2, 3, 2, 1, 1,
        ],
    ];

    public float voiceVolume = 1;
    public float uiVolume = 0.7f;
    public float bgmVolume = 1;
    public string? clickAudioPath;
    public string? arrowBlockedAudioPath;
    public string? arrowEscapeAudioPath;
    public string? arrowEscapeAudioPathIos;
    public string? levelFailAudioPath;
    public string? levelSuccessAudioPath;
    public string? catMewAudioPath;
    public string? victoryFireworkAudioPath;
    public string? getTrophyAudioPath;
    public List<string> arrowEscapeAudioPaths2 = [];
    public string? arrowEscapeAudioPaths3;
    public string? arrowEscapeAudioPaths4;
    public string? coinPopupAudioPath;
    public string? earnCoinAudioPath;
    public string? levelEndingAudioPath;
    public List<string> bgmAudioPaths = [];

    public string? ArrowEscapeAudioPath => arrowEscapeAudioPath;

    /// <summary>All sounds but music; those come first that are heard first.</summary>
    public IEnumerable<string> GetEffects()
    {
        string?[] others =
        [
            arrowBlockedAudioPath, levelEndingAudioPath, levelSuccessAudioPath, levelFailAudioPath, catMewAudioPath, arrowEscapeAudioPaths3,
            arrowEscapeAudioPaths4, victoryFireworkAudioPath, getTrophyAudioPath, coinPopupAudioPath, earnCoinAudioPath,
        ];
        return ((string?[])[clickAudioPath, arrowEscapeAudioPath, .. arrowEscapeAudioPaths2, .. others]).Where(static path => !string.IsNullOrEmpty(path))!;
    }

    /// <summary>The sound of an escaping arrow: types 1 and 2 have one each, type 3 plays a melody along the combo.</summary>
    public string? GetArrowEscapeAudioByCombo(int type, int combo, int melodyIndex) => type switch
    {
        1 => arrowEscapeAudioPaths3,
        2 => arrowEscapeAudioPaths4,
        3 => arrowEscapeAudioPaths2[Melodies[melodyIndex][combo % Melodies[melodyIndex].Length] - 1],
        _ => arrowEscapeAudioPath,
    };

    /// <summary>Picks a melody at random: a short one for up to 30 arrows, else a long one.</summary>
    public int GetMelodyIndexByTotalSegmentsCount(int count) => count <= 30 ? Random.Shared.Next(0, 2) : Random.Shared.Next(2, 5);
}
