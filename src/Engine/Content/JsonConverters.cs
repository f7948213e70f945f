using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Engine;

/// <summary>Colours and vectors, written as in templates.</summary>
sealed class ValueConverters : JsonConverterFactory
{
    public override bool CanConvert(Type type) =>
        type == typeof(Color) || type == typeof(Vector2) || type == typeof(Vector3) || type == typeof(Vector4);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Value<>).MakeGenericType(type))!;

    sealed class Value<T> : JsonConverter<T> where T : struct
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            reader.TokenType == JsonTokenType.String && AuthoredText.TryRead(reader.GetString()!, type) is T value
                ? value
                : throw new JsonException($"{AuthoredText.Describe(type)} as a text was expected.");

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) => writer.WriteStringValue(value switch
        {
            Vector2 v => string.Create(CultureInfo.InvariantCulture, $"{v.X} {v.Y}"),
            Vector3 v => string.Create(CultureInfo.InvariantCulture, $"{v.X} {v.Y} {v.Z}"),
            Vector4 v => string.Create(CultureInfo.InvariantCulture, $"{v.X} {v.Y} {v.Z} {v.W}"),
            _ => value.ToString(),
        });
    }
}

/// <summary>Assets, written as their address.</summary>
sealed class AssetConverters : JsonConverterFactory
{
    public override bool CanConvert(Type type) => AssetReaders.IsRegistered(type);

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) => Make(typeof(Asset<>), type);

    /// <summary>For a field that holds an asset or a list of them, be they settings; null for all others.</summary>
    public static JsonConverter? For(Type field)
    {
        if (AssetReaders.IsAsset(field))
            return Make(typeof(Asset<>), field);
        return AuthoredType.ItemOf(field) is { } item && AssetReaders.IsAsset(item) ? Make(typeof(AssetList<>), field) : null;
    }

    static JsonConverter Make(Type converter, Type type) => (JsonConverter)Activator.CreateInstance(converter.MakeGenericType(type))!;

    static object? Read(ref Utf8JsonReader reader, Type type)
    {
        if (reader.TokenType != JsonTokenType.String)
            throw new JsonException($"{AuthoredText.Describe(type)} was expected.");
        try
        {
            return Packages.Find(type, reader.GetString()!, Package.Reading);
        }
        catch (AssetException fault)
        {
            throw new JsonException(fault.Message, fault);
        }
    }

    sealed class Asset<T> : JsonConverter<T> where T : class
    {
        public override T? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => (T?)AssetConverters.Read(ref reader, type);

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException($"A {typeof(T).Name} is an asset and has no text of its own");
    }

    sealed class AssetList<T> : JsonConverter<T> where T : class
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType != JsonTokenType.StartArray)
                throw new JsonException($"{AuthoredText.Describe(type)} was expected.");
            List<object?> found = [];
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray)
                found.Add(AssetConverters.Read(ref reader, AuthoredType.ItemOf(type)!));
            var list = AuthoredType.MakeList(type, found.Count);
            for (int i = 0; i < found.Count; i++)
                AuthoredType.Put(list, i, found[i]);
            return (T)list;
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            throw new NotSupportedException("Assets have no text of their own");
    }
}

/// <summary>Enumerations are written as numbers, and read as numbers or names.</summary>
sealed class EnumConverters : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(Numbered<>).MakeGenericType(type))!;

    sealed class Numbered<T> : JsonConverter<T> where T : struct, Enum
    {
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            if (reader.TokenType == JsonTokenType.Number && reader.TryGetInt64(out long number))
                return (T)Enum.ToObject(type, number);
            return reader.TokenType == JsonTokenType.String && Enum.TryParse<T>(reader.GetString(), out var value)
                ? value
                : throw new JsonException($"{AuthoredText.Describe(type)}, or its number, was expected.");
        }

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));
    }
}
