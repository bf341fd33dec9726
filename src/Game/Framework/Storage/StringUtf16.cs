namespace PawBrawl.Framework.Storage;

/// <summary>A text that the tagged binary form stores with all its characters; plain ones are kept as ASCII there.</summary>
public sealed class StringUtf16(string? value = "")
{
    public static readonly StringUtf16 Empty = new();

    public string? Value { get; } = value;
    public int Length => Value?.Length ?? 0;

    public static implicit operator StringUtf16(string? text) => new(text);
    public static implicit operator string?(StringUtf16? text) => text?.Value;

    public override string? ToString() => Value;

    /// <summary>Equals a plain text with the same characters, but no other wrapper.</summary>
    public override bool Equals(object? other) => Value != null && Value.Equals(other);
    public override int GetHashCode() => Value?.GetHashCode() ?? 0;
}
