using System.Reflection;
using PawBrawl.EndToEnd;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Scripting;
using PawBrawl.Engine.Sound;
using PawBrawl.Harness;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks.Listening;

/// <summary>
/// The whole game as its player hears it, recorded on the game's own clock and without a window: what sounded when, how loud the whole was, and how loud the
/// music and the effects were in it.
/// </summary>
public sealed class HeardGame : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("heard").FullName;
    readonly LocalServer m_Services;
    readonly ServedGame m_Served;
    readonly Ears m_Ears;

    public HeardGame()
    {
        m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services"), Developers = "*" });
        m_Services.Ready.Wait();
        m_Served = new(m_Services.Address, m_Folder, ears: Recorder);
        m_Ears = m_Served.Game.Loop.Add(new Ears(this));
    }

    public SoundRecorder Recorder { get; } = new();
    public LoudnessMeter Music { get; } = new();
    public LoudnessMeter Effects { get; } = new();

    /// <summary>What the fight never drowns: the announcer, what befalls the player himself, and buttons.</summary>
    public LoudnessMeter Clear { get; } = new();

    /// <summary>Everything that has begun to sound, in order.</summary>
    public List<HeardSound> Sounds { get; } = [];

    public TestGame Game => m_Served.Game;

    public double Now => Recorder.Seconds;

    /// <summary>dB that the limiter took at most since the start.</summary>
    public double Squeezed => SoundEngine.Current.Squeezed;

    /// <summary>Lets a script play, to its last line.</summary>
    /// <returns>Seconds of the recording at which it began and ended.</returns>
    public (double From, double To) Play(params string[] lines)
    {
        double from = Now;
        string file = Path.Combine(m_Folder, "scene.script");
        File.WriteAllLines(file, lines);
        var script = Game.Loop.Add(new ScriptRunner(file, [.. m_Served.Parts, Assembly.GetExecutingAssembly()]));
        Game.Until(() =>
        {
            m_Served.Pace();
            return script.HasEnded;
        }, 900);
        if (script.HasFailed) throw new InvalidOperationException(string.Join('\n', Game.Lines.TakeLast(20).Select(static line => line.Text)));
        return (from, Now);
    }

    public void Dispose()
    {
        Game.TakeErrors();
        m_Served.Dispose();
        m_Services.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    /// <summary>Listens once the frame is done.</summary>
    sealed class Ears : LoopSystem
    {
        readonly HeardGame m_Game;
        readonly HashSet<SoundInstance> m_Known = [];
        double m_Due;

        public Ears(HeardGame game)
        {
            m_Game = game;
            SoundEngine.Current.GetBus(ESoundBus.Music).Tap = game.Music.Add;
            SoundEngine.Current.GetBus(ESoundBus.Effects).Tap = game.Effects.Add;
            SoundEngine.Current.GetBus(ESoundBus.Interface).Tap = game.Clear.Add;
        }

        protected override void EndFrame()
        {
            // Nobody draws: whoever waits for a picture gets an empty one.
            World.Loop.TryGet<Visuals>()?.Answer(static from => new Texture(from.Width, from.Height));
            Note();
            m_Due += World.Clock.RealDelta * SoundFormat.SampleRate;
            int samples = (int)m_Due;
            m_Due -= samples;
            if (samples > 0) m_Game.Recorder.Pull(samples);
        }

        void Note()
        {
            var engine = SoundEngine.Current;
            var playing = engine.GetBus(ESoundBus.Master).GetPlaying();
            foreach (var sound in playing)
                if (m_Known.Add(sound)) m_Game.Sounds.Add(new(m_Game.Now, sound.Event, sound.Volume, sound.Position is { } place ? engine.Listener.Hear(place).Distance : 0));
            m_Known.IntersectWith(playing);
        }
    }
}

/// <param name="At">Seconds of the recording.</param>
/// <param name="Far">0 near to 1 far away.</param>
public readonly record struct HeardSound(double At, string Event, float Volume, float Far);
