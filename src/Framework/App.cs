using Engine;

namespace TQ;

/// <summary>The framework's root: it makes the kits when it wakes, ticks them each frame, and leads to all of them.</summary>
public sealed class App : Component
{
    static readonly Static<App> _instance = new();

    /// <summary>The folder below "Assets" that holds the game's root template.</summary>
    public string startUpAppName = "";

    LocalStorageKit _localStorage = null!;
    Fsm<App> _procedure = null!;
    PoolKit _pool = null!;
    EventKit _event = null!;
    ResKit _res = null!;
    ConfigKit _config = null!;
    AudioKit _audio = null!;
    UIKit _ui = null!;
    HttpKit _http = null!;
    LanguageKit _language = null!;
    MailKit _mail = null!;

    /// <exception cref="InvalidOperationException">The game has not been booted.</exception>
    public static App Instance => _instance.Value ?? throw new InvalidOperationException("The game has not been booted");

    public static LocalStorageKit LocalStorage => Instance._localStorage;

    /// <summary>The game's flow: one procedure is current, and the next is entered by <see cref="ChangeProcedure{T}"/>.</summary>
    public static Fsm<App> Procedure => Instance._procedure;

    public static PoolKit Pool => Instance._pool;

    public static EventKit Event => Instance._event;

    public static ResKit Res => Instance._res;

    public static ConfigKit Config => Instance._config;

    public static AudioKit Audio => Instance._audio;

    public static UIKit UI => Instance._ui;

    public static HttpKit Http => Instance._http;

    public static LanguageKit Language => Instance._language;

    public static MailKit Mail => Instance._mail;

    /// <inheritdoc cref="Fsm{T}.ChangeState(Type, object[])"/>
    public static void ChangeProcedure<T>(params object?[] args) where T : FsmState<App>, new() => Procedure.ChangeState<T>(args);

    /// <inheritdoc cref="Fsm{T}.ChangeState(Type, object[])"/>
    public static void ChangeProcedure(Type type, params object?[] args) => Procedure.ChangeState(type, args);

    /// <inheritdoc cref="Fsm{T}.GetState"/>
    public static T? GetProcedure<T>() where T : FsmState<App> => Procedure.GetState<T>();

    /// <inheritdoc cref="Fsm{T}.GetData"/>
    public static T? GetData<T>(string key) => Procedure.GetData<T>(key);

    public static void SetData<T>(string key, T value) => Procedure.SetData(key, value);

    protected override void OnWake()
    {
        Host.FrameRate = 60;
        _instance.Value = this;
        LogKit.SetLogger(new DefaultLogger());
        _localStorage = new LocalStorageKit();
        _procedure = new Fsm<App>(this);
        _pool = new PoolKit();
        _event = new EventKit();
        _res = new ResKit();
        _config = new ConfigKit();
        _audio = new AudioKit();
        _audio.Init();
        _ui = new UIKit();
        _ui.Initialize();
        _http = new HttpKit();
        _language = new LanguageKit();
        _language.InitGameLanguage();
        _mail = new MailKit();
        _procedure.ChangeState<ProcedureLauncher>();
    }

    protected override void OnUpdate()
    {
        _audio.Update();
        _procedure.Update();
        _event.Update();
        _ui.Update();
    }

    protected override void OnPause(bool paused) => _localStorage.OnApplicationPause(paused);

    protected override void OnDestroy()
    {
        _audio.Destroy();
        _pool.Destroy();
        _localStorage.Destroy();
        _procedure.Destroy();
        _config.Destroy();
        _res.Destroy();
    }
}
