using Engine;
using Levels;
using Pelko;
using TQ;

namespace QXGame;

/// <summary>The authored settings, and the sequences of levels that this launch plays. Filled once by <see cref="Init"/>.</summary>
public sealed class GlobalSettings : SceneSingleton<GlobalSettings>
{
    public const string ConfigsFolder = "Assets/QXGame/Bundles/Configs/";
    public const string MainLineSettingPath = ConfigsFolder + "MainLineSetting.asset";
    public const string DailyChallengeSettingPath = ConfigsFolder + "DailyChallengeSetting.asset";
    public const string LevelSettingAssetPath = ConfigsFolder + "LevelSetting.asset";
    public const string UISettingAssetPath = ConfigsFolder + "UISetting.asset";
    public const string TutorialSettingsAssetPath = ConfigsFolder + "TutorialSettings.asset";
    public const string AudioSettingAssetPath = ConfigsFolder + "AudioSetting.asset";
    public const string OperationSettingPath = ConfigsFolder + "OperationSetting.asset";
    public const string LoopLevelPoolSettingPath = ConfigsFolder + "LoopLevelPoolSetting.asset";
    public const string SpritesOnLevelSettingsPath = ConfigsFolder + "SpritesOnLevelSettings.asset";
    public const string CatSavingSettingPath = ConfigsFolder + "CatSavingSetting.asset";
    public const string ThemeSuitSettingPath = ConfigsFolder + "ThemeSuitSetting.asset";
    public const string PositiveReinforcementSettingPath = ConfigsFolder + "PositiveReinforcementSetting.asset";

    LevelSequence _mainLine = LevelSequence.None;
    LevelSequence _daily = LevelSequence.None;
    Task? _reading;

    /// <summary>Null when it is not authored; the main line is closed then.</summary>
    public MainLineSetting? MainLineSetting { get; private set; }

    /// <summary>Null when it is not authored; the daily challenge is closed then.</summary>
    public DailyChallengeSetting? DailyChallengeSetting { get; private set; }

    public LevelSetting LevelSetting { get; private set; } = null!;

    public UISetting UISetting { get; private set; } = null!;

    public TutorialSettings TutorialSettings { get; private set; } = null!;

    public AudioSetting AudioSetting { get; private set; } = null!;

    public OperationSetting OperationSetting { get; private set; } = null!;

    public LoopLevelPoolSetting LoopLevelPoolSetting { get; private set; } = null!;

    public SpritesOnLevelSettings SpritesOnLevelSettings { get; private set; } = null!;

    public CatSavingSetting CatSavingSetting { get; private set; } = null!;

    public ThemeSuitSetting ThemeSuitSetting { get; private set; } = null!;

    public PositiveReinforcementSetting PositiveReinforcementSetting { get; private set; } = null!;

    /// <summary>The main line's levels; null when there are none to play.</summary>
    public LevelMapConfig? GetLevelMapConfig() => _mainLine.Levels;

    /// <summary>Empty when there are no levels, like <see cref="GetDailySequenceId"/>.</summary>
    public string GetMainLineSequenceId() => _mainLine.Id;

    public LevelMapConfig? GetDailyLevelMapConfig() => _daily.Levels;

    /// <summary>The daily levels that ship with the game, whichever sequence is in force.</summary>
    public LevelMapConfig? GetDailyDefaultLevelMapConfig() => _daily.DefaultLevels;

    public string GetDailySequenceId() => _daily.Id;

    /// <inheritdoc cref="SequenceJson.IsValidName"/>
    public static bool IsValidSequenceId(string? id) => SequenceJson.IsValidName(id);

    /// <summary>Begins to read the files, which need nothing else, so that <see cref="Init"/> finds most done.</summary>
    public void Begin() => _reading = ReadSettings();

    /// <exception cref="AssetException">A settings file is missing or faulty.</exception>
    public async Task Init()
    {
        // Read at once, since the hosts that go with them are chosen already.
        var named = NamedSequences.Read();
        await (_reading ?? ReadSettings());
        var mainLine = SequenceTrack.MainLine.Resolve(Choose(QxDebugVars.MainLineSequenceId, named.MainLine), MainLineSetting?.defaultSequenceName);
        var daily = ResolveDaily(Choose(QxDebugVars.DailySequenceId, named.Daily));
        (_mainLine, _daily) = (await mainLine, await daily);
        GameEvent.RemoteConfigsUpdate.Add(FetchNext, this);
        FetchNext();

        // What is named too late for this start.
        void FetchNext()
        {
            var former = named;
            named = NamedSequences.Read();
            if (named != former)
                LevelDeliveryService.FetchAhead(named.Host, named.OtherHost, SequenceTrack.MainLine.FindDelivered(named.MainLine), SequenceTrack.Daily.FindDelivered(named.Daily));
        }
    }

    static string Choose(string tried, string configured) => string.IsNullOrWhiteSpace(tried) ? configured : tried;

    async Task<LevelSequence> ResolveDaily(string wanted)
    {
        if (DailyChallengeSetting is { } setting)
            return await SequenceTrack.Daily.Resolve(wanted, setting.defaultSequenceName);
        Log.E($"[Qx-Game] 缺少每日挑战配置 {DailyChallengeSettingPath}，每日序列为空并禁用入口");
        return SequenceTrack.Daily.Close();
    }

    /// <summary>All files are read side by side; they are taken up in order.</summary>
    async Task ReadSettings()
    {
        LevelReaders.Register();
        var mainLine = FuncUtil.LoadSettingsAsset<MainLineSetting>(MainLineSettingPath);
        var daily = FuncUtil.LoadSettingsAsset<DailyChallengeSetting>(DailyChallengeSettingPath);
        var level = Load<LevelSetting>(LevelSettingAssetPath);
        var ui = Load<UISetting>(UISettingAssetPath);
        var tutorials = Load<TutorialSettings>(TutorialSettingsAssetPath);
        var audio = Load<AudioSetting>(AudioSettingAssetPath);
        var operation = Load<OperationSetting>(OperationSettingPath);
        var pools = Load<LoopLevelPoolSetting>(LoopLevelPoolSettingPath);
        var sprites = Load<SpritesOnLevelSettings>(SpritesOnLevelSettingsPath);
        var cats = Load<CatSavingSetting>(CatSavingSettingPath);
        var themes = Load<ThemeSuitSetting>(ThemeSuitSettingPath);
        var praise = Load<PositiveReinforcementSetting>(PositiveReinforcementSettingPath);

        MainLineSetting = await mainLine;
        DailyChallengeSetting = await daily;
        LevelSetting = await level;
        UISetting = await ui;
        TutorialSettings = await tutorials;
        AudioSetting = await audio;
        OperationSetting = await operation;
        LoopLevelPoolSetting = await pools;
        SpritesOnLevelSettings = await sprites;
        CatSavingSetting = await cats;
        ThemeSuitSetting = await themes;
        PositiveReinforcementSetting = await praise;
    }

    static async Task<T> Load<T>(string address) where T : class =>
        await FuncUtil.LoadSettingsAsset<T>(address) ?? throw new AssetException($"The game can't do without its settings '{address}'");

    /// <summary>The sequences that the server wants to be played, and its hosts.</summary>
    readonly record struct NamedSequences(string MainLine, string Daily, string Host, string OtherHost)
    {
        public static NamedSequences Read()
        {
            var remote = RemoteConfigsManager.Instance;
            var delivery = remote.GetConfig<LevelDeliveryConfig>();
            return new(delivery.mainline_sequence_id, remote.GetConfig<DailyChallengeConfig>().sequence_name, delivery.base_url, delivery.fallback_base_url);
        }
    }
}
