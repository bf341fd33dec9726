/*
 * Plays a score in blocks, with layers, tempo, form and muffling chosen by named parameters. Set
 * stores a parameter and has Mix work out the targets at once. Play starts the notes and echoes
 * that fall into the block, glides the gains towards their targets, adds up the voices, muffles
 * the result and moves the time on. Time is counted in beats twice: m_Beat begins again with each
 * section, m_Total runs through. Set and Play share their fields without a lock, so their calls
 * must not overlap.
 */
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound.Music;

/// <summary>Plays a score live and follows its parameters: layers glide, a new form waits for the next bar.</summary>
sealed class ScorePlayer
{
    const int c_Voices = 96, c_Echoes = 3;

    /// <summary>Seconds in which a layer or the muffling has mostly arrived.</summary>
    const double c_LayerGlide = .66, c_MuffleGlide = .48;

    /// <summary>
    /// The sounding voices fill the first m_Sounding slots of m_Voices without gaps; what lies
    /// behind them is stale.
    /// </summary>
    struct Voice
    {
        public SampleData Samples;
        /// <summary>
        /// Whole samples in the upper 32 bits, fractions in the lower, as SampleData.Read counts
        /// them.
        /// </summary>
        public long Position, Speed;

        /// <summary>Samples until it starts, and from there until it is let go.</summary>
        public int Wait, Held;

        /// <summary>
        /// Release is in samples, Layer an index into m_Layers.
        /// </summary>
        public int Release, Layer;
        public float Fade;
        public Placing Placing;
    }

    /// <summary>
    /// Beat refers to m_Total, so an echo still comes when its note's section has already ended.
    /// </summary>
    readonly record struct Echo(double Beat, ScoreNote Note, float Gain, double Pan);

    readonly Score m_Score;
    readonly NoteBank m_Bank;
    readonly string[] m_Layers;
    /// <summary>
    /// Worked out once in the constructor, so a track given another layer later would still follow
    /// its old one.
    /// </summary>
    readonly int[] m_LayerOfTrack;
    readonly bool[] m_IsHeld;
    readonly float[] m_Gains, m_GainsBefore, m_Wanted;
    readonly Dictionary<string, string> m_Labels = [];
    readonly Dictionary<string, double> m_Numbers = [];
    readonly Voice[] m_Voices = new Voice[c_Voices];
    readonly List<Echo> m_Echoes = [];
    /// <summary>
    /// Scratch space that each voice overwrites in turn.
    /// </summary>
    readonly float[] m_Notes = new float[StereoBlock.Length];

    /// <summary>
    /// Voices in use, index of the section within the form, and index of the section's next note to
    /// start.
    /// </summary>
    int m_Sounding, m_Place, m_Next;
    ScoreForm m_Form, m_WantedForm;
    ScoreSection m_Section;
    double m_Beat, m_Total, m_Tempo = 1, m_Muffle, m_WantedMuffle;
    float m_SoftLeft, m_SoftRight;
    SoundRandom m_Random = new(5);

    /// <param name="bank">Holds all notes of the score.</param>
    public ScorePlayer(Score score, NoteBank bank)
    {
        m_Score = score;
        m_Bank = bank;
        m_Layers = [.. score.Tracks.Select(track => track.Layer).Distinct()];
        m_LayerOfTrack = [.. score.Tracks.Select(track => Array.IndexOf(m_Layers, track.Layer))];
        m_IsHeld = [.. score.Tracks.Select(bank.IsHeld)];
        m_Gains = new float[m_Layers.Length];
        m_GainsBefore = new float[m_Layers.Length];
        m_Wanted = new float[m_Layers.Length];
        m_Form = m_WantedForm = score.Forms[0];
        m_Section = m_Form.Sections[0];
        Mix();
        // Gains begin at their targets, so the first bar does not fade in.
        m_Wanted.CopyTo(m_Gains, 0);
    }

    bool HasBegun => m_Total > 0;

    public void Set(string parameter, string label)
    {
        if (m_Labels.GetValueOrDefault(parameter) == label) return;
        m_Labels[parameter] = label;
        ParametersChanged();
    }

    public void Set(string parameter, double value)
    {
        if (m_Numbers.TryGetValue(parameter, out var old) && old == value) return;
        m_Numbers[parameter] = value;
        ParametersChanged();
    }

