using System.Buffers.Binary;
using System.Numerics;
using System.Text;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>
/// A TrueType or OpenType file: which letters it has, how wide they are, how close pairs stand, and their outlines. All lengths are
/// parts of the font size.
/// </summary>
public sealed class FontFile
{
    const int c_Windows = 3, c_FullName = 4;

    readonly byte[] m_Data;
    readonly Dictionary<string, int> m_Tables = [];
    readonly Dictionary<int, int> m_Glyphs = [];
    readonly List<int[]> m_Pairs = [];
    readonly float m_Unit;
    readonly int m_Widths;
    readonly bool m_LongPlaces;
    readonly CompactOutlines? m_Compact;

    /// <param name="index">Which font of a collection.</param>
    public FontFile(byte[] data, int index = 0)
    {
        m_Data = data;
        int start = Tag(0) == "ttcf" ? (int)U32(12 + 4 * index) : 0;
        for (int i = 0, count = U16(start + 4); i < count; i++)
        {
            int entry = start + 12 + 16 * i;
            m_Tables[Tag(entry)] = (int)U32(entry + 8);
        }
        if (m_Tables.TryGetValue("CFF ", out int compact)) m_Compact = new CompactOutlines(data, compact);
        else if (!m_Tables.ContainsKey("glyf")) throw new InvalidDataException("The font has no outlines.");
        m_Unit = 1f / U16(m_Tables["head"] + 18);
        m_LongPlaces = U16(m_Tables["head"] + 50) != 0;
        m_Widths = U16(m_Tables["hhea"] + 34);
        int metrics = m_Tables["OS/2"];
        CapHeight = U16(metrics) >= 2 && S16(metrics + 88) > 0 ? S16(metrics + 88) * m_Unit : 0.71f;
        ReadLetters(m_Tables["cmap"]);
        if (m_Tables.TryGetValue("GPOS", out int positions)) FindPairs(positions);
    }

