namespace Pelko.UI;

/// <summary>Takes on a look. What it does with a kind that it doesn't know is its own affair.</summary>
public interface IUIStyleHolder
{
    void ApplyStyle<T>(T style);
}

public interface IUIThemeHolder
{
    void ApplyTheme(PelkoThemeData themeData);
}

public interface IUIWidget : IUIStyleHolder, IUIThemeHolder;

/// <summary>Finds looks by their style codes.</summary>
public interface IUIStyleProvider
{
    PelkoButtonStyle? GetButtonStyle(string styleCode);

    AutoSizeTextStyle? GetTextStyle(string styleCode);
}
