/*
 * Reads the tables of a CFF font once in the constructor and turns a glyph into polygons on
 * demand. Outline picks the glyph's program and the pieces of its font, then Run steps through the
 * bytes: numbers pile up in a Pen, calls run other pieces, and Draw carries out the remaining
 * commands. The Pen holds what one glyph needs, while the tables stay as they were read. Positions
 * are kept as absolute places in the data, although the font stores them relative to various
 * starts.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>The outlines of fonts that keep them as small programs (CFF), as most fonts with thousands of letters do.</summary>
sealed class CompactOutlines
{
    /// <summary>
    /// Calls nested deeper than the first are skipped, a curve becomes as many straight lines as
    /// the second says, and numbers beyond the third are dropped.
    /// </summary>
    const int c_DeepestCall = 10, c_CurveSteps = 6, c_MostNumbers = 513;

    readonly byte[] m_Data;
    readonly int m_Start;
    /// <summary>
    /// Entry i runs from element i up to element i + 1, so an array has one element more than
    /// entries, or none at all when empty.
    /// </summary>
    readonly int[] m_Glyphs, m_Shared;
    /// <summary>
    /// One set per inner font, in the order of the numbers that FontOf gives; a plain font has a
    /// single set.
    /// </summary>
    readonly List<int[]> m_Own = [];
    readonly int m_Choice = -1;

    public CompactOutlines(byte[] data, int start)
    {
        (m_Data, m_Start) = (data, start);
        // The third byte holds the header's length. The indexes follow one another without gaps,
        // so even those whose content is not used must be read to reach the next.
        int at = start + data[start + 2];
        ReadIndex(ref at);
        var top = ReadDictionary(ReadIndex(ref at));
        ReadIndex(ref at);
        m_Shared = ReadIndex(ref at);
        at = start + (int)top[17][0];
        m_Glyphs = ReadIndex(ref at);
        // Keys of two bytes are stored as 1200 plus the second byte. Without this one the file
        // holds a single font, and m_Choice stays -1.
        if (!top.TryGetValue(1236, out var parts))
        {
            m_Own.Add(OwnParts(top));
            return;
        }
        at = start + (int)parts[0];
        int[] fonts = ReadIndex(ref at);
        // The slice holds the beginning and end of entry i, which is the form ReadDictionary
        // takes.
        for (int i = 0; i + 1 < fonts.Length; i++) m_Own.Add(OwnParts(ReadDictionary(fonts[i..(i + 2)])));
        m_Choice = start + (int)top[1237][0];
    }

    /// <summary>Closed lines around a glyph, in the font's own units, y up.</summary>
    public List<Vector2[]> Outline(int glyph)
    {
        if (glyph < 0 || glyph + 1 >= m_Glyphs.Length) return [];
        var pen = new Pen();
        // The font number comes from the data, so it is held to the last set there is.
        Run(m_Glyphs[glyph], m_Glyphs[glyph + 1], m_Own[Math.Min(FontOf(glyph), m_Own.Count - 1)], pen, 0);
        pen.Close();
        return pen.Lines;
    }

    /// <summary>What a glyph's program has drawn and what waits on its stack.</summary>
    sealed class Pen
    {
        public readonly List<Vector2[]> Lines = [];
        public readonly float[] Numbers = new float[c_MostNumbers];
        /// <summary>
        /// Hints is counted although none is applied, because it decides how many mask bytes Draw
        /// must skip.
        /// </summary>
        public int Count, Hints;
        public bool HasWidth, IsDone;
        readonly List<Vector2> m_Line = [];
        Vector2 m_At;

        public void Push(float number)
        {
            if (Count < Numbers.Length) Numbers[Count++] = number;
        }

        public void Move(float x, float y)
        {
            // A move starts a new contour, so the one before is finished here; the last one is
            // closed by Outline.
            Close();
            m_At += new Vector2(x, y);
            m_Line.Add(m_At);
        }

        public void Line(float x, float y) => m_Line.Add(m_At += new Vector2(x, y));

        public void Curve(float x1, float y1, float x2, float y2, float x3, float y3)
        {
            // Each pair is relative to the point before it, not to the start of the curve.
            Vector2 a = m_At, b = a + new Vector2(x1, y1), c = b + new Vector2(x2, y2), d = c + new Vector2(x3, y3);
            // Starts at 1 because the curve's first point is already in the line. At i = 3, t is
            // 0.5 and the four points weigh 1/8, 3/8, 3/8 and 1/8.
            for (int i = 1; i <= c_CurveSteps; i++)
            {
                float t = i / (float)c_CurveSteps, u = 1 - t;
                m_Line.Add(u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d);
            }
            m_At = d;
        }

        public void Close()
        {
            // Two points or fewer enclose no area and are dropped. The first point is not repeated
            // at the end.
            if (m_Line.Count > 2) Lines.Add([.. m_Line]);
            m_Line.Clear();
        }
    }

    void Run(int at, int end, int[] own, Pen pen, int depth)
    {
        while (at < end && !pen.IsDone)
        {
            int b = m_Data[at++];
            if (b >= 32 || b == 28)
            {
                pen.Push(Number(b, ref at));
                continue;
            }
            if (b is 10 or 29)
            {
                int[] parts = b == 10 ? own : m_Shared;
                // The stored number is shifted so that short negative numbers can be used too:
                // with 500 pieces, -107 means piece 0. The limits are one above the format's, as
                // the array has one element more than pieces.
                int part = (int)pen.Numbers[Math.Max(0, --pen.Count)] + (parts.Length < 1241 ? 107 : parts.Length < 33901 ? 1131 : 32768);
                // The piece works on the same pen, so it finds the numbers left by its caller and
                // leaves its own behind. A call too deep or out of range is passed over.
                if (depth < c_DeepestCall && part >= 0 && part + 1 < parts.Length) Run(parts[part], parts[part + 1], own, pen, depth + 1);
                continue;
            }
            if (b == 11) return;
            if (b == 12) b = 1200 + m_Data[at++];
            Draw(b, pen, ref at);
        }
    }

    void Draw(int command, Pen pen, ref int at)
    {
        var n = pen.Numbers;
        int count = pen.Count, i = 0;
        // The first command may begin with the glyph's width.
        bool takesWidth = command switch { 1 or 3 or 18 or 23 or 19 or 20 => count % 2 == 1, 21 => count > 2, 4 or 22 => count > 1, 14 => count is 1 or 5, _ => false };
        // An extra number in front is skipped, once per glyph. A move by x and y needs two
        // numbers, so with three the first is the width.
        if (!pen.HasWidth && takesWidth) i = 1;
        if (command is 1 or 3 or 18 or 23 or 19 or 20 or 21 or 4 or 22 or 14) pen.HasWidth = true;
        switch (command)
        {
            case 1 or 3 or 18 or 23: pen.Hints += (count - i) / 2; break;
            case 19 or 20:
                pen.Hints += (count - i) / 2;
                // The mask has one bit per hint, rounded up to bytes: 9 hints take 2. If they were
                // not skipped, Run would read them as commands.
                at += (pen.Hints + 7) / 8;
                break;
            case 21: pen.Move(n[i], n[i + 1]); break;
            case 22: pen.Move(n[i], 0); break;
            case 4: pen.Move(0, n[i]); break;
            case 5: for (; i + 1 < count; i += 2) pen.Line(n[i], n[i + 1]); break;
            case 6 or 7:
                // Horizontal and vertical lines take turns; the command only says which comes
                // first.
                for (bool across = command == 6; i < count; i++, across = !across) pen.Line(across ? n[i] : 0, across ? 0 : n[i]);
                break;
            case 8 or 24:
                for (; i + 5 < count; i += 6) pen.Curve(n[i], n[i + 1], n[i + 2], n[i + 3], n[i + 4], n[i + 5]);
                if (command == 24) pen.Line(n[i], n[i + 1]);
                break;
            case 25:
                // Stops when six numbers are left for the closing curve: ten numbers give two
                // lines and one curve.
                for (; i + 7 < count; i += 2) pen.Line(n[i], n[i + 1]);
                pen.Curve(n[i], n[i + 1], n[i + 2], n[i + 3], n[i + 4], n[i + 5]);
                break;
            case 26:
                // A spare number in front bends the start of the first curve sideways; the later
                // ones begin with 0.
                for (float x = count % 4 == 1 ? n[i++] : 0; i + 3 < count; i += 4, x = 0) pen.Curve(x, n[i], n[i + 1], n[i + 2], 0, n[i + 3]);
                break;
            case 27:
                for (float y = count % 4 == 1 ? n[i++] : 0; i + 3 < count; i += 4, y = 0) pen.Curve(n[i], y, n[i + 1], n[i + 2], n[i + 3], 0);
                break;
            case 30 or 31:
                for (bool across = command == 31; i + 3 < count; i += 4, across = !across)
                {
                    // Five numbers left mean that this is the last curve, and the fifth lets it
                    // end at a slant. With nine, the first curve uses four and the second five.
                    float last = count - i == 5 ? n[i + 4] : 0;
                    if (across) pen.Curve(n[i], 0, n[i + 1], n[i + 2], last, n[i + 3]);
                    else pen.Curve(0, n[i], n[i + 1], n[i + 2], n[i + 3], last);
                }
                break;
            case 1234:
                pen.Curve(n[0], 0, n[1], n[2], n[3], 0);
                pen.Curve(n[4], 0, n[5], -n[2], n[6], 0);
                break;
            case 1235:
                pen.Curve(n[0], n[1], n[2], n[3], n[4], n[5]);
                pen.Curve(n[6], n[7], n[8], n[9], n[10], n[11]);
                break;
            case 1236:
                pen.Curve(n[0], n[1], n[2], n[3], n[4], 0);
                // The last step takes back the rises before it, so the pair ends at the height
                // where it began.
                pen.Curve(n[5], 0, n[6], n[7], n[8], -(n[1] + n[3] + n[7]));
                break;
            case 1237:
                float dx = n[0] + n[2] + n[4] + n[6] + n[8], dy = n[1] + n[3] + n[5] + n[7] + n[9];
                // The last number belongs to the axis with the longer way; on the other the pair
                // returns to its start. With dx 50 and dy 3, the end moves by n[10] in x and by -3
                // in y.
                bool wide = MathF.Abs(dx) > MathF.Abs(dy);
                pen.Curve(n[0], n[1], n[2], n[3], n[4], n[5]);
                pen.Curve(n[6], n[7], n[8], n[9], wide ? n[10] : -dx, wide ? -dy : n[10]);
                break;
            // Also ends the callers, since Run checks the flag at every level.
            case 14: pen.IsDone = true; break;
        }
        // Drawing commands use up the numbers. Calls and returns never come here, so theirs
        // survive.
        pen.Count = 0;
    }

    float Number(int b, ref int at)
    {
        // One byte covers -107 to 107, with 139 as zero. The next two forms add a byte and go on
        // from 108 to 1131 and from -108 to -1131.
        if (b < 247 && b != 28) return b - 139;
        if (b is > 246 and < 251) return (b - 247) * 256 + m_Data[at++] + 108;
        if (b is > 250 and < 255) return -(b - 251) * 256 - m_Data[at++] - 108;
        at += b == 28 ? 2 : 4;
        // The position has already moved on, hence the steps back. The four-byte form has 16 bits
        // of fraction: 0x00018000 is 1.5.
        return b == 28 ? BinaryPrimitives.ReadInt16BigEndian(m_Data.AsSpan(at - 2)) : BinaryPrimitives.ReadInt32BigEndian(m_Data.AsSpan(at - 4)) / 65536f;
    }

    /// <summary>Which of several fonts inside the file a glyph belongs to.</summary>
    int FontOf(int glyph)
    {
        if (m_Choice < 0) return 0;
        // This layout has one byte per glyph; the other, below, lists ranges.
        if (m_Data[m_Choice] == 0) return m_Data[m_Choice + 1 + glyph];
        for (int i = 0, count = U16(m_Choice + 1); i < count; i++)
        {
            int range = m_Choice + 3 + 3 * i;
            // A range takes three bytes, its first glyph and its font, and ends where the next
            // begins. The last one is closed by a glyph number stored after it.
            if (glyph >= U16(range) && glyph < U16(range + 3)) return m_Data[range + 2];
        }
        return 0;
    }

    /// <summary>Pieces that only the glyphs of one font use.</summary>
    int[] OwnParts(Dictionary<int, float[]> font)
    {
        if (!font.TryGetValue(18, out var place) || place.Length < 2) return [];
        int start = m_Start + (int)place[1];
        if (!ReadDictionary([start, start + (int)place[0]]).TryGetValue(19, out var parts)) return [];
        // This place counts from the font's private dictionary, not from the start of the font
        // data.
        int at = start + (int)parts[0];
        return ReadIndex(ref at);
    }

    /// <summary>Where each entry begins, and where the last ends.</summary>
    int[] ReadIndex(ref int at)
    {
        int count = U16(at);
        at += 2;
        // An empty index is nothing but its count, so there is no offset size to read.
        if (count == 0) return [];
        // Offsets count from 1, hence the minus one. With two entries, one-byte offsets and at =
        // 100, data is 102 and offset 1 gives 103, the first byte after the offsets.
        int size = m_Data[at++], data = at + (count + 1) * size - 1;
        var places = new int[count + 1];
        for (int i = 0; i <= count; i++)
        {
            int offset = 0;
            for (int k = 0; k < size; k++) offset = offset << 8 | m_Data[at++];
            places[i] = data + offset;
        }
        at = places[count];
        return places;
    }

    Dictionary<int, float[]> ReadDictionary(int[] index)
    {
        var values = new Dictionary<int, float[]>();
        var numbers = new List<float>();
        for (int at = index[0]; at < index[1];)
        {
            int b = m_Data[at++];
            // Numbers come before the key they belong to, so a key takes what has gathered and
            // empties the list.
            if (b <= 21)
            {
                values[b == 12 ? 1200 + m_Data[at++] : b] = [.. numbers];
                numbers.Clear();
            }
            else if (b == 29)
            {
                numbers.Add(BinaryPrimitives.ReadInt32BigEndian(m_Data.AsSpan(at)));
                at += 4;
            }
            else if (b == 30)
            {
                // A decimal fraction. No value that is read here is one, so it is skipped.
                while ((m_Data[at++] & 15) != 15) { }
                // The zero holds the place, so that the numbers after it keep their positions.
                numbers.Add(0);
            }
            else numbers.Add(Number(b, ref at));
        }
        return values;
    }

    int U16(int at) => BinaryPrimitives.ReadUInt16BigEndian(m_Data.AsSpan(at));
}
