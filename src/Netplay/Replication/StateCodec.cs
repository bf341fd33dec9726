using System.Numerics;
using System.Runtime.Intrinsics;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>Two older states that both ends hold: what an object's words are written against.</summary>
readonly ref struct Baseline
{
    /// <summary>The words differ from these.</summary>
    public readonly ReadOnlySpan<int> Words;
    /// <summary>Still older ones, to read the course of smooth words from; empty for none.</summary>
    public readonly ReadOnlySpan<int> Older;
    /// <summary>How often the step between the two fits between the base and now.</summary>
    public readonly double Steps;

    public Baseline(ReadOnlySpan<int> words) => Words = words;

    public Baseline(ReadOnlySpan<int> words, ReadOnlySpan<int> older, double steps) : this(words)
    {
        Older = older;
        Steps = steps;
    }

    /// <summary>The same on both ends, whatever the numbers.</summary>
    public int Guess(int index) => Words[index] + (int)((Words[index] - Older[index]) * Steps);
}

/// <summary>
/// Writes an object's words against words that the reader already has. Within a packet it learns which words of a
/// layout change and how far, so the tenth object of a kind costs less than the first.
/// </summary>
sealed class StateCodec
{
    /// <summary>Remembered code lengths count quarters of a bit.</summary>
    const int c_Quarters = 4;

    sealed class Habit(ObjectLayout layout)
    {
        public readonly ulong[] Smooth = MaskOf(layout);
        public readonly ulong[] Changed = new ulong[(layout.WordCount + 63) / 64];
        public readonly byte[] Lengths = new byte[layout.WordCount];
        public int Packet = -1;
        public bool Seen;

        static ulong[] MaskOf(ObjectLayout layout)
        {
            var mask = new ulong[(layout.WordCount + 63) / 64];
            foreach (int i in layout.Smooth) mask[i >> 6] |= 1ul << i;
            return mask;
        }
    }

    readonly List<Habit?> m_Habits = [];
    int[] m_Rests = new int[256];
    ulong[] m_Mask = new ulong[8];
    int m_Packet;

    public void BeginPacket() => m_Packet++;

    public void Write(BitWriter to, ObjectLayout layout, ReadOnlySpan<int> now, in Baseline old)
    {
        var habit = HabitOf(layout);
        var mask = m_Mask.AsSpan(0, habit.Changed.Length);
        FindChanges(now, old.Words, mask);
        if (!old.Older.IsEmpty)
            foreach (int i in layout.Smooth)
            {
                int rest = m_Rests[i] = now[i] - old.Guess(i);
                ulong bit = 1ul << i;
                mask[i >> 6] = rest != 0 ? mask[i >> 6] | bit : mask[i >> 6] & ~bit;
            }
        // A moving word whose guess was right this once stays in: a written zero is shorter than two changes of the mask.
        if (habit.Seen)
            for (int i = 0; i < mask.Length; i++) mask[i] |= habit.Changed[i] & habit.Smooth[i];
        habit.Seen = true;

        WriteMask(to, mask, habit.Changed);
        for (int part = 0; part < mask.Length; part++)
            for (ulong left = mask[part]; left != 0; left &= left - 1)
            {
                int i = part * 64 + BitOperations.TrailingZeroCount(left);
                var kind = layout.Kinds[i];
                if (kind == EWordKind.Flag) continue;
                int rest = kind == EWordKind.Smooth && !old.Older.IsEmpty ? m_Rests[i] : now[i] - old.Words[i];
                to.Signed(rest, habit.Lengths[i] / c_Quarters);
                Learn(ref habit.Lengths[i], rest);
            }
    }

    public bool Read(ref BitReader from, ObjectLayout layout, Span<int> now, in Baseline old)
    {
        var habit = HabitOf(layout);
        if (!ReadMask(ref from, habit.Changed, layout.WordCount)) return false;
        old.Words.CopyTo(now);
        if (!old.Older.IsEmpty)
            foreach (int i in layout.Smooth) now[i] = old.Guess(i);
        for (int part = 0; part < habit.Changed.Length; part++)
            for (ulong left = habit.Changed[part]; left != 0; left &= left - 1)
            {
                int i = part * 64 + BitOperations.TrailingZeroCount(left);
                if (layout.Kinds[i] == EWordKind.Flag) { now[i] ^= 1; continue; }
                int rest = from.Signed(habit.Lengths[i] / c_Quarters);
                now[i] += rest;
                Learn(ref habit.Lengths[i], rest);
            }
        return !from.Failed;
    }

    /// <summary>One bit if the mask is that of the last object of this layout, else the differences as gaps.</summary>
    static void WriteMask(BitWriter to, ReadOnlySpan<ulong> mask, Span<ulong> last)
    {
        bool same = mask.SequenceEqual(last);
        to.Put(same);
        if (same) return;
        int previous = -1;
        for (int part = 0; part < mask.Length; part++)
            for (ulong left = mask[part] ^ last[part]; left != 0; left &= left - 1)
            {
                int i = part * 64 + BitOperations.TrailingZeroCount(left);
                to.Golomb((uint)(i - previous), 1);
                previous = i;
            }
        to.Golomb(0, 1);
        mask.CopyTo(last);
    }

    static bool ReadMask(ref BitReader from, Span<ulong> mask, int words)
    {
        if (from.Flag()) return !from.Failed;
        for (int i = -1; ;)
        {
            int gap = from.Golomb(1, words - i - 1);
            if (from.Failed) return false;
            if (gap == 0) return true;
            i += gap;
            mask[i >> 6] ^= 1ul << i;
        }
    }

    static void FindChanges(ReadOnlySpan<int> now, ReadOnlySpan<int> old, Span<ulong> mask)
    {
        mask.Clear();
        int i = 0;
        for (; i + Vector256<int>.Count <= now.Length; i += Vector256<int>.Count)
        {
            uint equal = Vector256.Equals(Vector256.Create(now[i..]), Vector256.Create(old[i..])).ExtractMostSignificantBits();
            mask[i >> 6] |= (ulong)(~equal & 0xFF) << i;
        }
        for (; i < now.Length; i++)
            if (now[i] != old[i]) mask[i >> 6] |= 1ul << i;
    }

    /// <summary>The length follows that of the last values.</summary>
    static void Learn(ref byte length, int rest)
    {
        int bits = 32 - BitOperations.LeadingZeroCount(BitWriter.ZigZag(rest));
        int wanted = Math.Max(0, (bits - 1) * c_Quarters);
        length = (byte)(length + (wanted - length + (wanted > length ? 1 : -1)) / 2);
    }

    Habit HabitOf(ObjectLayout layout)
    {
        while (m_Habits.Count <= layout.Number) m_Habits.Add(null);
        var habit = m_Habits[layout.Number] ??= new Habit(layout);
        if (habit.Packet == m_Packet) return habit;
        habit.Packet = m_Packet;
        habit.Seen = false;
        habit.Smooth.CopyTo(habit.Changed);
        for (int i = 0; i < habit.Lengths.Length; i++) habit.Lengths[i] = FirstLength(layout.Kinds[i]);
        if (m_Rests.Length < layout.WordCount) m_Rests = new int[layout.WordCount];
        if (m_Mask.Length < habit.Changed.Length) m_Mask = new ulong[habit.Changed.Length];
        return habit;
    }

    static byte FirstLength(EWordKind kind) => (byte)(c_Quarters * kind switch
    {
        EWordKind.Smooth => 4,
        EWordKind.Text => 7,
        EWordKind.Flag => 0,
        _ => 3,
    });
}
