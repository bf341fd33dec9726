using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>
/// The words of all objects made from one template. It travels to every peer before the first such object, so that a
/// peer can follow objects whose scene it has not loaded yet.
/// </summary>
public sealed class ObjectLayout
{
    const int c_MostWords = 8192, c_MostParts = 32;

    /// <param name="source">Address of the template, or name of the scene that holds the object.</param>
    /// <param name="schema">Changes with the names, types and order of the networked members.</param>
    public ObjectLayout(string source, uint schema, int[] partWords, EWordKind[] kinds)
    {
        Source = source;
        Schema = schema;
        PartWords = partWords;
        Kinds = kinds;
        Key = $"{source}#{schema}#{string.Join(',', partWords)}#{string.Concat(kinds.Select(static kind => (char)('0' + (int)kind)))}";
        Smooth = [.. Enumerable.Range(0, kinds.Length).Where(i => kinds[i] == EWordKind.Smooth)];
    }

    public string Source { get; }
    public uint Schema { get; }
    public int[] PartWords { get; }
    public EWordKind[] Kinds { get; }
    /// <summary>Indices of the smooth words.</summary>
    public int[] Smooth { get; }
    public int WordCount => Kinds.Length;

    /// <summary>All that it says. Whoever sends a false one under another's name and schema has one more kind of objects, and harms only his own.</summary>
    internal string Key { get; }

    /// <summary>Place in the session's list of layouts.</summary>
    public int Number { get; internal set; } = -1;

    public static ObjectLayout Of(string source, IReadOnlyList<NetworkBehaviour> parts)
    {
        var kinds = new EWordKind[parts.Sum(p => p.__WordCount)];
        int at = 0;
        foreach (var part in parts)
        {
            part.__Describe(kinds.AsSpan(at, part.__WordCount));
            at += part.__WordCount;
        }
        return new ObjectLayout(source, SchemaOf(parts), [.. parts.Select(p => p.__WordCount)], kinds);
    }

    /// <summary>Equal on all peers that were built from the same declarations.</summary>
    public static uint SchemaOf(IReadOnlyList<NetworkBehaviour> parts)
    {
        uint hash = 2166136261;
        foreach (var part in parts)
        {
            foreach (char c in part.GetType().Name) hash = (hash ^ c) * 16777619;
            foreach (char c in part.__Schema) hash = (hash ^ c) * 16777619;
        }
        return hash;
    }

    /// <summary>Made from these very components.</summary>
    internal bool Fits(IReadOnlyList<NetworkBehaviour> parts) => SchemaOf(parts) == Schema && parts.Select(static part => part.__WordCount).SequenceEqual(PartWords);

    internal void Write(BitWriter to)
    {
        to.Text(Source);
        to.Put(Schema, 32);
        to.Golomb((uint)PartWords.Length, 0);
        foreach (int words in PartWords) to.Golomb((uint)words, 4);
        for (int i = 0; i < Kinds.Length;)
        {
            int run = 1;
            while (i + run < Kinds.Length && Kinds[i + run] == Kinds[i]) run++;
            to.Put((uint)Kinds[i], 2);
            to.Golomb((uint)run - 1, 1);
            i += run;
        }
    }

    internal static ObjectLayout? Read(ref BitReader from)
    {
        string source = from.Text(200);
        uint schema = from.Get(32);
        var parts = new int[from.Golomb(0, c_MostParts)];
        int words = 0;
        for (int i = 0; i < parts.Length; i++) words += parts[i] = from.Golomb(4, c_MostWords);
        if (from.Failed || words > c_MostWords) return null;
        var kinds = new EWordKind[words];
        for (int i = 0; i < words;)
        {
            var kind = (EWordKind)from.Get(2);
            int run = from.Golomb(1, words - i - 1) + 1;
            if (from.Failed) return null;
            kinds.AsSpan(i, run).Fill(kind);
            i += run;
        }
        return new ObjectLayout(source, schema, parts, kinds);
    }
}
