using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;

namespace PawBrawl.Game.Tests.Match.Screens;

public sealed class HitFeedbackTests
{
    [Fact]
    public void A_hit_in_mid_swing_delays_the_blow_on_no_program()
    {
        int without = FramesToLand(headless: true, isHit: false);
        Assert.Equal((without, without), (FramesToLand(headless: true, isHit: true), FramesToLand(headless: false, isHit: true)));
    }

    [Fact]
    public void Who_is_hit_keeps_his_shape_however_slow_the_picture_is()
    {
        using var arena = new ArenaGame(headless: false);
        arena.See();
        var enemy = arena.AddEnemy(Vector3.Zero);
        enemy.ApplyDamage(1, null, EDamageSource.World);
        for (int i = 0; i < 40; i++) World.Loop.Frame(0.12);
        Assert.Equal(Vector3.One, enemy.NetworkAnimator!.Animator!.Object.LocalScale);
    }

    [Fact]
    public void Somebody_may_hit_in_the_frame_in_which_he_comes()
    {
        using var arena = new ArenaGame(headless: false);
        arena.See();
        var hit = arena.AddPlayer(Vector3.Zero);
        arena.Frames(2);
        hit.ApplyDamage(1, arena.Match.AddPartner(EPawBrawlTeam.Blue, new Vector3(2, 0, 0)), EDamageSource.VoduzMelee);
        Assert.Equal(hit.LifeMax - 1, hit.Life);
    }

    static int FramesToLand(bool headless, bool isHit)
    {
        using var arena = new ArenaGame(headless: headless);
        arena.See();
        var enemy = arena.AddEnemy(new Vector3(2, 0, 0));
        var avatar = arena.AddPlayer(Vector3.Zero);
        arena.Seconds(0.3);
        PlayerControls.Attack();
        int frames = 0;
        for (; enemy.Life == enemy.LifeMax && frames < 60; frames++)
        {
            if (isHit && frames == 6) avatar.ApplyDamage(1, enemy, EDamageSource.VoduzMelee);
            arena.Frames(1);
        }
        return frames;
    }
}
