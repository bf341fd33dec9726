using PawBrawl.Engine.Sound.Music;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>
/// All sound of the program. Banks are texts; what they describe is made in the background and mixed live.
/// Without a device nothing is made and time passes all the same, so every fade and every sound still ends.
/// Everything but the pulling of samples happens on the main thread.
/// </summary>
public sealed class SoundEngine : LoopSystem, IDisposable
{
    /// <summary>A device that has not pulled for so many seconds counts as gone.</summary>
    const double c_Stalled = .5;

    readonly SoundMixer m_Mixer = new();
    readonly Dictionary<string, SoundBank> m_Banks = [];
    readonly Dictionary<string, SoundEvent> m_Events = [];
    readonly Dictionary<string, string> m_Labels = [];
    readonly List<SoundInstance> m_Ended = [];
    readonly CancellationTokenSource m_Closing = new();

    ISoundOutput? m_Output;
    NoteBank m_Notes = new(new Dictionary<string, List<SoundLayer>>(), []);
    Exception? m_Fault;
    bool m_HasToldFault;
    long m_Pulled;
    double m_SincePull, m_Rest;

    internal SoundRandom Random = new(9);

    /// <summary>The running game's, made in silence when first asked for.</summary>
    public static SoundEngine Current => World.Loop.TryGet<SoundEngine>() ?? World.Loop.Add(new SoundEngine());

    public SoundListener Listener { get; } = new();

    /// <summary>What designers give an event beside how it is written, 1 for no change. Asked at each start.</summary>
    public Func<string, float>? VolumeOf { get; set; }

    /// <summary>Samples played since the start.</summary>
    public long Clock => m_Mixer.Clock;

    /// <summary>Whether no device has been opened. Nothing is recorded then.</summary>
    public bool IsSilent => m_Output == null;

    /// <summary>Names of all events that can be played.</summary>
    public IReadOnlyCollection<string> Events => m_Events.Keys;

    /// <summary>dB by which the limiter had to step in at most.</summary>
    public double Squeezed => m_Mixer.Squeezed;

    /// <summary>Ends when all that was loaded is recorded.</summary>
    public Task Recorded { get; private set; } = Task.CompletedTask;

    /// <summary>Memory of what has been recorded so far.</summary>
    public long RecordedBytes => m_Events.Values.SelectMany(sound => sound.Clips).Sum(clip => clip.Bytes) + m_Notes.Bytes;

    internal Lock Gate => m_Mixer.Gate;

    public SoundBus GetBus(ESoundBus name) => m_Mixer[name];

    /// <summary>Plays through a device from now on. Open it before the banks, so that they are recorded.</summary>
    /// <returns>False when it does not work; the engine stays silent.</returns>
    public bool Open(ISoundOutput output)
    {
        if (!output.Start(Pull))
        {
            output.Dispose();
            return false;
        }
        m_Output = output;
        return true;
    }

    /// <param name="record">Makes all of its sounds now, in the background; without it each is made when first played.</param>
    /// <returns>Ends when they are made.</returns>
    /// <exception cref="FormatException">The text is wrong; names line and fault.</exception>
    public Task LoadBank(string name, string text, bool record)
    {
        if (m_Banks.ContainsKey(name)) return Task.CompletedTask;
        var bank = new SoundBank(name, text);
        foreach (var (key, sound) in bank.Events) m_Events.TryAdd(key, sound);
        m_Banks.Add(name, bank);
        if (bank.HasMusic) ConnectScores();
        if (!record || IsSilent) return Task.CompletedTask;
        var made = Record(bank);
        Recorded = Task.WhenAll(Recorded, made);
        return made;
    }

    public bool HasBank(string name) => m_Banks.ContainsKey(name);

    public void UnloadBank(string name)
    {
        if (!m_Banks.Remove(name, out var bank)) return;
        m_Events.Clear();       // what it had may be in another bank too
        foreach (var (key, sound) in m_Banks.Values.SelectMany(left => left.Events)) m_Events.TryAdd(key, sound);
        if (bank.HasMusic) ConnectScores();
    }

    /// <summary>A new playing of an event, not yet started; none when no bank has it.</summary>
    public SoundInstance? Create(string name) => m_Events.TryGetValue(name, out var sound) ? new(this, sound) : null;

    /// <summary>Seconds of an event from its beginning to its end or seam; none when no bank has it.</summary>
    public float? LengthOf(string name) => m_Events.TryGetValue(name, out var sound) ? RunOf(sound.Choose(GetLabel)) / (float)SoundFormat.SampleRate : null;

    /// <summary>Whether it goes on until somebody ends it.</summary>
    public bool Lasts(string name) => m_Events.TryGetValue(name, out var sound) && sound.Lasts;

    /// <summary>Sets a label for all sounds that do not set it themselves, such as what the ground is made of.</summary>
    public void SetLabel(string parameter, string label) => m_Labels[parameter] = label;

