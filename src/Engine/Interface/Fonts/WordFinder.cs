namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>Finds the words in scripts without gaps between them: those of a list, the longest first, and names in katakana.</summary>
sealed class WordFinder
{
    const int c_Longest = 8;

    readonly List<bool> m_GoesOn = [];
    char[] m_Letters = [];

    /// <summary>There is a word with more than one letter.</summary>
    public bool Any { get; private set; }

    /// <summary>Whether this letter and the next one belong to one word.</summary>
    public bool GoesOnAfter(int letter) => m_GoesOn[letter];

    public void Read(IReadOnlyList<(int Code, int Mark)> letters, HashSet<string> words, bool isNeeded)
    {
        Any = false;
        m_GoesOn.Clear();
        if (!isNeeded) return;
        if (m_Letters.Length < letters.Count) m_Letters = new char[letters.Count * 2];
        for (int i = 0; i < letters.Count; i++) m_Letters[i] = letters[i].Code is var code and <= char.MaxValue ? (char)code : '\0';
        var text = m_Letters.AsSpan(0, letters.Count);
        while (m_GoesOn.Count < text.Length)
        {
            int length = LengthOf(text[m_GoesOn.Count..], words);
            Any |= length > 1;
            for (int i = 1; i <= length; i++) m_GoesOn.Add(i < length);
        }
    }

    /// <summary>Katakana only write names and words from abroad.</summary>
    static int LengthOf(ReadOnlySpan<char> text, HashSet<string> words)
    {
        int name = 0;
        while (name < text.Length && text[name] is (>= 'ァ' and <= 'ヺ') or 'ー') name++;
        if (name > 0) return name;
        if (words.Count == 0 || text[0] < '⺀') return 1;
        var known = words.GetAlternateLookup<ReadOnlySpan<char>>();
        for (int length = Math.Min(c_Longest, text.Length); length > 1; length--)
            if (known.Contains(text[..length])) return length;
        return 1;
    }
}
