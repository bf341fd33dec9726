using System.Collections.Concurrent;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound.Music;

/// <summary>
/// The recorded notes of all instruments. Music is never recorded as a whole: each note is made once, serves three
/// half tones, and is played live. So layers, tempo and form follow the game at once.
/// </summary>
sealed class NoteBank
{
    const int c_Shared = 3;

    readonly record struct Key(string Instrument, int Number);

    readonly IReadOnlyDictionary<string, List<SoundLayer>> m_Parts;
    readonly Dictionary<Key, double> m_Held = [];
    readonly ConcurrentDictionary<Key, Lazy<SampleData>> m_Notes = [];
    readonly ConcurrentDictionary<string, Lazy<float>> m_Gains = [];
    readonly ConcurrentDictionary<Score, Task> m_Prepared = [];

    /// <param name="parts">Among them the instruments.</param>
    public NoteBank(IReadOnlyDictionary<string, List<SoundLayer>> parts, IEnumerable<Score> scores)
    {
        m_Parts = parts;
        foreach (var score in scores)
        {
            if (!score.Tracks.TrueForAll(HasInstrument)) continue;
            foreach (var note in score.Sections.Values.SelectMany(section => section.Notes))
            {
                var key = KeyOf(score.Tracks[note.Track], note.Number);
                m_Held[key] = Math.Max(m_Held.GetValueOrDefault(key), Math.Min(6, note.Length * 60 / score.Tempo + .1));
            }
        }
    }

    public long Bytes => m_Notes.Values.Where(note => note.IsValueCreated).Sum(note => note.Value.Length * 2L);

    static Key KeyOf(ScoreTrack track, int number) => new(track.Instrument, Recorded(track, number));

    /// <summary>The note that was recorded for a written one.</summary>
    public static int Recorded(ScoreTrack track, int number) => track.Kind == ETrack.Drum ? number : (number + 1) / c_Shared * c_Shared;

    public bool HasInstrument(ScoreTrack track) => m_Parts.ContainsKey(track.Instrument);

    /// <summary>Whether its notes last as long as they are held.</summary>
    public bool IsHeld(ScoreTrack track) => m_Parts[track.Instrument].Any(layer => layer.IsHeld);

    public SampleData Note(ScoreTrack track, int number) => Note(KeyOf(track, number));

    /// <summary>Brings every instrument to the same loudness.</summary>
    public float Gain(ScoreTrack track) =>
        (m_Gains.TryGetValue(track.Instrument, out var known) ? known : m_Gains.GetOrAdd(track.Instrument, name => new(() => FindGain(name)))).Value;

    /// <summary>Makes all notes of a piece, once. The piece can be played when this has ended.</summary>
    public Task Prepare(Score score) => m_Prepared.GetOrAdd(score, asked => Task.Run(() => MakeNotes(asked)));

    void MakeNotes(Score score)
    {
        var needed = score.Sections.Values.SelectMany(section => section.Notes).Select(note => KeyOf(score.Tracks[note.Track], note.Number)).Distinct();
        Parallel.ForEach(needed.OrderByDescending(key => m_Held[key]), SoundBank.Studio, key => Note(key));
        foreach (var track in score.Tracks) Gain(track);
    }

    SampleData Note(Key key) =>
        (m_Notes.TryGetValue(key, out var known) ? known : m_Notes.GetOrAdd(key, k => new(() => new(Render(k), isLoop: false)))).Value;

    float[] Render(Key key) => RecipeRenderer.RenderNote(m_Parts[key.Instrument], key.Number, m_Held[key], key.Number + 1);

    float FindGain(string instrument)
    {
        var numbers = m_Held.Keys.Where(key => key.Instrument == instrument).Select(key => key.Number).Order().ToArray();
        var middle = Note(new Key(instrument, numbers[numbers.Length / 2]));
        var samples = new float[middle.Length];
        var position = 0L;
        middle.Read(ref position, 1L << 32, samples);
        return Decibels.ToGain(-20 - Loudness.Loudest(samples, .2));
    }
}
