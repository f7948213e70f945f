using Engine;
using QXGame;

namespace Game.Tests;

public class DeviceTests
{
    [Theory]
    [InlineData("Adreno (TM) 640", DeviceLevel.High, false)]
    [InlineData("Adreno (TM) 640 ", DeviceLevel.Low, false)]
    [InlineData("Mali-G57 MC2", DeviceLevel.Medium, false)]
    [InlineData("PowerVR Rogue GE8320", DeviceLevel.Low, true)]
    [InlineData("PowerVR Rogue GE8322", DeviceLevel.Low, false)]
    public void AGraphicsDeviceIsJudgedByItsName(string name, DeviceLevel level, bool isCrashProne) =>
        Assert.Equal((level, isCrashProne), (DeviceUtil.LevelOf(name), DeviceUtil.IsCrashProne(name)));

    [Theory]
    [InlineData("4.60 NVIDIA", 46)]
    [InlineData("OpenGL ES GLSL ES 3.20", 32)]
    [InlineData("", 0)]
    public void ItsShadersAreKnownByTheirVersion(string version, int level) =>
        Assert.Equal(level, new GraphicsDevice("", ShaderVersion: version).ShaderLevel);
}
