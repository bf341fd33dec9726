using PawBrawl.Data.Collection;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>The buddies on the field, each once.</summary>
public sealed class BattleAreaData
{
    readonly Dictionary<string, BattleBuddyData> m_DeployedBuddies = [];

    public IReadOnlyDictionary<string, BattleBuddyData> DeployedBuddies => m_DeployedBuddies;

    /// <summary>None, with an error in the log, for one that is there already.</summary>
    public BattleBuddyData? DeployBuddy(TeamBattleData team, BuddyData buddy)
    {
        if (Contain(buddy))
        {
            TQLog.Error($"Buddy {buddy.ID} is already on the battle area");
            return null;
        }
        return m_DeployedBuddies[buddy.ID] = new(team, buddy);
    }

    public bool Contain(BuddyData buddy) => m_DeployedBuddies.ContainsKey(buddy.ID);
    public BattleBuddyData? GetBattleBuddy(BuddyData buddy) => m_DeployedBuddies.GetValueOrDefault(buddy.ID);

    public bool KillBuddy(BuddyData buddy)
    {
        if (m_DeployedBuddies.Remove(buddy.ID)) return true;
        TQLog.Error($"Buddy {buddy.ID} is NOT on the battle area");
        return false;
    }
}
