using System.Globalization;
using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>Writes down what bots spend a match on, whom their blows meet, and on how many rivals they use their ultimates.</summary>
sealed class BotDiary
{
    /// <summary>Whoever is so near may be met by an ultimate.</summary>
    const float c_Near = 9, c_Beside = 4;

    readonly Dictionary<string, double> m_Sums = [];
    readonly Dictionary<VoduzNetworker, float> m_Charges = [];
    readonly HashSet<UnitNetworker> m_Heard = [];
    readonly DanceWatch m_Dances = new();

    /// <summary>What, and how much of it all bots came to.</summary>
    public string[] Lines =>
    [
        .. m_Sums.OrderBy(entry => entry.Key).Select(entry => string.Create(CultureInfo.InvariantCulture, $"{entry.Key};{entry.Value}")),
        .. m_Dances.Dances.CountBy(what => what).Select(dance => $"times that it danced on the spot, {dance.Key};{dance.Value}"),
    ];

    public void Look(double seconds)
    {
        m_Dances.Look();
        foreach (var unit in UnitNetworker.Units)
            if (m_Heard.Add(unit)) unit.OnDamaged += (damage, attacker, _) => { if (attacker is VoduzNetworker) Add($"damage to {unit.PBType}", damage); };
        foreach (var bot in VoduzBotBaseApp.Instances)
        {
            var (blackboard, avatar) = (bot.BotBlackboard, bot.BotBlackboard.VoduzNetworker);
            if (avatar.Killed) continue;
            Add($"seconds {blackboard.BotMission}", seconds);
            if (avatar.IsInvisible) Add("seconds unseen", seconds);
            if (bot.Buddies.Count(EBuddyInvokerUIState.Recall) == 0 && bot.Buddies.Count(EBuddyInvokerUIState.Invocation) > 0) Add("seconds without a buddy though one was ready", seconds);
            if (blackboard.BotMission is not (EBotMissionState.Attack or EBotMissionState.Flee) && avatar.CooldownController!.GetRemainingTime(EVoduzActionInput.Attack) <= 0
                && blackboard.OpponentPlayersInSight.Exists(rival => rival != null && Vector3.Distance(rival.Object.Position, avatar.Object.Position) < c_Beside)) Add("seconds beside a rival without a blow", seconds);
            if (m_Charges.GetValueOrDefault(avatar) >= avatar.UltimateChargeCost && avatar.UltimateCharge < avatar.UltimateChargeCost / 2)
                Add($"ultimates with {Math.Min(2, blackboard.AllOpponents.Count(rival => !rival.Killed && Vector3.Distance(rival.Object.Position, avatar.Object.Position) < c_Near))} rivals near", 1);
            m_Charges[avatar] = avatar.UltimateCharge;
        }
    }

    void Add(string what, double amount) => m_Sums[what] = m_Sums.GetValueOrDefault(what) + amount;
}