    /// <summary>
    /// Before the first block there is nothing to glide from or to wait for, so form, gains and
    /// muffling jump to their targets. Later only the targets change, and Glide and MoveOn follow
    /// them; the tempo acts from the next block.
    /// </summary>
    void ParametersChanged()
    {
        Mix();
        if (HasBegun) return;

        m_Form = m_WantedForm;
        m_Section = m_Form.Sections[0];
        m_Wanted.CopyTo(m_Gains, 0);
        m_Muffle = m_WantedMuffle;
    }

    /// <summary>
    /// Starts from neutral values each time, so nothing of an earlier label lingers. Mixes act in
    /// the order of the score: a later one works on the gains that earlier ones left, and its form
    /// wins. Tempos multiply, and the strongest muffling counts.
    /// </summary>
    void Mix()
    {
        Array.Fill(m_Wanted, 1);
        m_Tempo = 1;
        m_WantedMuffle = 0;
        m_WantedForm = m_Score.Forms[0];
        foreach (var mix in m_Score.Mixes)
        {
            var share = ShareOf(mix);
            foreach (var (layer, gain) in mix.Layers)
            {
                // The layer must belong to some track, or the index is -1 and this throws.
                ref var wanted = ref m_Wanted[Array.IndexOf(m_Layers, layer)];
                // Goes the mix's share of the way: from 1 towards a gain of 0, a share of .25
                // leaves .75, and a share of 1 replaces the value.
                wanted += (Decibels.ToGain(gain) - wanted) * share;
            }
            m_WantedMuffle = Math.Max(m_WantedMuffle, mix.Muffle * share);
            if (mix.IsRamp || share == 0) continue;
            m_WantedForm = mix.Form ?? m_WantedForm;
            m_Tempo *= mix.Tempo;
        }
    }

    /// <summary>How far a mix acts, 0 to 1.</summary>
    float ShareOf(ScoreMix mix)
    {
        // A ramp may also fall: From 40 and To 20 give .5 at 30 and 1 at 20 or below. A number not
        // yet set has no effect.
        if (mix.IsRamp)
            return m_Numbers.TryGetValue(mix.Parameter, out var value) ? (float)Math.Clamp((value - mix.From) / (mix.To - mix.From), 0, 1) : 0;

        var same = m_Score.Mixes.Where(other => !other.IsRamp && other.Parameter == mix.Parameter);
        var label = m_Labels.GetValueOrDefault(mix.Parameter);
        return mix == (same.FirstOrDefault(other => other.Label == label) ?? same.First()) ? 1 : 0;      // an unknown label plays as the first
    }

    /// <summary>Adds the next block of music.</summary>
    /// <param name="pitch">Speed of the whole, 1 as written.</param>
    public void Play(StereoBlock into, double pitch)
    {
        // At 120 beats a minute a beat lasts half a second. Pitch shortens the beat here and
        // speeds up the samples in Start, so music at a higher pitch is also faster.
        var samplesPerBeat = 60 / (m_Score.Tempo * m_Tempo * pitch) * SoundFormat.SampleRate;
        var beats = StereoBlock.Length / samplesPerBeat;
        // The order counts: new voices must exist before they are played, PlayVoices needs the
        // gains from both sides of the glide, and MoveOn comes last because the steps before it
        // take m_Beat and m_Total as the start of the block.
        StartNotes(beats, samplesPerBeat, pitch);
        Glide();
        PlayVoices(into);
        Muffle(into);
        MoveOn(beats);
    }

    void Glide()
    {
        var step = Arrival(c_LayerGlide);
        m_Gains.CopyTo(m_GainsBefore, 0);
        for (var i = 0; i < m_Gains.Length; i++) m_Gains[i] += (m_Wanted[i] - m_Gains[i]) * step;
        m_Muffle += (m_WantedMuffle - m_Muffle) * Arrival(c_MuffleGlide);
    }

    /// <summary>
    /// Share of the remaining way to go in one block. After the given seconds 63 % is done, after
    /// three times as long 95 %, whatever the block length.
    /// </summary>
    static float Arrival(double seconds) => 1 - MathF.Exp(-StereoBlock.Length / (float)(seconds * SoundFormat.SampleRate));

