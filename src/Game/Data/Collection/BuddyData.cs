using PawBrawl.Data.Creatures;

namespace PawBrawl.Data.Collection;

/// <summary>A creature that somebody has caught.</summary>
public record struct BuddyData : IBaseData, IMonsterData
{
    public string ID { get; set; }

    /// <summary>The player's id.</summary>
    public string OwnerID { get; set; }
    public EBuddyFamilly Familly { get; set; }
    public EBuddyDiet Diet { get; set; }
    public EBuddyMovement Movement { get; set; }
    public string DisplayName { get; set; }
    public EBuddy Species { get; set; }

    /// <summary>From which it derives; itself for most.</summary>
    public EBuddy RootSpecies { get; set; }
    public int Stamina { get; set; }
    public int StaminaMax { get; set; }
    public int Age { get; set; }
    public float SpawnRate { get; set; }

    /// <summary>Where it rests; none when it does not.</summary>
    public string? RestStopID { get; set; }
    public DateTime? RestStopStartTime { get; set; }

    /// <summary>Names of its variants, parted by commas.</summary>
    public string Skins { get; set; }
}

/// <summary>A raid boss.</summary>
public record struct BossData : IBaseData, IMonsterData
{
    public string ID { get; set; }
    public string DisplayName { get; set; }
    public EBoss Species { get; set; }
}
