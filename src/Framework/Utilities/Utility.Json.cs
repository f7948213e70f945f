namespace TQ;

public static partial class Utility
{
    public static class Json
    {
        /// <summary>Compact text; enumerations become numbers.</summary>
        public static string Serialize<T>(T value) => Engine.Json.Write(value);

        /// <returns>The value, or the type's default when the text is no JSON of that form.</returns>
        public static T? Deserialize<T>(string text)
        {
            try
            {
                return Engine.Json.Read<T>(text);
            }
            catch (Exception failure)
            {
                LogKit.E($"Json Deserialize Error : {failure.Message}");
                return default;
            }
        }
    }
}
