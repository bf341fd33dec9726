using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Charges;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class ClipEffectTests : IDisposable
{
    readonly ArenaGame m_Arena = new(headless: false);
    readonly SceneObject m_Template = new("Ring") { Rotation = Angles.ToRotation(0, 90, 0) };
    readonly BattleAnimationFXPlayer m_Player;
    readonly Animator m_Animator;

    public ClipEffectTests()
    {
        var buddy = m_Arena.Match.AddBuddy(EBuddy.Ridazov, m_Arena.AddPlayer(Vector3.Zero), new(8, 0, 0));
        m_Player = buddy.Object.GetBelow<BattleAnimationFXPlayer>()!;
        m_Animator = m_Player.Get<Animator>()!;
        m_Arena.Frames(3);
    }

    public void Dispose() => m_Arena.Dispose();

    static int Count(string name) => World.Scenes.Roots().Count(o => o.Name.StartsWith(name));

    [Fact]
    public void The_clip_brings_its_effect_each_time_it_gets_there()
    {
        for (int i = 1; i <= 2; i++)
        {
            m_Animator.Play("AutoAttack");
            m_Arena.Seconds(0.3);
            Assert.Equal(0, Count("PuffSmoke"));
            m_Arena.Seconds(0.3);
            Assert.Equal(1, Count("PuffSmoke"));
            m_Arena.Seconds(1.2);
        }
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Fact]
    public void Every_species_has_effects_that_fit_its_own_movements()
    {
        for (var species = EBuddy.None + 1; species < EBuddy.Count; species++)
        {
            if (PawBrawlRessourcesHelper.LoadBuddy(species) is not { } template) continue;
            var model = template.Copy().GetBelow<BattleAnimationFXPlayer>()!.Object;
            var own = model.Get<Animator>()!.Clips[0];
            foreach (var data in PawBrawlRessourcesHelper.LoadAnimationFXPlayer(species)!.FXDataTable)
            {
                var clip = own.Find(data.AnimationName);
                Assert.True(clip != null && data.Frame < clip.Seconds * clip.FrameRate, $"{species}: {data.AnimationName} {data.Frame}");
                Assert.NotNull(data.CreateFX(model));
            }
        }
        Assert.Empty(m_Arena.TakeErrors());
    }

    [Fact]
    public void An_effect_ends_with_the_next_clip_or_by_its_name()
    {
        m_Player.PlayFX(new() { FX = m_Template, DestroyAnimation = "Attack Run" });
        m_Player.PlayFX(new() { FX = m_Template, DestroyEvent = "Over" });
        m_Player.SendFXEvent("");
        Assert.Equal(3, Count("Ring"));
        m_Animator.Play("AutoAttack");
        m_Arena.Frames(3);
        Assert.Equal(2, Count("Ring"));
        m_Player.SendFXEvent("Over");
        m_Arena.Frames();
        Assert.Equal(1, Count("Ring"));
    }

    [Fact]
    public void An_effect_once_a_loop_waits_for_another_clip()
    {
        var data = new BattleAnimationFXData { FX = m_Template, OncePerLoop = true, AnimationName = "Idle" };
        m_Player.PlayFX(data);
        m_Player.PlayFX(data);
        Assert.Equal(2, Count("Ring"));
        m_Animator.Play("AutoAttack");
        m_Arena.Frames(3);
        m_Player.PlayFX(data);
        Assert.Equal(3, Count("Ring"));
    }

    [Fact]
    public void An_effect_is_turned_like_the_model_where_its_own_angle_is_not_kept()
    {
        var model = new SceneObject("Model") { Rotation = Angles.ToRotation(0, 30, 0), Position = new(1, 2, 3) };
        var tail = new SceneObject("tail", model) { LocalPosition = new(0, 0, -1) };
        var free = new BattleAnimationFXData { FX = m_Template, Scale = 2 }.CreateFX(model)!;
        Assert.Equal((30, 2, model.Position), (MathF.Round(free.Rotation.ToAngles().Y), free.LocalScale.X, free.Position));
        Assert.Equal(90, new BattleAnimationFXData { FX = m_Template, Attach = new() { KeepPrefabRotationY = true } }.CreateFX(model)!.Rotation.ToAngles().Y, 1);
        Assert.Equal(tail, new BattleAnimationFXData { FX = m_Template, Attach = new() { Bone = "tail", Parented = true } }.CreateFX(model)!.Parent);
        Assert.Null(new BattleAnimationFXData { FX = m_Template, Attach = new() { Bone = "wing" } }.CreateFX(model));
        Assert.Single(m_Arena.TakeErrors());
    }

    [Fact]
    public void A_full_charge_glows_in_the_hand_until_it_is_spent()
    {
        var avatar = VoduzNetworker.MainPlayer;
        SuperCharge.InitSuperCharge(avatar, new()
        {
            SuperChargeID = "Arrow", Duration = 0.1, Events = [new() { TimeFactor = 1, FX = [new() { FX = ENetworkVFX.TazerArrowChargeCompleteIdle, Parented = true }] }],
        });
        for (int shot = 0; shot < 3; shot++)
        {
            SuperCharge.ResetTime(avatar, "Arrow");
            m_Arena.Frames(2);
            Assert.Equal(0, Glows());
            m_Arena.Seconds(0.2);
            Assert.Equal(1, Glows());
        }

        int Glows() => avatar.Anchors!.GetAnchor(ECharacterAnchor.RightHand)!.Children.Count(static o => o.Name.StartsWith("TazerArrow"));
    }
}
