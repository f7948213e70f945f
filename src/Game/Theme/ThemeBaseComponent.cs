using Engine;

namespace QXGame;

/// <summary>Keeps a widget in the colours of the present theme, from its first activation to its end.</summary>
public abstract class ThemeBaseComponent : Component
{
    public abstract void RefreshByTheme(Theme theme);

    protected override void OnWake() => ThemeManager.Instance.RegisterThemeElement(this);

    protected override void OnDestroy() => ThemeManager.Instance.UnregisterThemeElement(this);
}

/// <typeparam name="TData">The kind of asset that holds the looks.</typeparam>
/// <typeparam name="TConfig">One theme's look.</typeparam>
public abstract class ThemeBaseComponent<TData, TConfig> : ThemeBaseComponent
    where TData : ThemeSettingsAsset<TConfig>
    where TConfig : ThemeConfigBase
{
    /// <summary>Without it the widget stays as it was authored.</summary>
    [Optional] public TData? themeSo;

    public TConfig? GetConfig(Theme theme) => themeSo?.GetConfig(theme);

    public sealed override void RefreshByTheme(Theme theme)
    {
        if (GetConfig(theme) is { } config)
            Show(config);
    }

    protected abstract void Show(TConfig config);
}
