/*
 * Plays movements, films, fades and effects against the game's clock and checks what they tell and
 * when. Callbacks write into m_Heard, so one list shows whether something was told, how often and
 * in which order. Most tests start an effect, let part of its time pass, check that it is still
 * under way and then let it finish. Others hide or destroy an object halfway, since whoever waits
 * for it still needs the right answer.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Films;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Looks;
using PawBrawl.UI.Motion;

namespace PawBrawl.Game.Tests.UI;

/// <summary>Things that move or play for a while and then tell.</summary>
public sealed class MotionTests : IDisposable
{
    /// <summary>
    /// A film of two seconds, known as Short after its file name, with a camera of its own.
    /// </summary>
    readonly ContentGame m_Content = new(("UI/Films/Short.xml", "<Object><Film seconds='2'/><Object name='Eye'><Camera/></Object></Object>"));
    readonly List<string> m_Heard = [];

    TestGame Game => m_Content.Game;

    public MotionTests() => Game.Loop.Add(new UserInterface());
    public void Dispose() => m_Content.Dispose();

    /// <summary>
    /// A mover that spreads takes twice as long. Arrival is checked from 0.15 seconds before the
    /// expected time to 0.15 after it.
    /// </summary>
    [Theory]
    [InlineData(false, 1.0)]
    [InlineData(true, 2.0)]
    public void A_mover_arrives_where_it_was_sent(bool spreads, double seconds)
    {
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var mover = new SceneObject("Coin", canvas).Add<UIMover>();
        mover.DoMove(new(700, 300, 0), spreads, destroyed => m_Heard.Add($"destroyed: {destroyed}"));
        Game.Seconds(seconds - 0.15);
        Assert.Empty(m_Heard);
        Game.Seconds(0.3);
        Assert.Equal(["destroyed: False"], m_Heard);
        Assert.Equal(0, Vector3.Distance(new(700, 300, 0), mover.Object.Position), 2);
    }

    [Fact]
    public void A_coin_hidden_on_its_way_counts_as_arrived()
    {
        var coin = new SceneObject("Coin").Add<PawBrawl.App.Collectables.UICollectableMover>();
        coin.DoMove(new(700, 300, 0), true, destroyed => m_Heard.Add($"destroyed: {destroyed}"));
        Game.Frames(5);
        // Hiding comes before destroying, so the coin reports an arrival with false, and
        // destroying it afterwards must not report a second time.
        coin.Object.SetActive(false);
        coin.Object.Destroy();
        Game.Frames(2);
        Assert.Equal(["destroyed: False"], m_Heard);
        Game.TakeErrors();
    }

    [Fact]
    public void A_screen_that_still_fades_in_behind_a_reward_stays_hidden_and_has_come_when_that_closes()
    {
        var screens = new SceneObject("Screens");
        var hub = new SceneObject("Hub", screens).Add<CanvasGroup>(static group => group.Alpha = 0.4f);
        var reward = new SceneObject("Reward", screens).Add<PawBrawl.Menus.Rewards.RewardStage>();
        // Set while the reward covers the hub. The group stays at 0 for now, but this 1 is what
        // comes back later, not the 0.4 it had when the reward came.
        hub.Alpha = 1;
        Game.Frames();
        Assert.Equal(0, hub.Alpha);
        reward.Object.Destroy();
        Game.Frames();
        Assert.Equal(1, hub.Alpha);
    }

    [Fact]
    public void A_button_hidden_while_held_does_not_fire_when_it_comes_back()
    {
        var button = new SceneObject("Delete").Add<PawBrawl.UI.Buttons.LongClickButton>();
        button.Clicked += () => m_Heard.Add("deleted");
        button.OnPointerDown(new(-1));
        // Half a second is too short to fire. The press must be forgotten on hiding, or the 2
        // seconds after it would complete it.
        Game.Seconds(0.5);
        button.Object.SetActive(false);
        button.Object.SetActive(true);
        Game.Seconds(2);
        Assert.Empty(m_Heard);
        button.OnPointerDown(new(-1));
        // A fresh press held for 1.1 seconds does fire, so hiding has not disabled the button for
        // good.
        Game.Seconds(1.1);
        Assert.Equal(["deleted"], m_Heard);
    }

    [Fact]
    public void A_film_begins_where_it_is_told_and_keeps_in_step_with_a_clock()
    {
        var video = new SceneObject("Screen").Add<VideoPlayerSelector>();
        video.InitVx();
        video.OnStarted = () => m_Heard.Add("started");
        video.OnEnded = () => m_Heard.Add("ended");
        video.StartVx(loop: false);
        // Begins 1000 ms into a film of 2000 ms, so about one second is left to play.
        video.PrepareVideo("Short", 1000);
        Game.Frames(6);
        Assert.Equal(["started"], m_Heard);
        Assert.Equal(2000u, video.GetDurationMs());
        uint now = video.GetPositionMs();
        // The film is told to catch up by 200 ms when the clock is that far ahead, but 100 ms are
        // let pass. A clock behind the film gives 0 too. The tuple is worked out from left to
        // right, so the clock that lies behind is the last one the film has seen.
        Assert.Equal((0, 200, 0), (video.CheckSync(now + 100), video.CheckSync(now + 200), video.CheckSync(now - 100)));
        Assert.False(video.IsPlaying());
        // The film stands still after the checks and must run again by itself within this time.
        Game.Seconds(0.15);
        Assert.True(video.IsPlaying());
        Game.Seconds(1.2);
        Assert.Equal(["started", "ended"], m_Heard);
    }

    [Fact]
    public void A_model_appears_from_its_feet_up_and_its_outline_last()
    {
        var model = new SceneObject("Model");
        var material = model.Add<MeshRenderer>(r => r.Materials = [new Material()]).Material;
        var effect = model.Add<DissolveEffect>(e => e.Height = 2);
        Game.Frames(2);
        // Before it is played the model is cut off far below its feet and its outline is clear.
        Assert.Equal((-100f, 0f), (material.GetFloat("_CutOff_Height"), material.GetColor("_OutlineColor").A));
        effect.Play(1, () => m_Heard.Add("there"));
        Game.Seconds(0.6);
        // A range, not a value, since the edge is still climbing at 0.6 of 1 second.
        Assert.InRange(material.GetFloat("_CutOff_Height"), 0.3f, 0.7f);
        Game.Seconds(0.7);
        Assert.Equal(["there"], m_Heard);
        // When the model is there the cut-off jumps to its maximum, so nothing of it can stay
        // hidden. The outline is checked another 1.1 seconds later.
        Assert.Equal(DissolveEffect.c_MaxCutOffHeight, material.GetFloat("_CutOff_Height"));
        Game.Seconds(1.1);
        Assert.Equal(1, material.GetColor("_OutlineColor").A, 2);
    }

    [Fact]
    public void A_pulsing_edge_ends_with_its_cycle()
    {
        var material = new Material();
        var pass = new SceneObject("SideFadeVignette").Add<ScreenPass>(p => p.Material = material);
        var edge = new CustomFullScreenPRF { FullScreenPRF = pass, AnimPropertyMat = new() { Property = "_Intensity", Duration = 1, Curve = Engine.Animation.Curve.Line(0, 0.5f) } };
        edge.SetLoop(true);
        edge.StartAnimation();
        Game.Seconds(1.5);
        Assert.True(edge.IsPlaying());
        // Switched off in the middle of the second cycle, at 1.5 seconds. That cycle still runs to
        // its end at 2, and the material keeps the curve's last value, 0.5.
        edge.SetLoop(false);
        Game.Seconds(1);
        Assert.Equal((false, 0.5f), (edge.IsPlaying(), material.GetFloat("_Intensity")));
    }

    [Fact]
    public void Portraits_that_cannot_be_taken_are_answered_in_order()
    {
        foreach (string name in new[] { "first", "second", "third" })
            PhotoBooth.CreateAvatarPhotoBooth(null, photo =>
            {
                m_Heard.Add($"{name}: {photo}");
                // A listener that fails must not keep the third one from its answer.
                if (name == "second") throw new InvalidOperationException("on purpose");
            });
        // Nothing follows the colon because a photo that could not be taken is handed over as
        // null.
        Assert.Equal(["first: ", "second: ", "third: "], m_Heard);
        Game.TakeErrors();
    }

    [Fact]
    public void A_pedestal_stands_between_its_models_and_goes_with_them()
    {
        var pedestal = new SceneObject("Pedestal");
        var visual = new SceneObject("Visual", pedestal);
        visual.Add<Engine.Animation.Animator>();
        var stand = pedestal.Add<Pedestal>();
        var models = new[] { 0f, 4f }.Select(x => new SceneObject("Model") { Position = new(x, 1, 0) }).ToArray();
        foreach (var model in models)
        {
            model.Add<ScreenUIToWorldObject>();
            stand.AddObject(model);
        }
        stand.PlayScalingAnimation(() => m_Heard.Add("stands"), isPlayingImmediatly: true);
        Game.Frames(2);
        // Halfway between x 0 and x 4, and 0.2 below the models' height of 1.
        Assert.Equal((new Vector3(2, 0.8f, 0), 1), (pedestal.Position, m_Heard.Count));
        models[1].SetActive(false);
        // One hidden model is enough to hide the pedestal's visual, even while the other is still
        // shown.
        Assert.False(visual.Active);
        models[1].SetActive(true);
        Assert.True(visual.Active);
        models[0].Destroy();
        Game.Frames(2);
        // The variable is never reassigned: a destroyed object compares equal to null. Losing one
        // of the two models already takes the pedestal away.
        Assert.True(pedestal == null);
    }

    [Fact]
    public void Only_light_that_was_saved_comes_back()
    {
        var light = Visuals.Current.Lighting;
        LightingSettingsHelper.ApplyDefaultLightingSettings();
        Assert.Equal(EAmbientMode.Flat, light.AmbientMode);
        // Brings back the light from before the defaults and uses up what was saved. The second
        // reset below therefore finds nothing to restore and leaves Trilight alone.
        LightingSettingsHelper.ResetLightingSettings();
        Assert.Equal(EAmbientMode.Skybox, light.AmbientMode);
        light.AmbientMode = EAmbientMode.Trilight;
        LightingSettingsHelper.ResetLightingSettings();
        Assert.Equal(EAmbientMode.Trilight, light.AmbientMode);
    }
}
