namespace PawBrawl.Engine.Interface.Fonts;

/// <summary>What decides where the letters of a text go. Lengths are units.</summary>
public readonly record struct TextFormat(EFont Font, float Size, float SmallestSize, float LineStep, float ParagraphGap, float Tracking, bool Wraps, bool IsPlain, bool Cuts, int MostLines);

/// <summary>A letter in its place: its left end and baseline, from the upper left corner of the text, y down.</summary>
public readonly record struct PlacedLetter(Letter Letter, float X, float Baseline, float Size, int Mark);

public readonly record struct TextLine(int First, int End, float Width, float Top, float Height, float Baseline);

/// <summary>The letters of a text, in lines. Kept by whoever shows it and filled again when something changes.</summary>
public sealed class TextLayout
{
    const float c_Smaller = 0.94f, c_ShortestLastLine = 0.4f, c_ShortestLastWord = 0.2f;

    /// <summary>A word too long for its line may shrink this far before it is broken, whatever the text's own rule.</summary>
    const float c_SmallestWord = 0.75f;

    const int c_FirstBeyondGreekAndCyrillic = 0x530;

    /// <summary>In longer texts a short last line is nothing special.</summary>
    const int c_MostBalanced = 5;

    /// <summary>What must not end a line, and what must not begin one, in scripts without gaps between words.</summary>
    const string c_Opening = "「『（【〈《“‘([￥第", c_Closing = "」』）】〉》”’)]、。，．！？：；・·…—～〜％ー々ぁぃぅぇぉっゃゅょゎゕゖァィゥェォッャュョヮヵヶ!?,.:;%的了着过吗吧呢啦们么后";

    /// <summary>Where a Japanese clause ends.</summary>
    const string c_ClauseEnds = "」』）】〉》、。，．！？：；・ ";

    /// <summary>A line may end with a phrase when it fills this part of its room, and does so with a comma or a full stop when that fills the second one.</summary>
    const float c_ShortestPhrases = 0.35f, c_ShortestClauses = 0.6f;

    readonly Markup m_Markup = new();
    readonly List<PlacedLetter> m_Letters = [];
    readonly List<TextLine> m_Lines = [];
    /// <summary>The letters behind the gaps of a paragraph.</summary>
    readonly List<int> m_Gaps = [];
    readonly WordFinder m_Words = new();
    Typefaces m_Faces = null!;
    TextFormat m_Format;
    bool m_BreaksWord, m_HasPictures, m_KeepsPhrases, m_KeepsWords;

    public IReadOnlyList<PlacedLetter> Letters => m_Letters;
    public IReadOnlyList<TextLine> Lines => m_Lines;
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>The size chosen between the smallest and the one asked for.</summary>
    public float ShownSize { get; private set; }

    /// <summary>Some of the text is missing for lack of room.</summary>
    public bool IsCut { get; private set; }

    internal Mark MarkOf(in PlacedLetter letter) => m_Markup.Marks[letter.Mark];

    internal string LinkOf(in PlacedLetter letter) => MarkOf(letter).Link is >= 0 and var link ? m_Markup.Links[link] : "";

    internal bool HasLinks => m_Markup.Links.Count > 0;

    /// <param name="width">Room for the lines; infinite when they need not fit.</param>
    public void Fill(string text, in TextFormat format, Typefaces faces, float width, float height, Func<string, Color?> colorOf)
    {
        (m_Format, m_Faces) = (format, faces);
        m_Markup.Read(text, format.IsPlain, colorOf);
        m_Words.Read(m_Markup.Letters, faces.Words, isNeeded: format.Wraps);
        ShownSize = format.Size;
        PlaceBest(width, height);
        float least = MathF.Min(format.SmallestSize, format.Size * c_SmallestWord);
        while (!Fits(width, height) && ShownSize > format.SmallestSize || m_BreaksWord && ShownSize > least)
        {
            // One line shrinks in proportion; several may break elsewhere, so they shrink step by step.
            float next = m_Lines.Count == 1 && !format.Wraps && Width > width ? ShownSize * width / Width - 0.01f : ShownSize * c_Smaller;
            ShownSize = MathF.Max(m_BreaksWord ? least : format.SmallestSize, MathF.Min(next, ShownSize * 0.995f));
            PlaceBest(width, height);
        }
        if (m_HasPictures && m_Lines.Count is >= 2 and <= c_MostBalanced) Balance(width, height);
        IsCut = false;
        if (format.Cuts && !Fits(width, height)) Cut(width, height);
    }

    /// <summary>Where any letter may end a line, one or two of them would be left alone on the last: then all lines get a little shorter.</summary>
    void Balance(float width, float height)
    {
        int lines = m_Lines.Count;
        float narrower = width;
        while (m_Lines[^1].Width < m_Lines[0].Width * c_ShortestLastLine && narrower > width / 2)
        {
            Place(narrower *= c_Smaller);
            if (m_Lines.Count == lines && Fits(width, height)) continue;
            Place(width);
            return;
        }
    }

