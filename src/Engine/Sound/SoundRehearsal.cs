namespace PawBrawl.Engine.Sound;

/// <summary>
/// Plays a little to nobody. Code is compiled when it first runs, and a loudspeaker would not wait for that: the first sounds and the first music would have gaps.
/// </summary>
public sealed class SoundRehearsal : ISoundOutput
{
    const int c_Blocks = 60;

    const string c_Recipes = """
        family sound bus=Sfx send=-20 vary=1
        family song bus=Music
        def note
          sine f=1x s=1 r=.05
        Blow sound | note n=A4 d=.1 | noise hp=900 d=.1
        Wide sound wide=1 | note n=A4 d=.1
        Hum sound loop=1 by=Speed:0..10,gain:-20..0,pitch:0..12 | note n=A4
        Song song music=song
        """;

    const string c_Scores = """
        piece song bpm=240
        track low note oct=3 send=-20 echo=1,-12
        section A 1
        low 1 3 5 _
        form calm A
        mix State calm muffle=.5
        """;

    SoundPull? m_Pull;

    SoundRehearsal() { }

    /// <summary>Takes a moment; on any thread.</summary>
    /// <returns>Whether anything could be heard.</returns>
    public static bool Run()
    {
        using var engine = new SoundEngine();
        var nobody = new SoundRehearsal();
        engine.Open(nobody);
        Task.WaitAll(engine.LoadBank("Recipes", c_Recipes, record: true), engine.LoadBank("Scores", c_Scores, record: true));
        foreach (var name in engine.Events)
        {
            var sound = engine.Create(name)!;
            if (name == "Blow") sound.Position = default(System.Numerics.Vector3);
            sound.Start();
            sound.SetParameter("Speed", 5f);
            sound.SetParameter("State", "calm");
        }
        var block = new float[StereoBlock.Length * 2];
        var isHeard = false;
        for (var i = 0; i < c_Blocks; i++)
        {
            engine.Update(StereoBlock.Length / (double)SoundFormat.SampleRate);
            nobody.m_Pull!(block);
            isHeard |= block.AsSpan().ContainsAnyExcept(0f);
        }
        return isHeard;
    }

    bool ISoundOutput.Start(SoundPull pull)
    {
        m_Pull = pull;
        return true;
    }

    void IDisposable.Dispose() { }
}
