/*
 * Turns a chord name into half-tone numbers and finds playable notes for it. The constructor
 * splits the name into root, kind and bass and keeps the intervals above the root. Voice tries
 * each inversion in three octaves through Stack and takes the one that Effort rates lowest, while
 * BassNote uses the intervals directly.
 */
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound.Music;

/// <summary>A chord by its name ("Bm7", "A/C#"); notes are counted in half tones from C, without octave.</summary>
sealed class Chord
{
    readonly int m_Root, m_Bass, m_Third, m_Fifth, m_Seventh;
    readonly int[] m_Tones;

    public Chord(string name)
    {
        var length = name.Length > 1 && name[1] is '#' or 'b' ? 2 : 1;
        m_Root = m_Bass = Tone(name[..length]);
        var kind = name[length..];
        var slash = kind.IndexOf('/');
        // Both slices are taken from the old kind before either is assigned. "A/C#" gives root 9,
        // bass 1 and an empty kind, which is major.
        if (slash >= 0) (m_Bass, kind) = (Tone(kind[(slash + 1)..]), kind[..slash]);

        m_Third = kind.StartsWith("sus4") ? 5 : kind.StartsWith("sus2") ? 2 : kind.StartsWith('m') && !kind.StartsWith("maj") ? 3 : 4;
        m_Fifth = kind.Contains("dim") ? 6 : 7;
        // Set even for chords without a 7 in their name, as BassNote may be asked for step 7: then
        // it is 10 above a minor third and 9 otherwise.
        m_Seventh = kind.Contains("maj7") ? 11 : kind.Contains('7') || m_Third == 3 ? 10 : 9;

        List<int> tones = [0, m_Third, m_Fifth];
        if (kind.Contains('7')) tones.Add(m_Seventh);
        if (kind.EndsWith('9')) tones.Add(2);
        if (kind.EndsWith('6')) tones.Add(9);
        // The order matters, as Stack climbs through the tones in turn. Bm7 gives 11, 2, 6, 9.
        m_Tones = [.. tones.Select(tone => (m_Root + tone) % 12).Distinct()];
    }

    static int Tone(string name) => Notes.Number(name + "0") % 12;

    /// <summary>The notes of the chord near a lowest one, moving as little as possible from the chord before.</summary>
    public int[] Voice(int lowest, int[]? before)
    {
        var best = Array.Empty<int>();
        var least = double.MaxValue;
        for (var inversion = 0; inversion < m_Tones.Length; inversion++)
        {
            for (var octave = -1; octave <= 1; octave++)
            {
                var notes = Stack(inversion, lowest + octave * 12 - 6);
                var effort = Effort(notes, lowest, before);
                // On a tie the earlier candidate stays. C with lowest 60 and no chord before gives
                // 60, 64, 67 at an effort of 0.8.
                if (effort < least) (least, best) = (effort, notes);
            }
        }
        return best;
    }

    /// <summary>
    /// Climbs from a start to each tone in turn, so the notes always rise. Bm7 in inversion 1 from
    /// 54 gives 62, 66, 69, 71.
    /// </summary>
    int[] Stack(int inversion, int from)
    {
        var notes = new int[m_Tones.Length];
        for (var i = 0; i < notes.Length; i++)
        {
            while ((from % 12 + 12) % 12 != m_Tones[(inversion + i) % notes.Length]) from++;
            notes[i] = from++;
        }
        return notes;
    }

    static double Effort(int[] notes, int lowest, int[]? before)
    {
        // The middle of the chord is drawn to 5 above lowest. Neighbours a half tone apart cost 6,
        // and a first note more than 5 below lowest costs 20.
        var effort = Math.Abs(notes.Average() - (lowest + 5)) * .6;
        for (var i = 1; i < notes.Length; i++)
            if (notes[i] - notes[i - 1] == 1) effort += 6;
        // Notes are compared by position; those beyond the end of the chord before are measured
        // against its last note, so it must not be empty.
        if (before != null) effort += notes.Select((note, i) => Math.Abs(note - before[Math.Min(i, before.Length - 1)])).Sum();
        return notes[0] < lowest - 5 ? effort + 20 : effort;
    }

    /// <summary>Step 1 to 9 of the chord for a bass that stays above its lowest note.</summary>
    public int BassNote(int step, int lowest)
    {
        // Only step 1 follows the bass after the slash; the others count from the root. For "A/C#"
        // with lowest 28, step 1 gives 37 and step 5 gives 33 + 7 = 40.
        var tone = step == 1 ? m_Bass : m_Root;
        while (lowest % 12 != tone) lowest++;
        return lowest + step switch { 1 => 0, 2 => 2, 3 => m_Third, 4 => 5, 5 => m_Fifth, 6 => 9, 7 => m_Seventh, 8 => 12, _ => 14 };
    }
}
