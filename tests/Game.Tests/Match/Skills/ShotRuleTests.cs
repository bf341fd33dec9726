using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Skills.Projectiles;
using PawBrawl.Match.Skills.Spells;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Skills;

/// <summary>What files may ask of shots and spells beyond what today's weapons do.</summary>
public sealed class ShotRuleTests : IDisposable
{
    static readonly EPBType[] s_Avatars = [EPBType.Avatar];

    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player;

    public ShotRuleTests() => m_Player = m_Arena.AddPlayer(Vector3.Zero);

    public void Dispose() => m_Arena.Dispose();

    static SSEffect Hurt(int damage) => new() { Name = "Hurt", Targets = s_Avatars, Effect = new() { Type = EEffectProperty.Damage, Value = $"{damage}" } };

    static IEnumerable<SSProjectile> Flying => World.Scenes.Active.Objects.Where(static o => o.Active).Select(static o => o.Get<SSProjectile>()).OfType<SSProjectile>();

    SSProjectile Shoot(Vector3 aim, Action<SSProjectile> rules)
    {
        var shot = new SceneObject("Shot") { Position = new(0, 0.5f, 0) }.Add<SSProjectile>(s =>
        {
            (s.Speed, s.EffectApplication) = (10, new() { NoEffectOnReached = true });
            rules(s);
        });
        shot.Setup(EProjectile.TennisBall, EDamageSource.VoduzWeapon1, 0);
        shot.SetTarget(aim);
        shot.SetOwner(m_Player);
        return shot;
    }

    [Fact]
    public void It_goes_through_so_many_and_ends_in_the_next()
    {
        VoduzNetworker[] row = [.. Enumerable.Range(1, 4).Select(i => m_Arena.AddEnemy(new(2 * i, 0, 0)))];
        Shoot(new(12, 0.5f, 0), static s =>
        {
            s.Interceptable = new() { Interceptable = true, InterceptableColliderRadius = 0.3f, ByEnemies = true, ThroughTargets = s_Avatars, ThroughCountLimit = 2 };
            s.Effects = [Hurt(10)];
        });
        m_Arena.Seconds(1.3);
        Assert.Equal([90, 90, 90, 100], row.Select(r => r.Life));
        Assert.Empty(Flying);
    }

    [Fact]
    public void Who_is_carried_by_his_shot_stops_and_lands_at_a_wall()
    {
        var enemy = m_Arena.AddEnemy(new(3, 0, 1.5f));
        new SceneObject("Wall") { Position = new(4, 0, 0), Layer = World.Layers.Find("NotReachable") }.Add<BoxCollider>(static b => b.Size = new(0.5f, 6, 4));
        Shoot(new(8, 0.5f, 0), static s =>
        {
            (s.TransportShooter, s.Interceptable) = (new() { Activated = true }, new() { Interceptable = true, ByObstacles = true });
            s.Invocations = [new() { SpawnTime = 0.96f, Spell = ESpell.BasketBallAOE }];
        });
        m_Arena.Seconds(1.5);
        Assert.InRange(m_Player.Object.Position.X, 2, 4);
        Assert.True(enemy.Life < enemy.LifeMax);
    }

    [Theory]
    [InlineData(3, new[] { -30, 0, 30 })]
    [InlineData(4, new[] { -30, -15, 0, 15, 30 })]
    public void A_volley_fans_out_around_the_first(int shots, int[] degrees)
    {
        Shoot(new(0, 0.5f, 10), s => s.ShotMultiple = new() { ShotCount = shots, Mode = ESShotMultipleMode.ShotGun, Value = 60 });
        m_Arena.Frames(12);
        var way = Flying.Select(static s => (int)MathF.Round(MathF.Atan2(s.Object.Position.X, s.Object.Position.Z) * Angles.ToDegrees)).Order();
        Assert.Equal(degrees, way);
    }

    [Fact]
    public void It_stands_still_on_its_way_and_comes_back_on_the_other_side()
    {
        var shot = Shoot(new(0, 0.5f, 10), static s =>
        {
            s.Trajectory = new() { UseLateral = true, LateralCurve = Engine.Animation.Curve.Parse("0:0 0.5:2 1:0", null), Boomerang = new() { Activated = true }, WaitEvents = [new() { StartAt = 0.5f, Duration = 1 }] };
        });
        m_Arena.Seconds(0.8);
        var halfway = shot.Object.Position;
        m_Arena.Seconds(0.5);
        Assert.Equal(halfway, shot.Object.Position);
        m_Arena.Seconds(1.2);
        Assert.InRange(halfway.X, -2.1f, -1.8f);
        Assert.InRange(shot.Object.Position.X, 1, 2.1f);
        m_Arena.Seconds(1);
        Assert.Empty(Flying);
    }

    [Theory]
    [InlineData(0, 0, 3, 3)]    // everybody, by both actions
    [InlineData(-1, 0, 1, 1)]
    [InlineData(2, 2, 2, 0)]    // the second action is no longer looked at
    public void A_spell_reaches_so_many(int maxTargets, int totalMax, int first, int second)
    {
        VoduzNetworker[] around = [m_Arena.AddEnemy(new(1, 0, 0)), m_Arena.AddEnemy(new(0, 0, 2)), m_Arena.AddEnemy(new(-3, 0, 0)), m_Arena.AddEnemy(new(9, 0, 0))];
        var spell = new SceneObject("Spell").Add<SSSpell>(s =>
        {
            (s.AOE, s.TotalMaxTargets) = (new() { Shapes = [new() { Radius = 4 }] }, totalMax);
            s.OnTargetsActions = [new() { OnEnnemies = true, MaxTargets = maxTargets, InstantEffect = Hurt(1) }, new() { OnEnnemies = true, MaxTargets = maxTargets, InstantEffect = Hurt(10) }];
        });
        spell.SetOwner(m_Player, EDamageSource.VoduzUltimate);
        m_Arena.Frames(3);
        Assert.Equal(400 - first - 10 * second, around.Sum(static a => a.Life));
        Assert.Equal(100, around[3].Life);
    }

    [Theory]
    [InlineData("TennisBall", 7.5)]
    [InlineData("RubberArrows", 8.5)]
    public void Without_a_target_it_flies_as_far_as_its_weapon_reaches(string weapon, double range)
    {
        m_Player.Weapon = weapon;
        m_Arena.Seconds(0.3);
        PlayerControls.Attack();
        m_Arena.Until(static () => Flying.Any(), 1);
        float farthest = 0;
        for (; Flying.FirstOrDefault() is { } shot; m_Arena.Frames()) farthest = Math.Max(farthest, Vector3.Distance(shot.Object.Position, m_Player.Object.Position));
        Assert.InRange(farthest, range - 1, range + 1.2);
    }
}
