using System.Globalization;

namespace PawBrawl.Netplay;

/// <summary>
/// A participant of a session. Connected players count up from 0 and no number is given twice; a bot may be given any
/// other number. The default value is nobody.
/// </summary>
public readonly record struct PlayerRef
{
    readonly int m_Raw;

    public PlayerRef(int id) => m_Raw = id + 1;

    public static PlayerRef None => default;

    public int PlayerId => m_Raw - 1;
    public bool IsNone => m_Raw == 0;

    public override string ToString() => IsNone ? "None" : PlayerId.ToString(CultureInfo.InvariantCulture);
}