    bool Fits(float width, float height) => Width <= width + 0.1f && Height <= height + 0.1f && (m_Format.MostLines == 0 || m_Lines.Count <= m_Format.MostLines);

    float SizeOf(in Mark mark) => (mark.Size > 0 ? mark.Size * ShownSize / m_Format.Size : ShownSize) * mark.Scale;

    /// <summary>Lines end with a word, Japanese ones even with a phrase, unless it takes every letter's room to fit.</summary>
    void PlaceBest(float width, float height)
    {
        m_KeepsWords = m_Words.Any;
        m_KeepsPhrases = m_Format.Wraps && m_Markup.Letters.Any(static letter => IsHiragana(letter.Item1));
        Place(width);
        if (!m_KeepsPhrases && !m_KeepsWords || Fits(width, height)) return;
        m_KeepsPhrases = m_KeepsWords = false;
        Place(width);
    }

    void Place(float width)
    {
        m_Letters.Clear();
        m_Lines.Clear();
        m_Gaps.Clear();
        (Width, Height, m_BreaksWord, m_HasPictures) = (0, 0, false, false);
        var letters = m_Markup.Letters;
        float x = 0, breakX = 0, phraseX = 0;
        int lineStart = 0, breakAt = -1, phraseAt = -1, paragraph = 0;
        bool isClause = false;
        Letter? last = null;
        for (int i = 0; i < letters.Count; i++)
        {
            var (code, markIndex) = letters[i];
            if (code == '\n')
            {
                EndParagraph(paragraph, lineStart, x, m_Format.ParagraphGap);
                paragraph = m_Lines.Count;
                (lineStart, breakAt, phraseAt, x, last) = (m_Letters.Count, -1, -1, 0, null);
                continue;
            }
            m_HasPictures |= IsPicture(code);
            var mark = m_Markup.Marks[markIndex];
            var face = m_Faces.Get(m_Format.Font);
            if (mark.Bold) face = face.Bold;
            var letter = face.Get(code == '\t' ? ' ' : code);
            float size = SizeOf(mark);
            if (last != null) x += face.Kerning(last, letter) * size + m_Format.Tracking * size;
            float end = x + letter.Advance * size;
            if (m_Format.Wraps && end > width + 0.01f && code != ' ' && m_Letters.Count > lineStart)
            {
                var (lastAt, lastX) = (breakAt, breakX);
                if (phraseAt >= 0 && phraseX >= width * c_ShortestPhrases) (breakAt, breakX) = (phraseAt, phraseX);
                // At the last gap if there is one, else in the middle of the word.
                int at = breakAt >= 0 ? breakAt : m_Letters.Count;
                m_BreaksWord |= breakAt < 0;
                float shift = breakAt >= 0 ? at < m_Letters.Count ? m_Letters[at].X : x : x;
                EndLine(lineStart, at, breakAt >= 0 ? breakX : x, 0);
                for (int k = at; k < m_Letters.Count; k++) m_Letters[k] = m_Letters[k] with { X = m_Letters[k].X - shift };
                x -= shift;
                end -= shift;
                (lineStart, breakAt, breakX, phraseAt) = (at, lastAt > at ? lastAt : -1, lastX - shift, -1);
            }
            bool isGap = code == ' ' && (breakAt < 0 || !EndsSingleLetter(letters, i));
            if (isGap && (breakAt < 0 || m_Letters.Count > breakAt)) breakX = x;
            m_Letters.Add(new PlacedLetter(letter, x, 0, size, markIndex));
            if (isGap) m_Gaps.Add(m_Letters.Count);
            if (isGap || code == '-' && !IsInitial(letters, i - 1) || IsPicture(code) && !c_Opening.Contains((char)code) && !(i + 1 < letters.Count && c_Closing.Contains((char)letters[i + 1].Item1)) && !(m_KeepsWords && CutsWord(i)))
            {
                breakAt = m_Letters.Count;
                if (code != ' ') breakX = end;
                if (m_KeepsPhrases && EndsPhrase(letters, i))
                {
                    bool endsClause = c_ClauseEnds.Contains((char)code);
                    if (phraseAt < 0 || endsClause || !isClause || phraseX < width * c_ShortestClauses) (phraseAt, phraseX, isClause) = (breakAt, breakX, endsClause);
                }
            }
            x = end;
            last = letter;
        }
        EndParagraph(paragraph, lineStart, x, 0);
    }

    /// <summary>A short word is not left alone on the last line: the end of the line above comes down to it.</summary>
    /// <param name="paragraph">Its first line.</param>
    void EndParagraph(int paragraph, int first, float width, float gap)
    {
        while (!m_HasPictures && m_Lines.Count > paragraph && m_Lines[^1] is var above && width < above.Width * c_ShortestLastWord)
        {
            int word = m_Gaps.FindLast(at => at < first);
            if (word <= above.First) break;
            float start = m_Letters[word].X, shift = EndOf(first - 1) - start, kept = m_Letters[word - 1].X;
            if (kept < width + shift) break;
            for (int i = word; i < m_Letters.Count; i++) m_Letters[i] = m_Letters[i] with { X = m_Letters[i].X + (i < first ? -start : shift) };
            m_Lines.RemoveAt(m_Lines.Count - 1);
            (Width, Height) = (m_Lines.Aggregate(0f, static (most, line) => MathF.Max(most, line.Width)), above.Top);
            EndLine(above.First, word, kept, 0);
            (first, width) = (word, width + shift);
        }
        EndLine(first, m_Letters.Count, width, gap);
        m_Gaps.Clear();
    }

