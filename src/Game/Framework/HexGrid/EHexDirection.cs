namespace PawBrawl.Framework.HexGrid;

/// <summary>The ways out of a cell, numbered like the digits of an index: one bit for each of the axes I, J and K.</summary>
public enum EHexDirection : byte { Center, K, J, JK, I, IK, IJ }

static class HexDirections
{
    // Each direction's place counter-clockwise from I.
    static ReadOnlySpan<byte> Places => [0, 4, 2, 3, 0, 5, 1];

    static ReadOnlySpan<byte> Ways => [4, 6, 2, 3, 1, 5];

    /// <summary>The direction some sixths of a turn further counter-clockwise.</summary>
    public static EHexDirection Turned(this EHexDirection from, int sixths) => (EHexDirection)Ways[(Places[(int)from] + sixths) % 6];

    /// <summary>How many sixths of a turn lead counter-clockwise from one direction to another.</summary>
    public static int SixthsTo(this EHexDirection from, EHexDirection to) => (6 + Places[(int)to] - Places[(int)from]) % 6;
}
