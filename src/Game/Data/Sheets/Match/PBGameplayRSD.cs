namespace PawBrawl.Data.Sheets.Match;

/// <summary>What tunes the arena match. Times are seconds.</summary>
public sealed class PBGameplayRSD : SingleRowRSD<PBGameplayRSD>, ISheet
{
    static string ISheet.Sheet => "PBGameplay";

    /// <summary>How far from the avatar a buddy can be called.</summary>
    [Within(0.1, 100)] public float BuddyInvocationDistanceMax { get; set; }
    [Within(1, 10000)] public float VoduzMaxHealth { get; set; }

    /// <summary>The share of life that counts as low.</summary>
    [Within(0, 1)] public float VoduzLowHealth { get; set; }
    [Within(0, 10000)] public float VoduzMaxShield { get; set; }

    /// <summary>Degrees around the aim in which a target is found by itself.</summary>
    [Within(0, 360)] public int VoduzTargetingAngleRange { get; set; }
    [Within(0, 120)] public float VoduzRespawnTime { get; set; }

    /// <summary>The share of its crystals that a knocked-out unit loses.</summary>
    [Within(0, 1)] public float KillDropFactor { get; set; }
    public float CrystalPickupLifeTime { get; set; }
    public float CrystalPickupLifeTimeFX { get; set; }

    [Within(0, 100)] public float Ultimate_ChargePerSecond { get; set; }
    [Within(0, 1000)] public float Ultimate_ChargeOnRespawn { get; set; }

    /// <summary>Damage, and crystals, that give one charge.</summary>
    [Within(0.1, 1000)] public float Ultimate_DamageDealtByCharge { get; set; }
    [Within(0.1, 1000)] public float Ultimate_HarvestQuantityByCharge { get; set; }

    /// <summary>A second more, for who hits or is hit.</summary>
    [Within(0, 100)] public float Ultimate_ChargeWhenFighterEngaged { get; set; }
    public int CrunchTimeDuration { get; set; }

    /// <summary>How long a buddy's button shows the knock-out, and by how much the rest then takes longer.</summary>
    [Within(0, 60)] public float BuddyKODuration { get; set; }
    [Within(0, 10)] public float BuddyKOCooldownFactor { get; set; }
    [Within(0, 60)] public float CrystalReboundDelay { get; set; }
    [Within(0, 60)] public float ExcitedDuration { get; set; }

    /// <summary>A hidden unit stays in sight at least this long.</summary>
    [Within(0, 60)] public float RevealDuration { get; set; }

    /// <summary>Who just hid by a spell cannot be revealed for this long.</summary>
    [Within(0, 60)] public float InvisibilitySpellImmunityDuration { get; set; }
    public bool SaveBattlePassMissionProgressionForDisconnectedPlayer { get; set; }
}
