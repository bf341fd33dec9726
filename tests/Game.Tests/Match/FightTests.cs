using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

public sealed class FightTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public void Dispose() => m_Arena.Dispose();

    [Fact]
    public void An_avatar_answers_in_the_next_frame_and_stops_without_sliding()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        var start = avatar.Object.Position;
        PlayerControls.Move = new Vector2(1, 0);
        m_Arena.Frames(1);
        Assert.True(avatar.Object.Position.X > start.X);
        m_Arena.Seconds(1);
        float x = avatar.Object.Position.X;
        m_Arena.Frames(60);
        Assert.Equal(6, avatar.Object.Position.X - x, 1);
        PlayerControls.Move = Vector2.Zero;
        x = avatar.Object.Position.X;
        m_Arena.Seconds(1);
        Assert.InRange(avatar.Object.Position.X - x, 0.1f, 0.4f);
    }

    [Fact]
    public void A_blow_lands_when_the_movement_says_so()
    {
        var avatar = m_Arena.AddPlayer(Vector3.Zero);
        var enemy = m_Arena.AddEnemy(new Vector3(2, 0, 0));
        m_Arena.Seconds(0.3);
        Assert.Equal(enemy, avatar.AutoAttackTarget);
        PlayerControls.Attack();
        m_Arena.Frames(5);
        Assert.Equal(100, enemy.Life);
        m_Arena.Until(() => enemy.Life < 100, 1);
        Assert.Equal(84, enemy.Life);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(16)]
    public void Who_is_knocked_out_tumbles_a_few_steps_and_remembers_what_he_had(float life)
    {
        m_Arena.AddPlayer(Vector3.Zero);
        var enemy = m_Arena.AddEnemy(new Vector3(2, 0, 0));
        m_Arena.Seconds(0.3);
        (enemy.Life, enemy.CrystalCount) = (life, 10);
        PlayerControls.Attack();
        m_Arena.Until(() => enemy.Life <= 0, 1);
        var from = enemy.LastAlivePosition;
        m_Arena.Seconds(1.5);
        Assert.InRange(Vector3.Distance(from, enemy.Object.Position), 1.5f, 4.5f);
        enemy.AddCrystal(3, harvested: false, ignoreStats: true);
        m_Arena.Frames(3);
        Assert.Equal(10, enemy.OldCrystalCount);
    }
}
