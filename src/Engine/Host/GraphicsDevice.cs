using System.Text.RegularExpressions;

namespace Engine;

/// <summary>What draws the picture, as its driver describes it. What that leaves out is empty.</summary>
/// <param name="Name">"software" when the processor draws.</param>
/// <param name="ShaderVersion">Of the shading language, such as "4.60 NVIDIA" or "OpenGL ES GLSL ES 3.20".</param>
public sealed partial record GraphicsDevice(string Name, string Vendor = "", string Version = "", string ShaderVersion = "")
{
    /// <summary>Ten times the shading language's version, such as 46; 0 where there is none.</summary>
    public int ShaderLevel => MajorAndMinor().Match(ShaderVersion) is { Success: true, ValueSpan: [var major, _, var minor] }
        ? 10 * (major - '0') + minor - '0'
        : 0;

    [GeneratedRegex("[0-9][.][0-9]")]
    private static partial Regex MajorAndMinor();
}
