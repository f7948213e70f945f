namespace TQ;

/// <summary>Names and values that several kits and the game share.</summary>
public static class Define
{
    public static class Event
    {
        /// <summary>No arguments. The launcher has begun.</summary>
        public const string EnterLauncherProcedure = "EnterLauncherProcedure";

        /// <summary>No arguments. The default package is ready.</summary>
        public const string ExitLauncherProcedure = "ExitLauncherProcedure";

        /// <summary>With the class name of the view that came to the top.</summary>
        public const string OnUIViewShowAtTop = "OnUIViewShowAtTop";

        /// <summary>No arguments. Another display language was chosen by its code.</summary>
        public const string CHANGE_LANGUAGE_INTERNAL = "CHANGE_LANGUAGE_INTERNAL";
    }

    public static class LocalStorage
    {
        public const string STORAGE_CDN = "STORAGE_CDN";
        public const string STORAGE_CDN_FALLBACK = "STORAGE_CDN_FALLBACK";
    }

    public static class Crypto
    {
        /// <summary>Scrambles the first quarter of a packed file.</summary>
        public const byte HKEY = 0x5B;

        /// <summary>Scrambles the rest of a packed file.</summary>
        public const byte TKEY = 0xC6;
    }
}

/// <summary>Events that the framework raises about the player's account and stored values.</summary>
public static class BuiltinEventDefine
{
    public static class Gateway
    {
        public const string TokenInvalid = "GATEWAY_TOKEN_INVALID";
    }

    public static class Storage
    {
        public const string UpdateComplete = "STORAGE_UPDATE_COMPLETE";
    }
}
