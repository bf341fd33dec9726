using System.Globalization;
using System.Text;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters;

/// <summary>What all that was worth. The sheet PerformanceTracker says how much each deed weighs.</summary>
public sealed partial class PerformanceTracker
{
    const float c_HealMult = 0.5f, c_BuffMult = 4, c_SupportMaxScore = 240;

    readonly StringBuilder m_DebugData = new();

    /// <summary>The grades of each team's avatars, whoever steers them: a bot that goes on for a player has its own.</summary>
    public static Dictionary<EPawBrawlTeam, Dictionary<VoduzNetworker, PTScoreRank>> GetAllScore() =>
        VoduzNetworker.Players.Select(static avatar => avatar.Team).Distinct().ToDictionary(static team => team, GetTeamScore);

    public static Dictionary<VoduzNetworker, PTScoreRank> GetTeamScore(EPawBrawlTeam team) =>
        VoduzNetworker.Players.Where(avatar => avatar.Team == team).ToDictionary(static avatar => avatar, static avatar => avatar.PerformanceTracker?.GetScoreRank(isPlayers: false) ?? PTScoreRank.GetScore(0));

    /// <summary>The grade, whose reasons are written to the log.</summary>
    /// <param name="isPlayers">Less for a player who has left before the end.</param>
    public PTScoreRank GetScoreRank(bool isPlayers = true)
    {
        var rank = PTScoreRank.GetScore(GetScore(isPlayers));
        TQLog.Info(m_DebugData.Append("Rating: ").Append(rank.Rank).ToString());
        return rank;
    }

    public int GetScore(bool isPlayers = true)
    {
        m_DebugData.Clear();
        if (m_Conf == null)
        {
            TQLog.Error("Performance tracker RSD conf not found");
            return 0;
        }
        ExplainSums();
        float total = GetHarvestScore() + GetOffenseScore() + GetSupportOffensiveScore() + GetSupportDefensiveScore() + GetDefensiveScore();
        Explain("---");
        if (Get(EPTStat.DCCount) > 0)
        {
            Explain("DC Penalty -10%");
            total *= 1 - m_Conf.DCPenalty;
        }
        float afk = isPlayers ? Math.Min(Get(EPTStat.DurationAFK) * m_Conf.AFKPenaltyPerMin, 1) : 0;
        if (afk > 0) Explain($"AFK penalty -{(int)(afk * 100)}%");
        int score = (int)MathF.Floor(total * (1 - afk));
        Explain("");
        Explain($"SCORE={score}");
        return score;
    }

    public float GetHarvestScore()
    {
        Explain("HARVEST");
        return Part("EndOfMatchCrystal", m_Conf!.EoMCMult * m_Unit.CrystalCount, m_Conf.EoMCMaxScore)
            + Part("AllCrystalGathered", m_Conf.ACGMult * Get(EPTStat.CrystalsGainedFromAllSources) * AfterDeaths(m_Conf.ACGDeathPenalty), m_Conf.ACGMaxScore);
    }

    public float GetOffenseScore()
    {
        Explain("OFFENSIVE");
        return Part("Kills", KillScore(), m_Conf!.KillMaxScore) + Part("DamageDealt", m_Conf.DmgDealtMult * Get(EPTStat.DamageDealt), m_Conf.DmgDealtMaxScore);
    }

    public float GetSupportOffensiveScore() =>
        Part("HardCC", m_Conf!.HardCCMult * Get(EPTStat.DurationHardCC), m_Conf.HardCCMaxScore) + Part("Debuff", m_Conf.DebuffMult * Get(EPTStat.DurationDebuff), m_Conf.DebuffMaxScore);

    public float GetSupportDefensiveScore()
    {
        Explain("SUPPORT");
        return Part("Heal", c_HealMult * Get(EPTStat.Heal), c_SupportMaxScore) + Part("Buff", c_BuffMult * Get(EPTStat.DurationBuff), c_SupportMaxScore);
    }

    public float GetDefensiveScore()
    {
        Explain("DEFENSIVE");
        return Part("DamageAbsorbed", m_Conf!.DmgAbsorbedMult * Get(EPTStat.DamageAbsorbed) * AfterDeaths(m_Conf.DmgAbsorbedDeathPenalty), m_Conf.DmgAbsorbedMaxScore);
    }

    /// <summary>Less for who only gave the last blow, nothing without a blow.</summary>
    float KillScore()
    {
        float kills = Get(EPTStat.Kills), damage = Get(EPTStat.DamageDealt);
        if (kills <= 0 || damage <= 0) return 0;
        float ratio = m_Conf!.MinDmgPerKill * kills / damage;
        return m_Conf.KillMult * kills - (ratio > 1 ? ratio * m_Conf.KSPenalty : 0);
    }

    float AfterDeaths(float penalty) => 1 - penalty * Math.Min(m_Conf!.MaxDeaths, Get(EPTStat.Deaths));

    float Part(string label, float score, float most)
    {
        score = Math.Clamp(score, 0, most);
        Explain(string.Create(CultureInfo.InvariantCulture, $"{label}={score}"));
        return score;
    }

    void ExplainSums()
    {
        var stats = Enumerable.Range(0, (int)EPTStat.Count).Select(static stat => (EPTStat)stat).ToArray();
        string name = m_Unit.VoduzMaster.Live()?.Seat is { } seat ? seat.PlayerName : "Bot";
        Explain($"{name} PERFORMANCE TRACKER \n");
        Explain("EndOfMatchCrystal\t" + string.Join('\t', stats));
        Explain($"{m_Unit.CrystalCount}\t{string.Join('\t', stats.Select(stat => Get(stat).ToString(CultureInfo.InvariantCulture)))}\n");
    }

    void Explain(string line) => m_DebugData.Append(line).Append('\n');
}
