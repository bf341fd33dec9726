/*
 * Carries a new object from the server to its peers: identity, authorities, placement and first
 * words. NetworkWorld writes it into the waiting spawn event once those words are settled, and
 * reading takes the same fields in the same sequence, giving null for bad input.
 */
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>What a peer must know to make another peer's object.</summary>
readonly record struct SpawnRecord(int Id, int Slot, ObjectLayout Layout, int Place, PlayerRef Input, PlayerRef State, Placement? Placement, int[] Words)
{
    const int c_MostPlaces = 4096;

    public static void Write(BitWriter to, NetworkObject o, ReadOnlySpan<int> words)
    {
        to.Golomb((uint)o.Id, 6);
        to.Golomb((uint)o.Slot, 6);
        // Only the number travels, so the reader's list must already hold the layout there.
        to.Golomb((uint)o.Layout.Number, 2);
        to.Golomb((uint)o.Place, 0);
        to.Player(o.InputAuthority);
        to.Player(o.StateAuthority);
        Replication.Placement.Write(to, o.Placement);
        WriteWords(to, o.Layout, words);
    }

    public static SpawnRecord? Read(ref BitReader from, IReadOnlyList<ObjectLayout> layouts)
    {
        int id = (int)from.Golomb(6), slot = from.Golomb(6, NetworkWorld.c_MostObjects - 1);
        int layout = from.Golomb(2, layouts.Count - 1), place = from.Golomb(0, c_MostPlaces);
        var (input, state) = (from.Player(), from.Player());
        var placement = Replication.Placement.Read(ref from);
        // Has to come before the lookup below: an empty list has no entry to index. Ids count from
        // 1.
        if (from.Failed || layouts.Count == 0 || id <= 0) return null;
        var words = new int[layouts[layout].WordCount];
        return ReadWords(ref from, layouts[layout], words)
            ? new SpawnRecord(id, slot, layouts[layout], place, input, state, placement, words)
            : null;
    }

    /// <summary>Runs of zeros and of other words in turn: most words of a new object are still zero.</summary>
    public static void WriteWords(BitWriter to, ObjectLayout layout, ReadOnlySpan<int> words)
    {
        // Words 0 0 5 7 0 become 2 zeros, run 2 written as 1, the values 5 and 7, then 1 zero,
        // which reaches the end and stops.
        for (int i = 0; i < words.Length;)
        {
            int zeros = words[i..].IndexOfAnyExcept(0);
            if (zeros < 0) zeros = words.Length - i;
            to.Golomb((uint)zeros, 1);
            i += zeros;
            if (i == words.Length) break;
            int run = words[i..].IndexOf(0);
            if (run < 0) run = words.Length - i;
            to.Golomb((uint)run - 1, 1);
            // A flag inside a run can only be 1, so its place says everything.
            for (int end = i + run; i < end; i++)
                if (layout.Kinds[i] != EWordKind.Flag) to.Golomb(Form(layout.Kinds[i], words[i]), Order(layout.Kinds[i]));
        }
    }

    /// <summary>
    /// The words must be zero on entry, because zero runs are skipped and not stored.
    /// </summary>
    public static bool ReadWords(ref BitReader from, ObjectLayout layout, Span<int> words)
    {
        for (int i = 0; i < words.Length;)
        {
            i += from.Golomb(1, words.Length - i);
            if (i == words.Length) break;
            // The run is at least one word long, hence the 1 added back; the limit keeps its end
            // inside the object.
            int end = i + 1 + from.Golomb(1, words.Length - i - 1);
            if (from.Failed) return false;
            for (; i < end; i++)
                words[i] = layout.Kinds[i] switch
                {
                    EWordKind.Flag => 1,
                    EWordKind.Text => (int)from.Golomb(Order(EWordKind.Text)),
                    var kind => from.Signed(Order(kind)),
                };
        }
        return !from.Failed;
    }

    /// <summary>
    /// Must mirror the reader, which takes text words unsigned and the others as signed.
    /// </summary>
    static uint Form(EWordKind kind, int word) => kind == EWordKind.Text ? (uint)word : BitWriter.ZigZag(word);

    static int Order(EWordKind kind) => kind switch
    {
        EWordKind.Smooth => 12,
        EWordKind.Text => 7,
        _ => 6,
    };
}
