using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

public sealed class BattleStartInputData
{
    public string? BattleId { get; set; }
    public List<ID>? Players { get; set; }
}

/// <summary>What a match server reports at a match's end; players stand team by team.</summary>
public sealed class BattleOutcomeInputData
{
    public List<List<BattlePlayerInputData>>? Players { get; set; }
    public List<CharactersDataData>? Characters { get; set; }
    public string? WinningTeam { get; set; }
    public string? MatchType { get; set; }
    public string? BattleId { get; set; }
    public string? MatchEndTime { get; set; }

    /// <summary>Percent of its time for which a match went on that anybody can join: it brings no more than that. None for others.</summary>
    public int? Lasted { get; set; }
}

public sealed class BattlePlayerInputData
{
    public ID? MarketplaceId { get; set; }
    public ID? PlayerId { get; set; }
    public int? NumberOfCrystals { get; set; }
    public int? MmrChange { get; set; }
    public int? PerformanceScore { get; set; }

    /// <summary>He was not there at the end: a loss counts, and he earns nothing.</summary>
    public bool? HasLeft { get; set; }

    /// <summary>The others had to wait for him before the fight, until their time was up.</summary>
    public bool? WasLate { get; set; }
}

/// <summary>One character's figures of a match.</summary>
public sealed class CharactersDataData
{
    public ID? Id { get; set; }
    public string? Team { get; set; }
    public string? BuddyFriendlyId { get; set; }
    public string? BuddySkinId { get; set; }
    public string? BuddyType { get; set; }
    public List<string>? FashionItemsEquipped { get; set; }
    public int? MeleeDamageDealt { get; set; }
    public int? RangedDamageDealt { get; set; }
    public int? CrystalsCollected { get; set; }
    public int? CrystalsLostOnDeath { get; set; }
    public int? Kills { get; set; }
    public int? KnockoutPlayer { get; set; }
    public int? KnockoutBuddy { get; set; }
    public int? Deaths { get; set; }
    public float? HealingReceived { get; set; }
    public float? HealingDealt { get; set; }
    public float? TimeSpentInWater { get; set; }
    public float? StunAppliedDuration { get; set; }
    public int? DamageAbsorbed { get; set; }
    public int? PowerUpsPickedUpCount { get; set; }
    public int? MeleeDamageDealtWhileInvisible { get; set; }
    public int? RangedDamageDealtWhileInvisible { get; set; }
    public int? KnockBackDealtCount { get; set; }
    public float? DistanceTraveled { get; set; }
    public int? CrystalsStolen { get; set; }
    public int? KillsWhileInWater { get; set; }
    public bool? GameCompleted { get; set; }
    public float? BuddyDeploymentCount { get; set; }
    public float? TimeSpentEngagedInCombat { get; set; }
    public float? TimeSpentEngagedInCombatInWater { get; set; }
    public float? UltimateCharged { get; set; }
    public int? UltimateUsedCount { get; set; }
}

public sealed class PlayersRewardsData
{
    public List<PlayerRewardsData>? Players { get; set; }
}

public sealed class PlayerRewardsData : IRewards
{
    public string? PlayerId { get; set; }
    public List<InventoryItemData>? Rewards { get; set; }
}
