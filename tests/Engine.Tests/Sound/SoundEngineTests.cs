using System.Numerics;
using PawBrawl.Engine.Sound;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Tests.Sound;

public sealed class SoundEngineTests : IDisposable
{
    readonly SoundTestBank m_Bank = SoundTestBank.Plain();

    SoundEngine Engine => m_Bank.Engine;

    public void Dispose() => m_Bank.Dispose();

    public static TheoryData<string, Action<SoundEngine, SoundInstance>> Changes => new()
    {
        { "stopped", (_, tone) => tone.Stop() },
        { "faded out", (_, tone) => tone.Stop(fade: true) },
        { "turned down", (_, tone) => tone.Volume = 0 },
        { "bus muted", (engine, _) => engine.GetBus(ESoundBus.Effects).IsMuted = true },
        { "master volume", (engine, _) => engine.GetBus(ESoundBus.Master).Volume = 0 },
    };

    [Theory]
    [MemberData(nameof(Changes))]
    public void Silence_comes_without_a_click(string change, Action<SoundEngine, SoundInstance> apply)
    {
        var tone = m_Bank.Play("Tone");
        m_Bank.Seconds(1);
        apply(Engine, tone);
        m_Bank.Seconds(1);

        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono(.5, 1)) > -30, "was not heard");
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono(1.5)) < -90, $"{change}: still heard");
        Assert.InRange(Edge(m_Bank.Heard.Mono(.9)) / Edge(m_Bank.Heard.Mono(.5, .9)), 0, 3);
    }

    [Fact]
    public void Many_equal_sounds_at_once_are_heard_as_one()
    {
        m_Bank.Play("Beep");
        m_Bank.Seconds(1);
        for (var i = 0; i < 10; i++) m_Bank.Play("Beep");
        m_Bank.Seconds(1);

        Assert.Equal(Loudness.Loudest(m_Bank.Heard.Mono(0, 1)), Loudness.Loudest(m_Bank.Heard.Mono(1)), .5);
    }

    /// <summary>The sharpest bend of the wave.</summary>
    static float Edge(float[] samples)
    {
        var most = 0f;
        for (var i = 2; i < samples.Length; i++) most = Math.Max(most, Math.Abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
        return most;
    }

    [Fact]
    public void Fades_follow_the_sample_clock_and_leave_the_volume_alone()
    {
        m_Bank.Play("Tone");
        m_Bank.Seconds(.5);
        var bus = Engine.GetBus(ESoundBus.Effects);
        bus.Volume = .8f;
        bus.AddFadePoint(bus.Clock, 1);
        bus.AddFadePoint(bus.Clock + SoundFormat.SampleRate, 0);
        m_Bank.Seconds(1.5);

        double Level(double at) => Loudness.Loudest(m_Bank.Heard.Mono(at, at + .05), .05);
        Assert.Equal(Level(.4) + 20 * Math.Log10(.8 * .5), Level(.975), .8);
        Assert.True(Level(1.6) < -90);
        Assert.Equal(.8f, bus.Volume);

        bus.RemoveFadePoints(0, long.MaxValue);
        m_Bank.Seconds(.5);
        Assert.Equal(Level(.4) + 20 * Math.Log10(.8), Level(2.3), .5);
    }

    [Fact]
    public void Sounds_end_and_tell_on_time_whether_heard_or_not()
    {
        using var deaf = new SoundEngine();
        deaf.LoadBank("Recipes", "family tone\nBeep tone | sine f=441 d=.2\nTone tone loop=1 | sine f=441 s=1", record: true);
        Assert.Equal(0, deaf.RecordedBytes);

        foreach (var engine in new[] { Engine, deaf })
        {
            var (beep, tone) = (engine.Create("Beep")!, engine.Create("Tone")!);
            double time = 0, beepEnded = 0, toneEnded = 0;
            beep.Stopped += () => beepEnded = time;
            tone.Stopped += () => toneEnded = time;
            beep.Start();
            tone.Start();
            for (; time < 2; time += 1 / 60.0)
            {
                if (time >= 1) tone.Stop(fade: true);
                engine.Update(1 / 60.0);
                if (engine == Engine) m_Bank.Heard.Pull(800);
            }
            Assert.InRange(beepEnded, .15, .25);
            Assert.InRange(toneEnded, 1.35, 1.5);
        }
    }

    [Fact]
    public void A_sound_can_be_played_again_until_it_is_released()
    {
        var ended = 0;
        var beep = Engine.Create("Beep")!;
        beep.Stopped += () => ended++;
        for (var i = 0; i < 3; i++)
        {
            if (i == 2) beep.Release();
            beep.Start();
            m_Bank.Seconds(.1);
            beep.Start();       // anew, while it sounds
            m_Bank.Seconds(.3);
        }
        Assert.Equal(2, ended);
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono(.42, .6)) > -30);
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono(.85)) < -90);
    }

    [Fact]
    public void A_sound_that_was_stopped_before_it_was_heard_can_be_started_at_once()
    {
        var ended = 0;
        var engine = Engine.Create("Engine")!;
        engine.Stopped += () => ended++;
        engine.Start();
        engine.Stop();
        engine.Start();
        m_Bank.Seconds(.3);
        Assert.Equal((true, 0), (engine.IsPlaying, ended));
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono()) > -50);
    }

    public static TheoryData<string, Action<SoundEngine, SoundInstance>> Nonsense => new()
    {
        { "volume", (_, sound) => sound.Volume = float.NaN },
        { "pitch", (_, sound) => sound.Pitch = float.PositiveInfinity },
        { "place", (_, sound) => sound.Position = new(float.NaN, 0, 0) },
        { "parameter", (_, sound) => sound.SetParameter("Speed", float.NaN) },
        { "bus", (engine, _) => engine.GetBus(ESoundBus.Master).Volume = float.NaN },
    };

    [Theory]
    [MemberData(nameof(Nonsense))]
    public void What_is_no_number_silences_nothing_else(string what, Action<SoundEngine, SoundInstance> set)
    {
        set(Engine, m_Bank.Play("Engine"));
        m_Bank.Seconds(.5);
        Engine.GetBus(ESoundBus.Effects).StopAll(fade: false);
        m_Bank.Seconds(.2);
        m_Bank.Play("Beep");
        m_Bank.Seconds(.3);
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono(.7)) is > -30 and < 0, what);
    }

    [Fact]
    public void A_bus_that_is_stopped_also_ends_what_could_not_be_heard_yet()
    {
        var ended = 0;
        m_Bank.Play("Engine").Stopped += () => ended++;
        Engine.GetBus(ESoundBus.Effects).StopAll(fade: false);
        m_Bank.Seconds(.5);
        Assert.Equal(1, ended);
        Assert.True(Loudness.Loudest(m_Bank.Heard.Mono()) < -90);
    }

    [Fact]
    public void A_device_that_stops_pulling_does_not_hold_the_game_up()
    {
        var ended = false;
        m_Bank.Play("Beep").Stopped += () => ended = true;
        for (var i = 0; i < 90; i++) Engine.Update(1 / 60.0);
        Assert.True(ended);
    }

    [Theory]
    [InlineData(null, 300)]
    [InlineData("Grass", 300)]
    [InlineData("Stone", 1200)]
    [InlineData("Mud", 300)]       // an unknown label plays as without
    public void A_label_set_after_the_start_picks_the_recording(string? label, double hertz)
    {
        var step = m_Bank.Play("Step");
        if (label != null) step.SetParameter("Ground", label);
        m_Bank.Seconds(.1);
        Assert.Equal(hertz, Pitch(m_Bank.Heard.Mono(.01, .06)), hertz * .05);
    }

    [Fact]
    public void A_number_moves_pitch_and_level_while_it_sounds()
    {
        var engine = m_Bank.Play("Engine");
        engine.SetParameter("Speed", 0f);
        m_Bank.Seconds(.5);
        engine.SetParameter("Speed", 10f);
        m_Bank.Seconds(.5);
        Assert.Equal(441, Pitch(m_Bank.Heard.Mono(.2, .4)), 10.0);
        Assert.Equal(882, Pitch(m_Bank.Heard.Mono(.7, .9)), 20.0);
        Assert.Equal(20, Loudness.Loudest(m_Bank.Heard.Mono(.7, .9)) - Loudness.Loudest(m_Bank.Heard.Mono(.2, .4)), 1.0);
    }

    [Fact]
    public void Music_changes_its_form_at_the_next_bar()
    {
        var song = m_Bank.Play("Song");
        m_Bank.Seconds(.5);
        song.SetParameter("State", "wild");
        m_Bank.Seconds(5);
        Assert.Equal(147, Pitch(m_Bank.Heard.Mono(.5, 1.5)), 4.0);       // D3 until the bar of two seconds is over
        Assert.Equal(587, Pitch(m_Bank.Heard.Mono(4.5, 5.5)), 10.0);
    }

    [Fact]
    public void A_place_turns_sound_to_its_side_and_makes_it_softer_far_away()
    {
        (double Left, double Right) Hear(Vector3 place)
        {
            var from = m_Bank.Heard.Samples.Count;
            var beep = Engine.Create("Beep")!;
            beep.Position = place;
            beep.Start();
            m_Bank.Seconds(.3);
            double left = 0, right = 0;
            for (var i = from; i < m_Bank.Heard.Samples.Count; i += 2)
            {
                left = Math.Max(left, Math.Abs(m_Bank.Heard.Samples[i]));
                right = Math.Max(right, Math.Abs(m_Bank.Heard.Samples[i + 1]));
            }
            return (left, right);
        }

        var (nearLeft, nearRight) = Hear(new(0, 0, 10));
        var (sideLeft, sideRight) = Hear(new(-8, 0, 10));
        var (farLeft, _) = Hear(new(0, 0, 60));
        Assert.Equal(nearLeft, nearRight, .001);
        Assert.True(sideRight > 2 * sideLeft);
        Assert.Equal(4, nearLeft / farLeft, .3);
    }

    [Fact]
    public void A_bus_slowed_to_a_standstill_goes_on_later()
    {
        var ended = false;
        m_Bank.Play("Beep").Stopped += () => ended = true;
        Engine.GetBus(ESoundBus.Effects).Pitch = 0;
        m_Bank.Seconds(1);
        Assert.False(ended);
        Engine.GetBus(ESoundBus.Effects).Pitch = 1;
        m_Bank.Seconds(1);
        Assert.True(ended);
    }

    [Fact]
    public void A_bank_that_comes_and_goes_takes_nothing_from_the_others()
    {
        var recorded = Engine.RecordedBytes;
        Engine.LoadBank("More", "family tone\nBeep tone | sine f=600 d=.1", record: false);
        Assert.Equal(recorded, Engine.RecordedBytes);
        Engine.UnloadBank("More");
        Assert.NotNull(Engine.Create("Beep"));
    }

    [Fact]
    public void A_device_is_rehearsed_for_with_sounds_that_can_be_heard() => Assert.True(SoundRehearsal.Run());

    [Fact]
    public void Faulty_texts_name_file_and_line()
    {
        string Fault(string text) => Assert.Throws<FormatException>(() => { _ = Engine.LoadBank("New", text, record: false); }).Message;
        Assert.Equal("New:2: unknown key zz", Fault("family tone\nBeep tone | sine zz=1"));
        Assert.Equal("New: no source or part siren", Fault("family tone\nBeep tone | siren"));
        Assert.Equal("New:4: no track flute", Fault("piece song\ntrack low note\nsection A 1\nflute 1 2"));
        Assert.False(Engine.HasBank("New"));
    }

    /// <summary>Hz, from the times at which the wave rises through zero.</summary>
    static double Pitch(float[] samples)
    {
        int first = -1, last = 0, rounds = -1;
        for (var i = 1; i < samples.Length; i++)
        {
            if (samples[i - 1] >= 0 || samples[i] < 0) continue;
            if (first < 0) first = i;
            last = i;
            rounds++;
        }
        return rounds * (double)SoundFormat.SampleRate / (last - first);
    }

    [Fact]
    public void What_designers_give_an_event_is_heard_at_its_next_start()
    {
        double Level(string name)
        {
            var began = m_Bank.Heard.Seconds;
            var playing = m_Bank.Play(name);
            m_Bank.Seconds(.5);
            playing.Stop();
            m_Bank.Seconds(.2);
            return Loudness.Loudest(m_Bank.Heard.Mono(began + .1, began + .4));
        }

        var written = Level("Tone");
        Engine.VolumeOf = name => name == "Tone" ? .5f : 1;
        Assert.Equal(written - 6, Level("Tone"), .3);
    }

    [Theory]
    [InlineData("Beep", ERepeat.AsWritten, false)]
    [InlineData("Beep", ERepeat.Always, true)]
    [InlineData("Tone", ERepeat.AsWritten, true)]
    [InlineData("Tone", ERepeat.Never, false)]
    [InlineData("Song", ERepeat.Never, false)]
    public void A_sound_ends_or_goes_on_as_it_is_told(string name, ERepeat repeat, bool goesOn)
    {
        using var silent = new SoundEngine();
        foreach (var engine in (ReadOnlySpan<SoundEngine>)[Engine, silent])
        {
            if (engine == silent) SoundTestBank.Fill(silent);
            void Pass(double seconds)
            {
                if (engine == Engine) m_Bank.Seconds(seconds); else engine.Update(seconds);
            }

            var playing = engine.Create(name)!;
            playing.Repeat = repeat;
            playing.Start();
            Pass(.1);
            playing.IsPaused = true;
            var held = playing.Time;
            Pass(3);
            Assert.Equal((true, held), (playing.IsPlaying, playing.Time));
            playing.IsPaused = false;
            Pass(3);
            Assert.Equal(goesOn, playing.IsPlaying);
        }
    }
}
