using System.Globalization;

namespace PawBrawl.Netplay;

/// <summary>
/// A participant of a session. Connected players count up from 0 and no number is given twice; bots count up from
/// <see cref="c_FirstBot"/>. The default value is nobody.
/// </summary>
public readonly record struct PlayerRef
{
    /// <summary>However often players leave and come back, none of them gets this number or a higher one.</summary>
    public const int c_FirstBot = 1 << 16;

    readonly int m_Raw;

    public PlayerRef(int id) => m_Raw = id + 1;

    public static PlayerRef None => default;

    public int PlayerId => m_Raw - 1;
    public bool IsNone => m_Raw == 0;

    public override string ToString() => IsNone ? "None" : PlayerId.ToString(CultureInfo.InvariantCulture);
}
