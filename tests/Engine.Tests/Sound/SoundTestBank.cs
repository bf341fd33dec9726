using PawBrawl.Engine.Programs;
using PawBrawl.Engine.Sound;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Sound;

/// <summary>An engine that is heard by a recorder, with a few plain sounds or with those of the game.</summary>
sealed class SoundTestBank : IDisposable
{
    const string c_Plain = """
        family tone bus=Sfx loud=-20
        family step bus=Player loud=-20 takes=2
        family song bus=Music
        def note
          sine f=1x s=1 r=.05
        Tone tone loop=1 | sine f=441 s=1
        Beep tone | sine f=441 d=.2
        Step step by=Ground:Grass | sine f=300 d=.1
        Step@Stone step by=Ground:Stone | sine f=1200 d=.1
        Engine tone loop=1 by=Speed:0..10,gain:-20..0,pitch:0..12 | sine f=441 s=1
        Song song music=song
        """;

    const string c_Scores = """
        piece song bpm=120
        track low  note oct=3
        track high note oct=5
        section A 1
        low 1 _ _ _
        section B 1
        high 1 _ _ _
        form calm A
        form wild B
        mix State calm high=off
        mix State wild low=off form=wild
        """;

    SoundTestBank(string recipes, string scores)
    {
        Engine.Open(Heard);
        Fill(Engine, recipes, scores);
    }

    public SoundEngine Engine { get; } = new();
    public SoundRecorder Heard { get; } = new();

    public static SoundTestBank Plain() => new(c_Plain, c_Scores);

    /// <summary>Gives another engine the plain sounds.</summary>
    public static void Fill(SoundEngine engine, string recipes = c_Plain, string scores = c_Scores) =>
        Task.WaitAll(engine.LoadBank("Recipes", recipes, record: true), engine.LoadBank("Scores", scores, record: true));

    public static SoundTestBank Game() => new(Read("Master.txt"), Read("Master.strings.txt"));

    public static string Read(string file) => File.ReadAllText(Path.Combine(ProgramOptions.FindContent(), "Static", "Sounds", file));

    public SoundInstance Play(string name)
    {
        var instance = Engine.Create(name)!;
        instance.Start();
        return instance;
    }

    public void Seconds(double seconds) => Heard.Record(seconds, Engine);

    public void Dispose() => Engine.Dispose();
}
