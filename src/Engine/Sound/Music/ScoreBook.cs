/*
 * Reads the text of scores in one pass, with the open piece and the open section as state between
 * lines. Read sends each line to a reader by its first word; lines with other words are gathered
 * in m_Lines for the open section. CloseSection has SectionWriter turn them into a ScoreSection
 * once a line comes that ends the section, or the text is over. Names are looked up at once, so
 * sections must stand before the forms that play them, and forms and tracks before the mixes that
 * name them.
 */
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound.Music;

/// <summary>A text of scores. Each begins with a line "piece"; its tracks, sections, forms and mixes follow.</summary>
sealed class ScoreBook
{
    readonly Dictionary<string, Score> m_Scores = [];

    /// <summary>The lines of each section of the open piece, kept for later ones that are "like" it.</summary>
    readonly Dictionary<string, Dictionary<string, string>> m_Lines = [];

    Score? m_Piece;
    /// <summary>
    /// Name of the section whose lines are being gathered, or null when none is open. It is only
    /// set while there is a piece, which CloseSection relies on.
    /// </summary>
    string? m_Section;
    int m_Bars;

    /// <exception cref="FormatException">Names file, line and what is wrong with it.</exception>
    public ScoreBook(string file, string text)
    {
        var number = 0;
        try
        {
            foreach (var raw in text.Split('\n'))
            {
                number++;
                var comment = raw.IndexOf("//", StringComparison.Ordinal);
                var line = (comment >= 0 ? raw[..comment] : raw).Trim();
                if (line != "") Read(RecipeText.Words(line), line);
            }
            // No further line comes to end the last section, so without this call it would be
            // missing from its piece.
            CloseSection();
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            throw new FormatException($"{file}:{number}: {e.Message}", e);
        }
    }

    public IReadOnlyDictionary<string, Score> Scores => m_Scores;

    void Read(string[] words, string line)
    {
        // Must come before the line itself is read: a new piece would otherwise take over the open
        // section, and a form could not find the section just above it. A "track" line is not
        // among these and leaves the section open.
        if (words[0] is "piece" or "section" or "form" or "mix" or "ramp") CloseSection();
        if (words[0] == "piece")
        {
            m_Piece = ReadPiece(words);
            m_Scores.Add(m_Piece.Name, m_Piece);
            // Section names start afresh with each piece, so "like" reaches only sections of the
            // same piece, and two pieces may both have a section A.
            m_Lines.Clear();
            return;
        }

        var piece = m_Piece ?? throw new FormatException("a line stands outside of any piece");
        switch (words[0])
        {
            case "track":
                piece.Tracks.Add(ReadTrack(words));
                break;
            case "form":
                piece.Forms.Add(ReadForm(words));
                break;
            case "mix" or "ramp":
                piece.Mixes.Add(ReadMix(words));
                break;
            case "section":
                m_Section = words[1];
                m_Bars = (int)RecipeText.Number(words[2]);
                // The lines are copied, so that changes here leave the earlier section as it was.
                // The number of bars is not taken over but comes from this line.
                m_Lines.Add(m_Section, words.Length > 4 ? new(m_Lines[words[4]]) : []);      // "like A": what is not written plays as there
                break;
            default:
                if (m_Section == null) throw new FormatException($"'{words[0]}' stands outside of any section");
                // The rest of the line is kept as text until the section is closed. A second line
                // with the same first word replaces the first, which is also how a section changes
                // single lines of the one it is "like".
                m_Lines[m_Section][words[0]] = line[words[0].Length..];
                break;
        }
    }

    void CloseSection()
    {
        if (m_Section == null) return;
        // The lines stay in m_Lines after this, since a later section may still be "like" this
        // one.
        m_Piece!.Sections.Add(m_Section, new SectionWriter(m_Piece, m_Bars).Write(m_Lines[m_Section]));
        m_Section = null;
    }