    void MoveOn(double beats)
    {
        var bar = (int)(m_Beat / m_Score.Meter);
        m_Beat += beats;
        m_Total += beats;
        var length = m_Section.Bars * m_Score.Meter;
        if (m_Beat >= length)
        {
            // Keeps what ran over the end, so the beat does not drift: 15.99 + .02 in a section of
            // 16 beats goes on at .01.
            m_Beat -= length;
            NextSection();
        }
        else if (m_WantedForm != m_Form && (int)(m_Beat / m_Score.Meter) != bar)
        {
            // A new form comes in at the bar line just crossed, again with the overrun kept: 8.01
            // becomes .01 in a meter of 4.
            m_Beat %= m_Score.Meter;
            NextSection();
        }
    }

    void NextSection()
    {
        m_Place++;
        // With three sections and Again = 1 the order is 0, 1, 2, 1, 2. A wanted form overrides
        // this and begins at its own first section.
        if (m_Place >= m_Form.Sections.Length) m_Place = m_Form.Again;
        if (m_WantedForm != m_Form) (m_Form, m_Place) = (m_WantedForm, 0);
        m_Section = m_Form.Sections[m_Place];
        m_Next = 0;
    }

    void StartNotes(double beats, double samplesPerBeat, double pitch)
    {
        // Stops at the first note that is not due, so the notes must stand in order of their
        // start. Swung keeps that order while Swing stays between -1 and 1.
        while (m_Next < m_Section.Notes.Length && Swung(m_Section.Notes[m_Next].Start) < m_Beat + beats)
        {
            var note = m_Section.Notes[m_Next++];
            var layer = m_LayerOfTrack[note.Track];
            // Notes of a silent layer are passed over for good, echoes included. The target is
            // checked too, so that a layer about to fade in gets its notes from the start.
            if (m_Wanted[layer] < .001f && m_Gains[layer] < .001f) continue;

            var track = m_Score.Tracks[note.Track];
            // A note at the very start of a section may lie just before m_Beat because of the
            // overrun; it then starts with the block.
            var after = Math.Max(0, Swung(note.Start) - m_Beat);
            Start(note, 1, track.Pan, (int)(after * samplesPerBeat), samplesPerBeat, pitch);
            if (track.Echo == 0) continue;
            for (var i = 1; i <= c_Echoes; i++)
            {
                // Echoes swap sides: a pan of .2 gives -.7, .7, -.7. Each is softer by EchoGain
                // again, such as -9, -18, -27 dB.
                var side = i % 2 == 1 ? -track.Pan - .5 : track.Pan + .5;
                m_Echoes.Add(new(m_Total + after + track.Echo * i, note, Decibels.ToGain(track.EchoGain * i), Math.Clamp(side, -1, 1)));
            }
        }
        // Runs backwards so that RemoveAt does not shift echoes still to be checked.
        for (var i = m_Echoes.Count - 1; i >= 0; i--)
        {
            var echo = m_Echoes[i];
            if (echo.Beat >= m_Total + beats) continue;
            Start(echo.Note, echo.Gain, echo.Pan, (int)(Math.Max(0, echo.Beat - m_Total) * samplesPerBeat), samplesPerBeat, pitch);
            m_Echoes.RemoveAt(i);
        }
    }

    /// <summary>The second half of each beat comes a little late.</summary>
    double Swung(double beat)
    {
        // Stretches the first half of a beat and squeezes the second, leaving whole beats in
        // place. With a swing of .2, .25 becomes .3, .5 becomes .6 and .75 becomes .8.
        var whole = Math.Floor(beat);
        var rest = beat - whole;
        return whole + (rest < .5 ? rest * (1 + m_Score.Swing) : .5 * (1 + m_Score.Swing) + (rest - .5) * (1 - m_Score.Swing));
    }

