using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Game.Tests.Match;

public sealed class PerformanceTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player;
    readonly PerformanceTracker m_Tracker;

    public PerformanceTests()
    {
        m_Player = m_Arena.AddPlayer(Vector3.Zero);
        m_Tracker = new PerformanceTracker(m_Player, EPawBrawlMap.LD02);
    }

    public void Dispose() => m_Arena.Dispose();

    [Theory]
    [InlineData(-5, "F", 0)]        // nothing is worse than F
    [InlineData(299, "F", 0)]
    [InlineData(300, "D", 1)]
    [InlineData(1149, "S", 12)]
    [InlineData(5000, "S+", 13)]
    public void A_grade_takes_its_least_score(int score, string rank, int shares) => Assert.Equal(new PTScoreRank(score, rank, shares), PTScoreRank.GetScore(score));

    [Fact]
    public void Help_counts_up_to_a_limit_last_blows_alone_do_not_and_absence_costs_all()
    {
        m_Tracker.Add(EPTStat.Kills, 3, reportToVoduzMaster: false);
        Assert.Equal(0, m_Tracker.GetScore());
        m_Tracker.Add(EPTStat.Heal, 1000, reportToVoduzMaster: false);
        m_Tracker.Add(EPTStat.DurationBuff, 30, reportToVoduzMaster: false);
        Assert.Equal(240 + 120, m_Tracker.GetScore());
        m_Tracker.Add(EPTStat.DurationAFK, 50, reportToVoduzMaster: false);
        Assert.Equal(180, m_Tracker.GetScore());
        m_Tracker.Add(EPTStat.DurationAFK, 100, reportToVoduzMaster: false);
        Assert.Equal(0, m_Tracker.GetScore());
    }

    /// <summary>Programs could earn that way day and night.</summary>
    [Fact]
    public void One_stroke_and_then_standing_still_is_no_fight()
    {
        m_Player.InitializePerformanceTracker();
        var deeds = m_Player.PerformanceTracker!;
        deeds.Add(EPTStat.DamageDealt, 1, reportToVoduzMaster: false);
        m_Arena.Seconds(18);
        Assert.True(deeds.HasFought); // he may hide for a while
        m_Arena.Seconds(5);
        Assert.False(deeds.HasFought);
        // Nor is it one with a short step now and then.
        for (int i = 0; i < 5; i++)
        {
            PlayerControls.Move = new(1, 0);
            m_Arena.Frames(2);
            PlayerControls.Move = default;
            m_Arena.Seconds(1);
        }
        Assert.False(deeds.HasFought);
        foreach (int way in (int[])[1, -1])
        {
            PlayerControls.Move = new(way, 0);
            m_Arena.Seconds(6);
        }
        Assert.True(deeds.HasFought);
    }

    [Fact]
    public void A_fight_is_written_down_for_both_sides()
    {
        var victim = m_Arena.AddEnemy(new(0, 0, 8));
        m_Player.InitializePerformanceTracker();
        victim.InitializePerformanceTracker();
        float life = victim.Life;
        victim.ApplyDamage(10, m_Player, EDamageSource.World);
        Assert.Equal(10, SSPropertyModificator.Apply(EEffectProperty.Heal, m_Player, victim, 50, EDamageSource.World, []));
        victim.ApplyDamage(5, m_Player, EDamageSource.World);
        var totem = UnitSpecialManager.SpawnUnit(m_Player, ESpecialUnit.Totem, new(0, 0, 4), null);
        Assert.Equal(5, SSPropertyModificator.Apply(EEffectProperty.Heal, totem, victim, 50, EDamageSource.UnitSpecial, []));
        victim.ApplyDamage(1000, m_Player, EDamageSource.World);
        var (did, bore) = (m_Player.PerformanceTracker!, victim.PerformanceTracker!);
        Assert.Equal((15 + life, 15f, 1f), (did.Get(EPTStat.DamageDealt), did.Get(EPTStat.Heal), did.Get(EPTStat.Kills)));
        Assert.Equal(MathF.Floor((15 + life) / PBGameplayRSD.Instance.Ultimate_DamageDealtByCharge), m_Player.UltimateChargeAddPerf);
        Assert.Equal((1015f, 1f), (bore.Get(EPTStat.DamageAbsorbed), bore.Get(EPTStat.Deaths)));
    }
}