    static Score ReadPiece(string[] words)
    {
        // Settings that the line leaves out keep the defaults of Score, such as a tempo of 120 and
        // 4 beats in a bar.
        var piece = new Score { Name = words[1] };
        foreach (var (key, value) in RecipeText.Settings(words.Skip(2)))
        {
            switch (key)
            {
                case "bpm": piece.Tempo = RecipeText.Number(value); break;
                case "swing": piece.Swing = RecipeText.Number(value); break;
                case "meter": piece.Meter = (int)RecipeText.Number(value); break;
                case "gain": piece.Gain = RecipeText.Number(value); break;
                default: throw new FormatException($"unknown key {key}");
            }
        }
        return piece;
    }

    /// <summary>"form lost fall loop quiet": after the last section it goes on behind "loop", or from the start.</summary>
    ScoreForm ReadForm(string[] words)
    {
        var order = words.Skip(2).Where(word => word != "loop");
        var sections = order.Select(name => m_Piece!.Sections.GetValueOrDefault(name) ?? throw new FormatException($"no section {name}"));
        // The place of "loop" less the two words before the sections is the index of the section
        // behind it: in "form lost fall loop quiet" it is 3 - 2 = 1, which is quiet. Without
        // "loop" IndexOf gives -1, and Max turns -3 into 0, the start.
        return new(words[1], [.. sections], Math.Max(0, Array.IndexOf(words, "loop") - 2));
    }

    static ScoreTrack ReadTrack(string[] words)
    {
        // A track is its own layer unless "layer" names another. Tracks that share a layer name
        // are addressed together by a mix.
        var track = new ScoreTrack { Name = words[1], Instrument = words[2], Layer = words[1] };
        foreach (var (key, value) in RecipeText.Settings(words.Skip(3)))
        {
            switch (key)
            {
                case "layer": track.Layer = value; break;
                case "play": track.Kind = KindOf(value); break;
                case "gain": track.Gain = RecipeText.Number(value); break;
                case "pan": track.Pan = RecipeText.Number(value); break;
                case "send": track.Send = RecipeText.Number(value); break;
                case "echo": (track.Echo, track.EchoGain) = (RecipeText.Item(value, 0, 0), RecipeText.Item(value, 1, -9)); break;
                case "strum": track.Strum = RecipeText.Number(value); break;
                case "low": track.Lowest = Notes.Number(value); break;
                case "oct": track.Octave = (int)RecipeText.Number(value); break;
                case "rel": track.Release = RecipeText.Number(value); break;
                default: throw new FormatException($"unknown key {key}");
            }
        }
        return track;
    }

    static ETrack KindOf(string name) => name switch
    {
        "melody" => ETrack.Melody,
        "chords" => ETrack.Chords,
        "arp" => ETrack.Arpeggio,
        "bass" => ETrack.Bass,
        "drum" => ETrack.Drum,
        _ => throw new FormatException($"no way to play {name}"),
    };

    ScoreMix ReadMix(string[] words)
    {
        var isRamp = words[0] == "ramp";
        // A mix has a label as its third word, with _ written for blanks because blanks part the
        // words. A ramp has no label but a range there: "0>100" sets From to 0 and To to 100.
        var mix = new ScoreMix { Parameter = words[1], Label = isRamp ? null : words[2].Replace('_', ' ') };
        if (isRamp)
        {
            var range = words[2].Split('>');
            (mix.From, mix.To) = (RecipeText.Number(range[0]), RecipeText.Number(range[1]));
        }
        foreach (var (key, value) in RecipeText.Settings(words.Skip(3)))
        {
            switch (key)
            {
                case "form": mix.Form = m_Piece!.Forms.Find(form => form.Name == value) ?? throw new FormatException($"no form {value}"); break;
                case "tempo": mix.Tempo = RecipeText.Number(value); break;
                case "muffle": mix.Muffle = RecipeText.Number(value); break;
                default:
                    // Any other key must be the layer of a track read so far. A layer called form,
                    // tempo or muffle can't be reached, as those cases come first.
                    if (m_Piece!.Tracks.All(track => track.Layer != key)) throw new FormatException($"no layer {key}");
                    // "off" is kept as negative infinity, lower than any level that can be written
                    // as a plain number.
                    mix.Layers[key] = value == "off" ? double.NegativeInfinity : RecipeText.Number(value);
                    break;
            }
        }
        return mix;
    }
}
