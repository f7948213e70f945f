using Engine;
using TQ;

if (args is not [var assets, var target])
{
    Console.Error.WriteLine("Packs the authored assets for shipping. Usage: Packer <assets folder> <target folder>");
    return 2;
}
try
{
    PackageWriter.Write(assets, target, EncryptoHTXOR.Scramble);
    return 0;
}
catch (Exception fault) when (fault is AssetException or IOException or UnauthorizedAccessException)
{
    Console.Error.WriteLine($"Packer : error ASSET : {fault.Message}");
    return 1;
}
