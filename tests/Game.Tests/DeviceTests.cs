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
}
