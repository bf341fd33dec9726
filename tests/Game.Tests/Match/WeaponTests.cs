/*
 * Lets a player attack an enemy once with each weapon, at a distance that suits it, and checks the
 * exact damage.
 */
using System.Numerics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Networked;

namespace PawBrawl.Game.Tests.Match;

public sealed class WeaponTests : IDisposable
{
    readonly ArenaGame m_Arena = new();

    public void Dispose() => m_Arena.Dispose();

    [Theory]
    [InlineData("Hammer", 2, 16)]
    [InlineData("TennisBall", 6, 14)]
    [InlineData("BasketBall", 5, 18)]
    [InlineData("Boomrang", 5, 24)]
    [InlineData("RubberArrows", 7, 28)]
    public void Every_weapon_hurts_whom_it_reaches(string weapon, float distance, int damage)
    {
        var player = m_Arena.AddPlayer(Vector3.Zero);
        player.Weapon = weapon;
        var enemy = m_Arena.AddEnemy(new(distance, 0, 0));
        m_Arena.Seconds(2.5);
        PlayerControls.Attack();
        m_Arena.Until(() => enemy.Life < 100, 2);
        // The first loss of life ends the wait above. The extra time lets any further hit count
        // too, so a weapon that hurts twice fails: after one Hammer blow 84 must be left.
        m_Arena.Seconds(1.2);
        Assert.Equal(100 - damage, enemy.Life);
    }
}