    /// <summary>Once a frame, on the main thread.</summary>
    /// <param name="seconds">Real time since the last call.</param>
    public void Update(double seconds)
    {
        PassTime(seconds);
        var waiting = m_Mixer.Waiting;
        for (var i = 0; i < waiting.Count; i++)
        {
            var instance = waiting[i];
            if (!instance.TryBegin())
            {
                if (instance.HasPatience(seconds)) continue;
                m_Ended.Add(instance);
            }
            waiting.RemoveAt(i--);
        }

        lock (Gate)
            foreach (var instance in m_Mixer.Playing) instance.Place(Listener);

        m_Mixer.TakeEnded(m_Ended);
        while (m_Ended is [var ended, ..])
        {
            m_Ended.RemoveAt(0);
            ended.Ended();
        }
        TellFault();
    }

    public void Dispose()
    {
        m_Closing.Cancel();
        m_Output?.Dispose();
        m_Output = null;
    }

    protected internal override void Follow() => Update(World.Clock.RealDelta);

    protected internal override void Stop() => Dispose();

    /// <summary>Music that cannot be played, across all banks.</summary>
    internal IEnumerable<string> FindFaults()
    {
        foreach (var sound in m_Events.Values)
            foreach (var clip in sound.Clips)
            {
                if (clip.Recipe.Music is not { } music) continue;
                if (FindScore(music) is not { } score) yield return $"{sound.Name}: there is no score {music}";
                else foreach (var track in score.Tracks.Where(track => !m_Notes.HasInstrument(track))) yield return $"{music}: there is no instrument {track.Instrument}";
            }
    }

    /// <summary>Samples from the beginning of a clip to its end or seam.</summary>
    internal int RunOf(SoundClip clip) => clip.Run ?? (int)((FindScore(clip.Recipe.Music!)?.Length ?? 0) * SoundFormat.SampleRate);

    internal string? GetLabel(string parameter) => m_Labels.GetValueOrDefault(parameter);
    internal void BeginLater(SoundInstance instance) => m_Mixer.Waiting.Add(instance);
    internal void Begin(SoundInstance instance) => m_Mixer.Begin(instance);

    internal void Forget(SoundInstance instance)
    {
        m_Ended.Remove(instance);
        m_Mixer.Forget(instance);
    }

    /// <summary>Ends a sound that never came to be heard.</summary>
    internal void End(SoundInstance instance)
    {
        if (m_Mixer.Waiting.Remove(instance)) m_Ended.Add(instance);
    }

    /// <summary>A player for a piece of music; none while its notes are being made.</summary>
    internal ScorePlayer? TakeScore(SoundRecipe recipe)
    {
        if (FindScore(recipe.Music!) is not { } score) return null;
        if (!m_Notes.Prepare(score).IsCompletedSuccessfully) return null;

        var player = new ScorePlayer(score, m_Notes);
        if (recipe.MusicLabel != null) player.Set(score.Mixes[0].Parameter, recipe.MusicLabel);
        return player;
    }

    Task Record(SoundBank bank)
    {
        var (notes, stop) = (m_Notes, m_Closing.Token);
        return Task.Run(() =>
        {
            bank.MakeClips(stop);
            foreach (var score in bank.Scores?.Scores.Values ?? [])
                if (!stop.IsCancellationRequested) notes.Prepare(score).Wait();
        });
    }

    Score? FindScore(string name)
    {
        foreach (var bank in m_Banks.Values)
            if (bank.Scores != null && bank.Scores.Scores.TryGetValue(name, out var score)) return score;
        return null;
    }

    /// <summary>Instruments and scores may stand in different banks. Notes recorded so far are made anew.</summary>
    void ConnectScores()
    {
        var scores = m_Banks.Values.Where(bank => bank.Scores != null).SelectMany(bank => bank.Scores!.Scores.Values).ToArray();
        var parts = m_Banks.Values.Where(bank => bank.Recipes != null).SelectMany(bank => bank.Recipes!.Parts);
        m_Notes = new(parts.ToDictionary(), scores);
    }

    void Pull(Span<float> samples)
    {
        try { m_Mixer.Read(samples); }
        catch (Exception e)
        {
            Volatile.Write(ref m_Fault, e);
            throw;
        }
        Interlocked.Increment(ref m_Pulled);
    }

    /// <summary>Once: the log belongs to the main thread, and what fails in one block may fail in all.</summary>
    void TellFault()
    {
        if (m_HasToldFault || Volatile.Read(ref m_Fault) is not { } fault) return;
        m_HasToldFault = true;
        Log.Error(fault, this);
    }

    void PassTime(double seconds)
    {
        m_SincePull = Interlocked.Exchange(ref m_Pulled, 0) > 0 ? 0 : m_SincePull + seconds;
        if (!IsSilent && m_SincePull < c_Stalled) return;

        m_Rest += seconds * SoundFormat.SampleRate;
        var samples = (int)m_Rest;
        m_Rest -= samples;
        m_Mixer.Skip(samples);
    }
}
