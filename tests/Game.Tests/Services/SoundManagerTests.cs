/*
 * Plays sounds through SoundManager and MusicManager with real banks and checks pooling,
 * following, delays, fades, clip choice and stored volumes. The constructor loads the Static
 * bundle and its banks before it touches either manager, then registers two clip paths under enum
 * keys. Tests take or play an element, advance time through Seconds and read the element's state.
 * Elements go back to a pool when they end, so several tests hinge on whether the same instance is
 * handed out again.
 */
using PawBrawl.Engine.Sound;
using PawBrawl.Services.Audio.Clips;

namespace PawBrawl.Game.Tests.Services;

/// <summary>Sounds under keys, with the game's own banks and no device.</summary>
public sealed class SoundManagerTests : IDisposable
{
    /// <summary>
    /// None gets no clip path in the constructor, which makes it the unknown key.
    /// </summary>
    enum ESound { Click, Long, None }

    const string c_Click = "Menu/Cancel", c_Long = "PawBrawl/Music/Menu";

    readonly ContentGame m_Content = new();
    readonly SoundManager m_Sounds;
    readonly MusicManager m_Music;

    public SoundManagerTests()
    {
        m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(EBundle.Static, done));
        FmodAudioPlayer.Instance.BankManager.LoadBundleList(EBundle.Static);
        (m_Sounds, m_Music) = (SoundManager.Instance, MusicManager.Instance);
        m_Sounds.AddGroup(EAudioGroup.SFX);
        m_Sounds.AddClipPath(ESound.Click, c_Click);
        m_Sounds.AddClipPath(ESound.Long, c_Long);
    }

    public void Dispose() => m_Content.Dispose();

    /// <summary>
    /// Runs one game frame and then both managers' Update per step, since fades and delays advance
    /// there. The 1e-6 margin keeps rounding in the summed frame times from adding an extra frame.
    /// </summary>
    void Seconds(double seconds)
    {
        for (double time = 0; time < seconds - 1e-6; time += TestGame.c_Frame)
        {
            m_Content.Game.Frames();
            m_Sounds.Update();
            m_Music.Update();
        }
    }

    [Fact]
    public void A_stopped_element_serves_again_and_remembers_nothing()
    {
        var first = m_Sounds.GetNewAudioElement(ESound.Click, EAudioGroup.SFX)!;
        var (obj, followed) = (first.GameObject, new SceneObject("Followed"));
        first.Volume = .2f;
        Assert.True(m_Sounds.Play(first, null, 0, followed));
        Assert.NotSame(first, m_Sounds.GetNewAudioElement(ESound.Click, EAudioGroup.SFX));
        // The followed object vanishes during play, and the sound must end with it.
        followed.DestroyNow();
        Seconds(.1);
        Assert.False(first.WasPlaying);

        m_Sounds.Stop(first);
        Assert.Same(first, m_Sounds.GetNewAudioElement(ESound.Click, EAudioGroup.SFX));
        // The .2 volume and the 3D placement from the earlier use are gone, though the scene
        // object behind the element is the same.
        Assert.Equal((obj, .5f, false), (first.GameObject, first.SourceVolume, first.Is3D));
        // Not yet played, but already handed out, so it must not be given to a second taker.
        Assert.NotSame(first, m_Sounds.GetNewAudioElement(ESound.Click, EAudioGroup.SFX));
    }

    [Fact]
    public void Every_sound_has_a_source_of_its_own_and_no_fade_of_another()
    {
        AudioElement Take() => m_Sounds.GetNewAudioElement(ESound.Long, EAudioGroup.SFX)!;
        AudioElement kept = Take(), other = Take();
        Assert.NotSame(kept.Source, other.Source);

        m_Sounds.Play(kept);
        m_Sounds.FadeOut(kept, .2f);
        m_Sounds.PlayWithDelay(other, .2f);
        // Stop must also drop what is pending: the fade on kept and the delayed start of other.
        // Otherwise, within the next .4 seconds, the old fade would silence the replayed kept and
        // other would start by itself.
        m_Sounds.Stop(kept);
        m_Sounds.Stop(other);
        m_Sounds.Play(kept);
        Seconds(.4);
        Assert.Equal((true, false), (kept.IsPlaying, other.IsPlaying));
        Assert.Same(other, Take());
        Assert.NotSame(kept, Take());

        var obj = kept.GameObject;
        m_Sounds.FadeOut(kept, .2f);
        Seconds(.4);
        Assert.Same(obj, Take().GameObject);
        // A finished fade-out parts the element from its scene object, which now serves another
        // element, so the stale reference can no longer play.
        Assert.False(m_Sounds.Play(kept));
    }

    [Fact]
    public void A_sound_ends_when_what_it_follows_is_switched_off()
    {
        var element = m_Sounds.GetNewAudioElement(ESound.Long)!;
        element.TransformToFollow = new SceneObject("Followed");
        m_Sounds.Play(element);
        Seconds(.1);
        Assert.True(element.IsPlaying);
        element.TransformToFollow.SetActive(false);
        Seconds(.1);
        Assert.False(element.IsPlaying);
    }

    [Fact]
    public void A_delayer_refuses_what_comes_too_early()
    {
        bool Play() => m_Sounds.Play(m_Sounds.GetNewAudioElement(ESound.Click), "door", .5f, null);
        Assert.True(Play());
        Seconds(.2);
        // Refused at .2 seconds. The next try comes .4 later, at .6, and succeeds, which shows
        // that a refusal does not restart the .5 second wait.
        Assert.False(Play());
        Seconds(.4);
        Assert.True(Play());
        m_Sounds.ResetDelayer("door");
        Assert.True(Play());
    }

    [Fact]
    public void What_is_not_allowed_or_not_known_is_not_played()
    {
        m_Sounds.DontAllowGroup(EAudioGroup.SFX);
        Assert.Null(m_Sounds.Play(ESound.Click, EAudioGroup.SFX, 0, 0, false, false, false));
        Assert.Null(m_Sounds.Play(ESound.None, null, 0, 0, false, false, false));
        // Click has a path but its group is barred, giving one error; None has no path, giving
        // two, the failed lookup first.
        Assert.Equal(["Can't play this element: Click", "None not found", "Can't play this element: None"], m_Content.Game.TakeErrors().Select(line => line.Split(" - ")[^1]));
    }

    [Fact]
    public void Fades_and_changes_are_straight_lines_to_the_absolute_volume()
    {
        var element = m_Sounds.Play(ESound.Long, EAudioGroup.SFX, 2, 2, false, true, true)!;
        Seconds(1);
        // One second into a two-second fade-in is half of the .5 full volume.
        Assert.Equal(.25f, element.SourceVolume, .02f);
        element.Time = element.Clip!.Length - .5f;
        Seconds(TestGame.c_Frame);
        Assert.InRange(element.SourceVolume, 0, .5f);
        // Back to the middle of the clip, away from the fade-out at its end, so the next change
        // starts from the full .5.
        element.Time = 5;
        m_Sounds.ChangeVolume(element, .5f, 1);
        Seconds(.5);
        // Half way from .5 to .25, the target being the given .5 times the group's own .5.
        Assert.Equal(.375f, element.SourceVolume, .02f);
        m_Sounds.FadeOut(element, 1);
        Seconds(.5);
        // Half of the .25 that ChangeVolume was heading for, not of the .375 heard when the
        // fade-out began.
        Assert.Equal(.125f, element.SourceVolume, .02f);
        Seconds(.6);
        Assert.True(element is { IsPlaying: false, GameObject: null });
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Several_clips_come_in_rounds_without_an_echo(int count)
    {
        var paths = Enumerable.Range(0, count).Select(i => $"{i}").ToArray();
        var reference = new MultiAudioReference(paths);
        var played = Enumerable.Range(0, 30).Select(_ => reference.NextAudioReference()!.ClipPath!).ToArray();
        // The first round holds each path once, in whatever order, hence the sorting.
        Assert.Equal(paths, played.Take(count).Order());
        // Neighbours are compared across the ends of rounds too, where a freshly mixed round could
        // otherwise open with the clip just heard. A single clip has to repeat.
        if (count > 1) Assert.All(played.Zip(played.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void A_list_of_music_plays_each_as_often_as_asked()
    {
        m_Sounds.AddClipPath("A", c_Click);
        m_Sounds.AddClipPath("B", "Menu/PopUp/Open");
        List<string> started = [];
        m_Music.OnMusicStart = element => started.Add(element!.Clip!.Name);
        m_Music.LoopMusic = false;
        m_Music.SwitchMusics(["A", "B"], [2, 1], 0, 1);
        m_Content.Game.Until(() =>
        {
            // Until runs frames but does not update the managers; this call inside the condition
            // does.
            Seconds(TestGame.c_Frame);
            return started.Count >= 4;
        }, 20);
        // A twice, B once, then A again: the list starts over even with LoopMusic off. Clip names
        // carry underscores where the paths have slashes.
        Assert.Equal(["Menu_Cancel", "Menu_Cancel", "Menu_PopUp_Open", "Menu_Cancel"], started);
    }

    [Fact]
    public void Volumes_are_kept_on_the_device()
    {
        m_Sounds.MasterVolume = .3f;
        m_Sounds.MuteFX(true);
        // Initializing again must read back the stored values, not reset them; unmuting then still
        // finds the .5 from before the mute.
        m_Sounds.Initialize();
        Assert.Equal((.3f, 0f, .3f), (m_Sounds.MasterVolume, m_Sounds.FxVolume, SoundEngine.Current.Listener.Volume));
        m_Sounds.MuteFX(false);
        Assert.Equal(.5f, m_Sounds.FxVolume);
    }
}
