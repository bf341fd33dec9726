namespace PawBrawl.Backend.Requests;

/// <summary>
/// The readable name of an item or other content. There is one object for each text, so ids compare by identity; null is
/// no id, the empty text an id like any other.
/// </summary>
public sealed class FriendlyID
{
    static readonly Dictionary<string, FriendlyID> s_Cached = [];

    public const FriendlyID? None = null;

    readonly string m_FriendlyID;

    FriendlyID(string text) => m_FriendlyID = text;

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static FriendlyID? Get(string? text)
    {
        if (text == null) return None;
        if (!s_Cached.TryGetValue(text, out var id)) s_Cached.Add(text, id = new FriendlyID(text));
        return id;
    }

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(text))]
    public static implicit operator FriendlyID?(string? text) => Get(text);

    [return: System.Diagnostics.CodeAnalysis.NotNullIfNotNull(nameof(id))]
    public static implicit operator string?(FriendlyID? id) => id?.m_FriendlyID;

    public override int GetHashCode() => m_FriendlyID.GetHashCode();

    public override bool Equals(object? other) => ReferenceEquals(this, other);

    public override string ToString() => m_FriendlyID;
}