    void Start(ScoreNote note, float gain, double pan, int wait, double samplesPerBeat, double pitch)
    {
        // The decrement gives both the number of voices to move and the free slot at the end.
        if (m_Sounding == c_Voices) Array.Copy(m_Voices, 1, m_Voices, 0, --m_Sounding);      // the oldest makes room

        var track = m_Score.Tracks[note.Track];
        var isDrum = track.Kind == ETrack.Drum;
        // Pitched notes play a recording at the speed that makes up the distance to its own
        // number; drums only vary a little at random.
        var tuning = isDrum ? 1 + m_Random.Spread(.012) : Notes.Ratio(note.Number - NoteBank.Recorded(track, note.Number));
        var strength = note.Strength * Accent(note) * Height(note, track) * (1 + m_Random.Noise() * .06f);
        var level = gain * strength * m_Bank.Gain(track) * Decibels.ToGain(track.Gain + m_Score.Gain) * 1.2f;
        m_Voices[m_Sounding++] = new()
        {
            Samples = m_Bank.Note(track, note.Number),
            Speed = (long)(tuning * pitch * (1L << 32)),
            Wait = wait,
            Held = m_IsHeld[note.Track] ? (int)(note.Length * samplesPerBeat) : int.MaxValue,
            Release = (int)(track.Release * SoundFormat.SampleRate),
            Layer = m_LayerOfTrack[note.Track],
            Fade = 1,
            Placing = Placing.At(pan, level, Decibels.ToGain(track.Send)),
        };
    }

    /// <summary>Notes on the beat are stronger than those between.</summary>
    static float Accent(ScoreNote note)
    {
        // Takes the written start, not the swung one, so a swung half beat still counts as a half.
        var between = note.Start - Math.Floor(note.Start);
        return between < .01 ? 1.06f : between is > .49 and < .51 ? .95f : .86f;
    }

    /// <summary>A melody grows as it climbs.</summary>
    static float Height(ScoreNote note, ScoreTrack track) =>
        track.Kind == ETrack.Melody ? Math.Clamp(1 + .022f * (note.Number - (track.Octave + 1) * 12 - 9), .7f, 1.35f) : 1;

    void PlayVoices(StereoBlock into)
    {
        // An ended voice is replaced by the last one, and i steps back so that this one is still
        // played in the same block.
        for (var i = 0; i < m_Sounding; i++)
        {
            ref var voice = ref m_Voices[i];
            // In its first block a voice fills only the part after its wait, which must not exceed
            // the block.
            var samples = m_Notes.AsSpan(voice.Wait);
            var count = voice.Samples.Read(ref voice.Position, voice.Speed, samples);
            var goesOn = count == samples.Length && LetGo(ref voice, samples);
            into.Add(samples[..count], voice.Wait, voice.Placing.Scaled(m_GainsBefore[voice.Layer]), voice.Placing.Scaled(m_Gains[voice.Layer]));
            voice.Wait = 0;
            if (!goesOn) m_Voices[i--] = m_Voices[--m_Sounding];
        }
    }

    /// <summary>Fades a held note once its time is over; false when it has ended.</summary>
    static bool LetGo(ref Voice voice, Span<float> samples)
    {
        // int.MaxValue marks a note that is never let go; it must not count down, and ends with
        // its samples.
        if (voice.Held >= samples.Length)
        {
            if (voice.Held != int.MaxValue) voice.Held -= samples.Length;
            return true;
        }
        for (var i = voice.Held; i < samples.Length; i++)
        {
            voice.Fade = Math.Max(0, voice.Fade - 1f / voice.Release);
            // Squared, so the level falls quickly at first: halfway through the release it is a
            // quarter.
            samples[i] *= voice.Fade * voice.Fade;
        }
        // Lets the fade go on from the first sample of the next block.
        voice.Held = 0;
        return voice.Fade > 0;
    }

    /// <summary>Near a knock-out the music goes under water.</summary>
    void Muffle(StereoBlock block)
    {
        // Share of the way to each new sample that the output moves: 1 lets all through, .07 at
        // full muffling leaves mostly the lows. It acts on the whole block, including what was in
        // it before Play.
        var open = (float)(1 - .93 * m_Muffle);
        if (open > .999f)
        {
            (m_SoftLeft, m_SoftRight) = (block.Left[^1], block.Right[^1]);
            return;
        }
        for (var i = 0; i < StereoBlock.Length; i++)
        {
            block.Left[i] = m_SoftLeft += open * (block.Left[i] - m_SoftLeft);
            block.Right[i] = m_SoftRight += open * (block.Right[i] - m_SoftRight);
            block.SendLeft[i] *= open;
            block.SendRight[i] *= open;
        }
    }
}
