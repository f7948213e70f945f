namespace Levels;

/// <summary>The first thing found wrong with a level or sequence.</summary>
/// <param name="FieldPath">Such as "initialSegments[3].points[0]", "$" for the whole; null when valid.</param>
public readonly record struct LevelDeliveryDataValidationResult(bool IsValid, string? FieldPath, string? Detail)
{
    public static readonly LevelDeliveryDataValidationResult Valid = new(true, null, null);

    public static LevelDeliveryDataValidationResult Invalid(string? fieldPath, string detail) => new(false, fieldPath, detail);

    public override string ToString()
    {
        if (IsValid)
            return "valid";
        return string.IsNullOrEmpty(FieldPath) ? Detail ?? "" : $"{FieldPath}: {Detail}";
    }
}

/// <summary>Whether a delivered file is fit for use, with the reason as reports name it.</summary>
public readonly record struct DeliveryValidationResult(bool Ok, string? FailReason, string? Detail)
{
    public static readonly DeliveryValidationResult Valid = new(true, null, null);

    public static DeliveryValidationResult Invalid(string reason, string? detail) => new(false, reason, detail);
}
