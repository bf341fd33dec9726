/*
 * Reads the text lines of one section into notes timed in beats, sorted by start as ScorePlayer
 * needs them. Write takes the chords first, because the other tracks look them up, then goes
 * through each track. Cells cuts a line into bars and Divide cuts bars into timed cells;
 * WriteTrack turns each cell into notes, a rest or a longer hold. Notes and chords gather in
 * fields that are not cleared, so each section needs a writer of its own.
 */
namespace PawBrawl.Engine.Sound.Music;

/// <summary>
/// Turns the lines of a section into notes. Bars stand between "|" and are shared evenly by their cells; [ ] splits a cell,
/// _ holds, . rests, % repeats the bar before; ! and ? after a note are strong and soft.
/// </summary>
sealed class SectionWriter(Score score, int bars)
{
    /// <summary>
    /// Start and Length are in beats, Start from the beginning of the section.
    /// </summary>
    readonly record struct Cell(double Start, double Length, string Text);

    readonly record struct ChordChange(double Start, Chord Chord);

    static ReadOnlySpan<int> Scale => [0, 2, 4, 5, 7, 9, 11];

    /// <summary>All pieces are written in D major and its relatives.</summary>
    const int c_Key = 2;

    readonly List<ScoreNote> m_Notes = [];
    readonly List<ChordChange> m_Chords = [];

    /// <param name="lines">What stands behind each track's name; "chords" for all.</param>
    public ScoreSection Write(IReadOnlyDictionary<string, string> lines)
    {
        if (lines.TryGetValue("chords", out var chords)) ReadChords(chords);
        foreach (var (name, text) in lines)
        {
            if (name == "chords") continue;
            var track = score.Tracks.FindIndex(t => t.Name == name);
            if (track < 0) throw new FormatException($"no track {name}");
            WriteTrack(track, text);
        }
        // Sorting is needed because tracks are written one after another and strummed strings
        // start late.
        return new(bars, [.. m_Notes.OrderBy(note => note.Start)]);
    }

    void ReadChords(string text)
    {
        // A held or repeated cell takes the chord before it, so the first cell must name one.
        foreach (var cell in Cells(text, isDrum: false))
            m_Chords.Add(new(cell.Start, cell.Text is "_" or "%" ? m_Chords[^1].Chord : new(cell.Text)));
    }

    Chord ChordAt(double beat)
    {
        // Finds the last chord begun by this beat. The tolerance absorbs rounding where bars are
        // split unevenly, as into thirds.
        for (var i = m_Chords.Count - 1; i >= 0; i--)
            if (m_Chords[i].Start <= beat + 1e-6) return m_Chords[i].Chord;
        throw new FormatException("a track needs chords that are not written");
    }

    void WriteTrack(int index, string text)
    {
        var track = score.Tracks[index];
        // Keeps Hold from reaching into the notes of earlier tracks.
        var first = m_Notes.Count;
        int[]? voicing = null;
        Chord? voiced = null;
        foreach (var cell in Cells(text, track.Kind == ETrack.Drum))
        {
            if (cell.Text == ".") continue;
            if (cell.Text == "_")
            {
                Hold(first, cell);
                continue;
            }

            var note = new ScoreNote(cell.Start, cell.Length, index, track.Lowest, Strength(cell.Text));
            if (track.Kind == ETrack.Drum)
            {
                m_Notes.Add(note);
                continue;
            }

            // Voices a chord only when it changes, and hands the previous voicing on to the new
            // one.
            if (track.Kind is ETrack.Chords or ETrack.Arpeggio && ChordAt(cell.Start) is var chord && chord != voiced)
            {
                voicing = chord.Voice(track.Lowest, voicing);
                voiced = chord;
            }
            if (track.Kind == ETrack.Chords)
            {
                for (var i = 0; i < voicing!.Length; i++)
                    m_Notes.Add(note with { Start = cell.Start + i * track.Strum * score.Tempo / 60, Number = voicing[i] });
                continue;
            }
            // "1+3+5" gives three notes at once, and a mark at the end counts for all of them.
            foreach (var step in cell.Text.TrimEnd('!', '?').Split('+'))
                m_Notes.Add(note with { Number = Number(track, step, cell.Start, voicing) });
        }
    }