    /// <summary>Which font of a collection has that word in its name, such as "SC" in "Noto Sans CJK SC Bold"; the first one when none has.</summary>
    public static int FindIn(byte[] data, string word)
    {
        if (Encoding.Latin1.GetString(data, 0, 4) != "ttcf") return 0;
        for (int index = 0, count = (int)BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(8)); index < count; index++)
            if (NameIn(data, index).Split(' ').Contains(word)) return index;
        return 0;
    }

    static string NameIn(byte[] data, int index)
    {
        int U16(int at) => BinaryPrimitives.ReadUInt16BigEndian(data.AsSpan(at));
        int U32(int at) => (int)BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(at));
        int start = U32(12 + 4 * index);
        for (int table = start + 12, last = table + 16 * U16(start + 4); table < last; table += 16)
        {
            if (Encoding.Latin1.GetString(data, table, 4) != "name") continue;
            int names = U32(table + 8), texts = names + U16(names + 4);
            for (int entry = names + 6, end = entry + 12 * U16(names + 2); entry < end; entry += 12)
                if (U16(entry) == c_Windows && U16(entry + 6) == c_FullName) return Encoding.BigEndianUnicode.GetString(data, texts + U16(entry + 10), U16(entry + 8));
        }
        return "";
    }

    /// <summary>Height of a capital letter.</summary>
    public float CapHeight { get; }

    /// <summary>0 for letters the font does not have.</summary>
    public int Glyph(int letter) => m_Glyphs.GetValueOrDefault(letter);

    public float Advance(int glyph) => U16(m_Tables["hmtx"] + 4 * Math.Min(glyph, m_Widths - 1)) * m_Unit;

    /// <summary>How much closer (below 0) the second of two glyphs stands.</summary>
    public float Kerning(int first, int second)
    {
        int sum = 0;
        foreach (int[] lookup in m_Pairs)
            foreach (int part in lookup)
                if (TryPair(part, first, second, out int move))
                {
                    sum += move;
                    break;
                }
        return sum * m_Unit;
    }

    /// <summary>Closed lines around the glyph, y up from the baseline.</summary>
    public List<Vector2[]> Outline(int glyph)
    {
        if (m_Compact != null) return [.. m_Compact.Outline(glyph).Select(l => Array.ConvertAll(l, p => p * m_Unit))];
        var lines = new List<Vector2[]>();
        AddOutline(glyph, Matrix3x2.CreateScale(m_Unit), lines, 0);
        return lines;
    }

    void AddOutline(int glyph, Matrix3x2 place, List<Vector2[]> lines, int depth)
    {
        int places = m_Tables["loca"];
        long from = m_LongPlaces ? U32(places + 4 * glyph) : 2 * U16(places + 2 * glyph);
        long to = m_LongPlaces ? U32(places + 4 * glyph + 4) : 2 * U16(places + 2 * glyph + 2);
        if (to <= from || depth > 6) return;
        int at = m_Tables["glyf"] + (int)from;
        int contours = S16(at);
        at += 10;
        if (contours < 0) AddParts(at, place, lines, depth);
        else AddContours(at, contours, place, lines);
    }

    void AddParts(int at, Matrix3x2 place, List<Vector2[]> lines, int depth)
    {
        int flags;
        do
        {
            flags = U16(at);
            int glyph = U16(at + 2);
            at += 4;
            var part = Matrix3x2.Identity;
            bool words = (flags & 1) != 0;
            if ((flags & 2) != 0) part.Translation = words ? new(S16(at), S16(at + 2)) : new((sbyte)m_Data[at], (sbyte)m_Data[at + 1]);
            at += words ? 4 : 2;
            if ((flags & 8) != 0) { part.M11 = part.M22 = Fraction(at); at += 2; }
            else if ((flags & 0x40) != 0) { (part.M11, part.M22) = (Fraction(at), Fraction(at + 2)); at += 4; }
            else if ((flags & 0x80) != 0) { (part.M11, part.M12, part.M21, part.M22) = (Fraction(at), Fraction(at + 2), Fraction(at + 4), Fraction(at + 6)); at += 8; }
            AddOutline(glyph, part * place, lines, depth + 1);
        } while ((flags & 0x20) != 0);
    }

    void AddContours(int at, int contours, Matrix3x2 place, List<Vector2[]> lines)
    {
        var ends = new int[contours];
        for (int i = 0; i < contours; i++, at += 2) ends[i] = U16(at);
        int count = contours > 0 ? ends[^1] + 1 : 0;
        at += 2 + U16(at);
        var flags = new byte[count];
        for (int i = 0; i < count; i++)
        {
            byte flag = flags[i] = m_Data[at++];
            if ((flag & 8) == 0) continue;
            for (int again = m_Data[at++]; again > 0 && i + 1 < count; again--) flags[++i] = flag;
        }
        var points = new Vector2[count];
        for (int i = 0, x = 0; i < count; i++) points[i].X = x += Step(flags[i], 2, 16, ref at);
        for (int i = 0, y = 0; i < count; i++) points[i].Y = y += Step(flags[i], 4, 32, ref at);
        for (int i = 0; i < count; i++) points[i] = Vector2.Transform(points[i], place);
        for (int i = 0, first = 0; i < contours; first = ends[i++] + 1)
            if (ends[i] - first >= 1) lines.Add(Flatten(points.AsSpan(first, ends[i] - first + 1), flags.AsSpan(first)));
    }

    int Step(byte flag, int isShort, int isSame, ref int at)
    {
        if ((flag & isShort) != 0) return (flag & isSame) != 0 ? m_Data[at++] : -m_Data[at++];
        if ((flag & isSame) != 0) return 0;
        at += 2;
        return S16(at - 2);
    }

    /// <summary>Turns points on and off the curve into short straight lines.</summary>
    static Vector2[] Flatten(Span<Vector2> points, Span<byte> flags)
    {
        const int c_Steps = 6;
        int count = points.Length;
        var line = new List<Vector2>(count * 3);
        var from = (flags[0] & 1) != 0 ? points[0] : (flags[count - 1] & 1) != 0 ? points[count - 1] : (points[0] + points[count - 1]) / 2;
        for (int i = 0; i < count; i++)
        {
            if ((flags[i] & 1) != 0)
            {
                line.Add(from = points[i]);
                continue;
            }
            int next = (i + 1) % count;
            var to = (flags[next] & 1) != 0 ? points[next] : (points[i] + points[next]) / 2;
            for (int s = 1; s <= c_Steps; s++)
            {
                float t = s / (float)c_Steps;
                line.Add(Vector2.Lerp(Vector2.Lerp(from, points[i], t), Vector2.Lerp(points[i], to, t), t));
            }
            from = to;
        }
        return [.. line];
    }

    void ReadLetters(int table)
    {
        for (int i = 0, count = U16(table + 2); i < count; i++)
        {
            int part = table + (int)U32(table + 8 + 8 * i);
            if (U16(part) == 4) ReadShortRanges(part);
            else if (U16(part) == 12)
                for (uint r = 0, ranges = U32(part + 12); r < ranges; r++)
                {
                    int range = part + 16 + 12 * (int)r;
                    uint first = U32(range), last = Math.Min(U32(range + 4), 0x10FFFF), glyph = U32(range + 8);
                    for (uint letter = first; letter <= last; letter++) m_Glyphs.TryAdd((int)letter, (int)(glyph + letter - first));
                }
        }
    }

    void ReadShortRanges(int part)
    {
        int ranges = U16(part + 6) / 2;
        for (int r = 0; r < ranges; r++)
        {
            int end = U16(part + 14 + 2 * r), first = U16(part + 16 + 2 * ranges + 2 * r);
            int move = U16(part + 16 + 4 * ranges + 2 * r), place = part + 16 + 6 * ranges + 2 * r, offset = U16(place);
            for (int letter = first; letter <= end && letter != 0xFFFF; letter++)
            {
                int glyph = offset == 0 ? letter + move & 0xFFFF : U16(place + offset + 2 * (letter - first));
                if (offset != 0 && glyph != 0) glyph = glyph + move & 0xFFFF;
                if (glyph != 0) m_Glyphs.TryAdd(letter, glyph);
            }
        }
    }

    void FindPairs(int table)
    {
        int features = table + U16(table + 6), lookups = table + U16(table + 8);
        var used = new SortedSet<int>();
        for (int i = 0, count = U16(features); i < count; i++)
        {
            if (Tag(features + 2 + 6 * i) != "kern") continue;
            int feature = features + U16(features + 6 + 6 * i);
            for (int k = 0, n = U16(feature + 2); k < n; k++) used.Add(U16(feature + 4 + 2 * k));
        }
        foreach (int index in used)
        {
            int lookup = lookups + U16(lookups + 2 + 2 * index);
            var parts = new List<int>();
            for (int k = 0, n = U16(lookup + 4); k < n; k++)
            {
                int part = lookup + U16(lookup + 6 + 2 * k), kind = U16(lookup);
                if (kind == 9) (kind, part) = (U16(part + 2), part + (int)U32(part + 4));
                if (kind == 2) parts.Add(part);
            }
            m_Pairs.Add([.. parts]);
        }
    }

    bool TryPair(int part, int first, int second, out int move)
    {
        move = 0;
        int covered = Covered(part + U16(part + 2), first);
        if (covered < 0) return false;
        int has1 = U16(part + 4), has2 = U16(part + 6);
        int size1 = 2 * BitOperations.PopCount((uint)has1), size2 = 2 * BitOperations.PopCount((uint)has2);
        int advance = 2 * BitOperations.PopCount((uint)(has1 & 3));
        bool moves = (has1 & 4) != 0;
        if (U16(part) == 1)
        {
            int set = part + U16(part + 10 + 2 * covered);
            for (int i = 0, n = U16(set); i < n; i++)
            {
                int pair = set + 2 + i * (2 + size1 + size2);
                if (U16(pair) != second) continue;
                if (moves) move = S16(pair + 2 + advance);
                return true;
            }
            return false;
        }
        int row = ClassOf(part + U16(part + 8), first), column = ClassOf(part + U16(part + 10), second), columns = U16(part + 14);
        if (moves) move = S16(part + 16 + (row * columns + column) * (size1 + size2) + advance);
        return true;
    }

    int Covered(int table, int glyph)
    {
        int count = U16(table + 2);
        if (U16(table) == 1)
        {
            for (int i = 0; i < count; i++)
                if (U16(table + 4 + 2 * i) == glyph) return i;
            return -1;
        }
        for (int i = 0; i < count; i++)
        {
            int range = table + 4 + 6 * i;
            if (glyph >= U16(range) && glyph <= U16(range + 2)) return U16(range + 4) + glyph - U16(range);
        }
        return -1;
    }

    int ClassOf(int table, int glyph)
    {
        if (U16(table) == 1)
        {
            int first = U16(table + 2);
            return glyph >= first && glyph < first + U16(table + 4) ? U16(table + 6 + 2 * (glyph - first)) : 0;
        }
        for (int i = 0, count = U16(table + 2); i < count; i++)
        {
            int range = table + 4 + 6 * i;
            if (glyph >= U16(range) && glyph <= U16(range + 2)) return U16(range + 4);
        }
        return 0;
    }

    int U16(int at) => BinaryPrimitives.ReadUInt16BigEndian(m_Data.AsSpan(at));
    int S16(int at) => BinaryPrimitives.ReadInt16BigEndian(m_Data.AsSpan(at));
    uint U32(int at) => BinaryPrimitives.ReadUInt32BigEndian(m_Data.AsSpan(at));
    float Fraction(int at) => S16(at) / 16384f;
    string Tag(int at) => Encoding.ASCII.GetString(m_Data, at, 4);
}