    /// <summary>Not inside a word, nor after a single letter with which a clause begins.</summary>
    bool CutsWord(int i) => m_Words.GoesOnAfter(i) || i > 0 && c_ClauseEnds.Contains((char)m_Markup.Letters[i - 1].Letter);

    /// <summary>Scripts without gaps between words may break after any letter. Korean has gaps.</summary>
    static bool IsPicture(int letter) => letter is >= 0x2E80 and < 0xAC00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000 and < 0x30000;

    /// <summary>Endings of Japanese words are hiragana, their beginnings mostly are not; a polite お or ご belongs to the word behind it.</summary>
    static bool EndsPhrase(IReadOnlyList<(int Code, int Mark)> letters, int i)
    {
        int letter = letters[i].Code, next = i + 1 < letters.Count ? letters[i + 1].Code : ' ';
        if (letter == '-' || c_ClauseEnds.Contains((char)letter) || c_Opening.Contains((char)next)) return true;
        bool isPolite = next is 'お' or 'ご' && i + 2 < letters.Count && !IsHiragana(letters[i + 2].Code);
        return IsHiragana(letter) && letter is not ('お' or 'ご') && (isPolite || !IsHiragana(next));
    }

    /// <summary>The "E" of "E-Mail" does not stand alone.</summary>
    static bool IsInitial(IReadOnlyList<(int Code, int Mark)> letters, int i) => i == 0 || i > 0 && letters[i - 1].Code is ' ' or '\'' or '\n';

    /// <summary>A word of one letter, such as a Russian "в" or a French "à", goes with the word behind it. Korean words of one letter are whole ones.</summary>
    static bool EndsSingleLetter(IReadOnlyList<(int Code, int Mark)> letters, int gap) => IsInitial(letters, gap - 1) && letters[gap - 1].Code < c_FirstBeyondGreekAndCyrillic && char.IsLetter((char)letters[gap - 1].Code);

    static bool IsHiragana(int letter) => letter is >= 0x3041 and <= 0x309F;

    /// <summary>Capitals stand in the middle of their line, whatever hangs below them.</summary>
    void EndLine(int first, int end, float width, float gap)
    {
        float size = first < end ? 0 : ShownSize;
        for (int i = first; i < end; i++) size = MathF.Max(size, m_Letters[i].Size);
        bool isEmpty = first == end && gap > 0;
        float step = isEmpty ? 0 : size * m_Format.LineStep;
        float baseline = Height + step / 2 + m_Faces.Get(m_Format.Font).CapHeight * size / 2;
        for (int i = first; i < end; i++) m_Letters[i] = m_Letters[i] with { Baseline = baseline };
        m_Lines.Add(new TextLine(first, end, width, Height, step, baseline));
        Width = MathF.Max(Width, width);
        Height += step + (isEmpty ? gap : 0);
    }

    /// <summary>Leaves out lines that find no room and ends the last one, or one too wide, with three dots.</summary>
    void Cut(float width, float height)
    {
        IsCut = true;
        int keep = m_Lines.Count;
        while (keep > 1 && (m_Lines[keep - 1].Top + m_Lines[keep - 1].Height > height + 0.1f || m_Format.MostLines > 0 && keep > m_Format.MostLines)) keep--;
        bool lost = keep < m_Lines.Count;
        m_Lines.RemoveRange(keep, m_Lines.Count - keep);
        var line = m_Lines[^1];
        m_Letters.RemoveRange(line.End, m_Letters.Count - line.End);
        if (lost || line.Width > width)
        {
            var dots = m_Faces.Get(m_Format.Font).Get('…');
            int end = line.End;
            float room = width - dots.Advance * ShownSize;
            while (end > line.First && EndOf(end - 1) > room) end--;
            float x = end > line.First ? EndOf(end - 1) : 0;
            int mark = end > line.First ? m_Letters[end - 1].Mark : 0;
            m_Letters.RemoveRange(end, m_Letters.Count - end);
            m_Letters.Add(new PlacedLetter(dots, x, line.Baseline, ShownSize, mark));
            m_Lines[^1] = line with { End = end + 1, Width = x + dots.Advance * ShownSize };
        }
        Width = m_Lines.Max(l => l.Width);
        Height = m_Lines[^1].Top + m_Lines[^1].Height;
    }

    float EndOf(int letter) => m_Letters[letter].X + m_Letters[letter].Letter.Advance * m_Letters[letter].Size;
}
