using System.Globalization;

namespace PawBrawl.Backend.StarHollow;

/// <summary>A cell of the hexagonal map of the earth, as the 64 bits that name it.</summary>
public sealed class H3Index(ulong value)
{
    const int c_BaseCells = 122;
    const int c_CellMode = 1;

    public ulong Value { get; } = value;

    /// <summary>0 for the largest cells, 15 for the smallest.</summary>
    public int Resolution => (int)(Value >> 52 & 0xF);

    public int BaseCell => (int)(Value >> 45 & 0x7F);

    /// <summary>Whether these bits name a cell at all.</summary>
    public bool IsValid
    {
        get
        {
            if (Value >> 63 != 0 || (Value >> 59 & 0xF) != c_CellMode || (Value >> 56 & 7) != 0 || BaseCell >= c_BaseCells) return false;
            for (int level = 1; level <= 15; level++)
                if (Digit(level) == 7 != level > Resolution) return false;
            return true;
        }
    }

    /// <summary>The position within the next larger cell, 0 to 6; 7 below the cell's own resolution.</summary>
    public int Digit(int level) => (int)(Value >> 3 * (15 - level) & 7);

    /// <summary>From hexadecimal text; none for anything that is no cell.</summary>
    public static H3Index? Parse(string? text) =>
        ulong.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out ulong value) && new H3Index(value) is { IsValid: true } index ? index : null;

    public override string ToString() => Value.ToString("x", CultureInfo.InvariantCulture);
}
