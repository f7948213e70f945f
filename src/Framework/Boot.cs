using System.Reflection;
using Engine;

namespace TQ;

/// <summary>Starts the game on the present stage.</summary>
public static class Boot
{
    /// <summary>Puts the boot template into the scene: the interface's root, the launch page and <see cref="App"/>, which goes on by itself.</summary>
    /// <param name="components">The assemblies, besides this one, whose components the templates name.</param>
    /// <exception cref="AssetException">The program's own resources are missing or broken.</exception>
    public static void Start(params ReadOnlySpan<Assembly> components)
    {
        Template.Register(typeof(Boot).Assembly);
        foreach (var assembly in components)
            Template.Register(assembly);
        Packages.Unscramble = DecryptoHTXOR.Unscramble;
        Packages.LoadResource<Template>("Boot").Instantiate();
    }
}
