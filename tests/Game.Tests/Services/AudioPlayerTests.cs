/*
 * Runs the audio player on the game's own static banks in simulated time and checks what its buses
 * then play. The constructor, which xUnit runs anew for each test, loads the static package first
 * and the banks from it second, and only then are there buses to play on. The tests ask for music
 * or sounds, step the clock with Game.Seconds or Game.Frames, and read the event names on a bus
 * through Playing. Fades and endings need those steps, as the game's clock does not run by itself.
 */
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Sound;
using PawBrawl.Menus.Settings;

namespace PawBrawl.Game.Tests.Services;

/// <summary>The player with the game's own banks and no device: everything must still end.</summary>
public sealed class AudioPlayerTests : IDisposable
{
    static readonly Guid s_Menu = EFmodEvent.PawBrawl_Music_Menu, s_Match = EFmodEvent.PawBrawl_Music_Gameplay, s_Rest = EFmodEvent.BackgroundMusic_RestStopMusic1;

    readonly ContentGame m_Content = new();
    readonly FmodAudioPlayer m_Player;

    public AudioPlayerTests()
    {
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Static, done));
        m_Player = FmodAudioPlayer.Instance;
        Assert.Null(m_Player.PlaySound(EFmodEvent.Menu_Cancel));       // no buses yet
        m_Player.BankManager.LoadBundleList(EBundle.Static);
    }

    TestGame Game => m_Content.Game;

    public void Dispose() => m_Content.Dispose();

    /// <summary>
    /// Gives event names instead of ids, so that a failed comparison can be read. The bus must
    /// exist, so call it after the banks are loaded.
    /// </summary>
    string[] Playing(EFmodBusTarget bus) => [.. m_Player.GetBus(bus)!.Bus.GetPlaying().Select(sound => sound.Event)];

    [Fact]
    public void Every_event_of_the_table_is_in_the_banks_and_found_by_its_path()
    {
        // Two names that led to the same id would fail here.
        Assert.Distinct(EFmodEvent.All.Select(name => EFmodEvent.Find(name)));
        // Both sides are sorted, so their order is free, but a name that is missing on either side
        // fails.
        Assert.Equal(EFmodEvent.All.Order(), SoundEngine.Current.Events.Order());
        Assert.Equal(EFmodEvent.Menu_PopUp_Open, FmodAudioPlayer.FindGUID("event:/Menu/PopUp/Open"));
        // A folder within a path is not an event and gives null.
        Assert.Null(FmodAudioPlayer.FindGUID("event:/Menu/PopUp"));
    }

    [Fact]
    public void Music_fades_over_and_only_the_last_request_counts()
    {
        m_Player.PlayMusic(s_Menu, parameterName: "MenuName", paramValue: "Main");
        Assert.Equal("Main", m_Player.GetMusicParameter("MenuName"));
        var menu = m_Player.CurrentMusic!;
        // Asking for the music that already plays keeps the running instance and changes its
        // parameter, so the track does not start again.
        m_Player.PlayMusic(s_Menu, parameterName: "MenuName", paramValue: "Shop");
        Assert.Same(menu, m_Player.CurrentMusic);
        Assert.Equal("Shop", m_Player.GetMusicParameter("MenuName"));

        // Both requests fall into the same frame, while the menu music still has its whole fade
        // before it. The second takes the place of the first, so the match music is never heard.
        m_Player.PlayMusic(s_Match, .5f, "MatchState", "pre-match");
        m_Player.PlayMusic(s_Rest, .5f);
        Game.Seconds(.25);
        // Halfway through the fade the volume is 1 - .25 / .5 = .5. A frame of 1/60 s moves it by
        // about .03, which the tolerance of .06 allows for.
        Assert.Equal(.5f, menu.Volume, .06f);
        Game.Seconds(.3);
        Assert.Equal(["BackgroundMusic_RestStopMusic1"], Playing(EFmodBusTarget.Music));
        // The parameter sent along with the replaced request can still be read, but the one of the
        // faded menu music is gone.
        Assert.Equal("pre-match", m_Player.GetMusicParameter("MatchState"));
        Assert.Null(m_Player.GetMusicParameter("MenuName"));
    }

    [Fact]
    public void What_is_sent_during_a_fade_reaches_the_next_music()
    {
        m_Player.PlayMusic(s_Menu);
        m_Player.PlayMusic(s_Match, .5f, "MatchState", "pre-match");
        // The match music still waits for the fade to end, so the value has to be held for it and
        // must win over the "pre-match" of the request.
        m_Player.SendMusicParameter("MatchState", "main");
        Game.Seconds(.6);
        Assert.Equal("main", m_Player.GetMusicParameter("MatchState"));
    }

    [Fact]
    public void A_switch_that_a_scene_change_drops_does_not_silence_the_music_for_good()
    {
        World.Scenes.Create("Map");
        m_Player.PlayMusic(s_Menu);
        m_Player.PlayMusic(s_Match);
        // Unloading comes before any frame has run, so the switch is cut off at its start.
        // Afterwards neither the old nor the new music plays.
        World.Scenes.Unload("Map");
        Game.Seconds(1);
        Assert.Empty(Playing(EFmodBusTarget.Music));
        // The same music is asked for again. If the player still took it for the current one, it
        // would start nothing and the bus would stay silent.
        m_Player.PlayMusic(s_Match);
        Game.Frames();
        Assert.Equal(["PawBrawl_Music_Gameplay"], Playing(EFmodBusTarget.Music));
    }

    [Fact]
    public void A_locked_bus_refuses_sounds_until_it_is_reset()
    {
        var (start, faded) = (World.Clock.Time, 0.0);
        m_Player.PlayAmbiant(EFmodEvent.MainMenu_MainMenuAmbient1);
        m_Player.BusEffects!.Volume = .7f;
        m_Player.FadeOutBus(EFmodBusTarget.Effects, .25f, onEnd: () => faded = World.Clock.Time);
        // The bus still accepts sounds while it fades; it refuses them once the fade has ended.
        Assert.NotNull(m_Player.PlaySound(EFmodEvent.Menu_Cancel));
        Game.Seconds(.5);
        // The callback comes about .1 s after the fade of .25 s, so near .35 s; the upper bound
        // leaves room for one frame of 1/60 s.
        Assert.InRange(faded - start, .349, .37);
        Assert.Empty(Playing(EFmodBusTarget.Effects));
        Assert.Null(m_Player.PlaySound(EFmodEvent.Menu_Cancel));
        // The lock is on playing: an instance of the event can still be had.
        Assert.NotNull(m_Player.GetEvent(EFmodEvent.Menu_Cancel));

        m_Player.ResetBus(EFmodBusTarget.Effects);
        Assert.NotNull(m_Player.PlaySound(EFmodEvent.Menu_Cancel));
        // The reset brings back the volume set before the fade, not 1 and not the 0 at which the
        // fade ended.
        Assert.Equal(.7f, m_Player.BusEffects.Volume);
        m_Player.MuteBus(EFmodBusTarget.Effects, true);
        Assert.Equal(0, m_Player.BusEffects.Volume);
    }

    [Fact]
    public void A_sound_event_calls_back_once_and_may_be_played_again_from_there()
    {
        var ended = 0;
        // Starts itself again from its own end callback: the first and second endings play once
        // more, the third does not, which leaves ended at 3.
        void Play() => m_Player.PlaySoundEvent(EFmodEvent.Menu_TimerTick, () =>
        {
            if (++ended < 3) Play();
        });
        Play();
        // An event that still waits for its end cannot be given a second callback. The restart
        // from the callback works because the event no longer counts as waiting by then.
        Assert.Throws<ArgumentException>(Play);
        Game.Seconds(2);
        Assert.Equal(3, ended);

        m_Player.PlaySoundEvent(Guid.NewGuid(), () => ended = -1);       // no bank has it: nobody waits for ever
        // No frame has been stepped since, so the callback must have run within the call.
        Assert.Equal(-1, ended);
    }

    [Fact]
    public void A_bank_goes_when_its_package_is_unloaded_by_name()
    {
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.PB_MetaGames, done));
        m_Player.BankManager.LoadBundleList(EBundle.PB_MetaGames);
        Assert.True(SoundEngine.Current.HasBank("PB_MetaGames"));
        m_Player.BankManager.UnloadBundle("PB_MetaGames");
        // Unloading the static bundle by name must leave the Master bank in place, unlike the bank
        // of the package above.
        m_Player.BankManager.UnloadBundle("Static");
        Assert.Equal((false, true), (SoundEngine.Current.HasBank("PB_MetaGames"), SoundEngine.Current.HasBank("Master")));
    }

    [Fact]
    public void Stopping_the_master_bus_forgets_music_and_ambience()
    {
        m_Player.PlayMusic(s_Menu);
        m_Player.PlayAmbiant(EFmodEvent.MainMenu_MainMenuAmbient1);
        m_Player.StopBus(m_Player.BusMaster);
        Game.Seconds(.5);
        Assert.Empty(Playing(EFmodBusTarget.Master));
        // Had the player kept the stopped music as its current one, this request would count as
        // already playing and nothing would be heard.
        m_Player.PlayMusic(s_Menu);
        Game.Frames();
        Assert.Equal(["PawBrawl_Music_Menu"], Playing(EFmodBusTarget.Master));
    }

    [Theory]
    [InlineData("MasterVolume", EFmodBusTarget.Master)]
    [InlineData("SFX", EFmodBusTarget.Effects)]
    [InlineData("Music", EFmodBusTarget.Music)]
    public void Each_slider_and_switch_of_the_settings_changes_its_own_volume(string name, EFmodBusTarget bus)
    {
        new SceneObject("Saves").Add<MainSave>();
        var settings = new AudioContentTabRenderer();
        EFmodBusTarget[] buses = [EFmodBusTarget.Master, EFmodBusTarget.Effects, EFmodBusTarget.Music];
        // Looks at all three buses each time: the one under test has the given volume and the
        // other two must still be at 1.
        void Expect(float volume) => Assert.Equal(buses.Select(b => b == bus ? volume : 1), buses.Select(b => m_Player.GetBus(b)!.Volume));
        // The setting is chosen by the name of the slider's object. The volume is the square of
        // the slider's position: .5 * .5 = .25.
        settings.OnUISlider(new SceneObject(name + "Slider").Add<Slider>(), 0.5f);
        Expect(0.25f);
        var button = new SceneObject(name + "Toggle").Add<Toggle>();
        settings.OnUIToggle(button, false);
        Expect(0);
        // Switching on again returns to the volume of the slider, not to full volume.
        settings.OnUIToggle(button, true);
        Expect(0.25f);
    }

    [Fact]
    public void Effects_on_buses_are_taken_back_by_their_key_and_leave_the_volume_alone()
    {
        var effects = new FmodEffects<string>();
        var music = m_Player.BusMusic!;
        music.Volume = .5f;
        effects.LowPass("water", EFmodBusTarget.Music, 1.5f);
        // The gain of 1.5 that was asked for is held at 1.
        Assert.Equal(1, music.ChannelGroup.LowPassGain);
        effects.Volume("quiet", EFmodBusTarget.Music, .2f);
        effects.Volume("quiet", EFmodBusTarget.Effects, .3f);
        Assert.True(effects.RemoveEffect("quiet"));
        // The key went with the first removal, so a second one finds nothing and says so. The
        // effects act on the gain of the channel group, which is why the bus volume of .5 is the
        // same throughout.
        Assert.False(effects.RemoveEffect("quiet"));
        Assert.Equal((1, .5f, .3f), (music.ChannelGroup.Gain, music.Volume, m_Player.BusEffects!.ChannelGroup.Gain));
    }
}
