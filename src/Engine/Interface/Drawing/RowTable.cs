using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>The numbers behind one box or clip.</summary>
[InlineArray(RowTable.c_Columns)]
struct Row : IEquatable<Row>
{
    Vector4 m_First;

    public bool Equals(Row other) => Bytes(this).SequenceEqual(Bytes(other));

    public override bool Equals(object? other) => other is Row row && Equals(row);

    public override int GetHashCode()
    {
        ulong hash = 0;
        foreach (ulong part in MemoryMarshal.Cast<byte, ulong>(Bytes(this))) hash = (hash ^ part) * 0x9E3779B97F4A7C15 + (hash >> 29);
        return (int)(hash ^ hash >> 32);
    }

    static ReadOnlySpan<byte> Bytes(in Row row) => MemoryMarshal.AsBytes(MemoryMarshal.CreateReadOnlySpan(in row, 1));
}

/// <summary>
/// Looks and clips as rows of numbers, which the shader reads from a texture. Equal ones share a row; when all are taken
/// it starts again and everything is drawn anew.
/// </summary>
public sealed class RowTable
{
    public const int c_Columns = 12, c_Rows = 4096;

    readonly Row[] m_Rows = new Row[c_Rows];
    readonly Dictionary<Row, int> m_Known = [];

    public int Count { get; private set; }

    /// <summary>Grows when all rows lost their meaning.</summary>
    public int Generation { get; private set; }

    public ReadOnlySpan<Vector4> Values => MemoryMarshal.Cast<Row, Vector4>(m_Rows.AsSpan(0, Count));

    internal int Find(in Row row)
    {
        ref int known = ref CollectionsMarshal.GetValueRefOrAddDefault(m_Known, row, out bool exists);
        if (exists) return known;
        m_Rows[Count] = row;
        return known = Count++;
    }

    /// <summary>Between pictures: makes room when little is left.</summary>
    internal bool StartAgainWhenFull()
    {
        if (Count < c_Rows * 3 / 4) return false;
        m_Known.Clear();
        Count = 0;
        Generation++;
        return true;
    }
}