    /// <summary>Lengthens the notes that sound until this cell.</summary>
    void Hold(int first, Cell cell)
    {
        // Walks back while notes reach up to the cell, so all strings of a chord grow together. A
        // note from 0 to 1 with a hold at 1 then ends at 2; after a rest nothing reaches the cell
        // and it stays silent.
        for (var i = m_Notes.Count - 1; i >= first && m_Notes[i].Start + m_Notes[i].Length > cell.Start - 1e-6; i--)
            m_Notes[i] = m_Notes[i] with { Length = m_Notes[i].Length + cell.Length };
    }

    static float Strength(string cell) => cell switch
    {
        "X" => 1.3f,
        "o" => .5f,
        _ => cell.EndsWith('!') ? 1.25f : cell.EndsWith('?') ? .6f : 1,
    };

    int Number(ScoreTrack track, string text, double beat, int[]? voicing)
    {
        if (!int.TryParse(new string([.. text.Where(char.IsDigit)]), out var step) || step == 0) throw new FormatException($"'{text}' is no step");
        // An apostrophe lifts by an octave and a comma lowers by one; # and b move by a semitone.
        var moved = 12 * (text.Count(c => c == '\'') - text.Count(c => c == ',')) + text.Count(c => c == '#') - text.Count(c => c == 'b');
        // The switch is evaluated before the sum, so the shift applies to all kinds. In octave 4,
        // melody step 1 is 62 and step 9 is 76, the second step an octave up. Step 4 of a
        // three-note arpeggio is its first note plus 12.
        return moved + track.Kind switch
        {
            ETrack.Melody => (track.Octave + 1) * 12 + c_Key + Scale[(step - 1) % 7] + 12 * ((step - 1) / 7),
            ETrack.Arpeggio => voicing![(step - 1) % voicing.Length] + 12 * ((step - 1) / voicing.Length),
            _ => ChordAt(beat).BassNote(step, track.Lowest),
        };
    }

    List<Cell> Cells(string text, bool isDrum)
    {
        var written = text.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        // Going upwards lets several "%" in a row all repeat the same bar.
        for (var i = 1; i < written.Length; i++)
            if (written[i] == "%") written[i] = written[i - 1];

        var cells = new List<Cell>();
        for (var bar = 0; bar < bars; bar++)
        {
            // Too few written bars start over: two in a section of four play as 1, 2, 1, 2. Bars
            // beyond the section are ignored, and a text without any fails here.
            var line = written[bar % written.Length];
            // In a drum line each character is a cell, so "x.x." splits a bar into four and spaces
            // do not count.
            if (isDrum) line = string.Join(' ', line.Replace(" ", "").ToCharArray());
            Divide(line, bar * score.Meter, score.Meter, cells);
        }
        return cells;
    }

    /// <summary>
    /// Shares the length evenly among the words and calls itself for groups: "1 [2 3]" over 4 beats
    /// gives 1 two beats from 0, 2 one beat from 2, and 3 one beat from 3.
    /// </summary>
    static void Divide(string text, double start, double length, List<Cell> into)
    {
        var words = new List<string>();
        int depth = 0, from = -1;
        for (var i = 0; i <= text.Length; i++)
        {
            // A space added behind the end closes the last word.
            var letter = i < text.Length ? text[i] : ' ';
            if (letter == '[') depth++;
            if (letter == ']') depth--;
            // Spaces inside brackets do not separate, so a group stays one word with its nested
            // groups.
            if (depth == 0 && letter == ' ')
            {
                if (from >= 0) words.Add(text[from..i]);
                from = -1;
            }
            else if (from < 0) from = i;
        }

        for (var i = 0; i < words.Count; i++)
        {
            var at = start + length * i / words.Count;
            if (words[i][0] == '[') Divide(words[i][1..^1], at, length / words.Count, into);
            else into.Add(new(at, length / words.Count, words[i]));
        }
    }
}
