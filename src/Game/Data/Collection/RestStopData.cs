namespace PawBrawl.Data.Collection;

/// <summary>A place where buddies get their strength back.</summary>
public record struct RestStopData : IBaseData
{
    public string ID { get; set; }
    public string OwnerID { get; set; }
    public string DisplayName { get; set; }
    public string TypeID { get; set; }
}

/// <summary>The rules of a kind of such places: in each step a buddy gets back a part of its strength.</summary>
public record struct RestStopTypeData : IBaseData
{
    public string ID { get; set; }
    public string Name { get; set; }

    /// <summary>Buddies at the same time.</summary>
    public int SlotMax { get; set; }
    public TimeSpan RecoveryDuration { get; set; }
    public int RecoveryPoint { get; set; }
    public float RecoveryRatio { get; set; }

    public readonly int GetStaminaPerRecovery(BuddyData buddy) => Math.Max(1, (int)MathF.Ceiling(RecoveryRatio * buddy.StaminaMax + RecoveryPoint));

    public readonly TimeSpan GetFullRecoveryTime(BuddyData buddy) => RecoveryDuration * MathF.Ceiling((buddy.StaminaMax - buddy.Stamina) / (float)GetStaminaPerRecovery(buddy));

    /// <summary>Until it has all its strength; never below zero.</summary>
    public readonly TimeSpan GetRecoveryTimeleft(BuddyData buddy, DateTime now)
    {
        var left = GetFullRecoveryTime(buddy) - Elapsed(buddy, now);
        return left > TimeSpan.Zero ? left : TimeSpan.Zero;
    }

    /// <summary>What it has by now.</summary>
    public readonly int GetRecovingBuddyStamina(BuddyData buddy, DateTime now) =>
        buddy.RestStopID == null ? buddy.Stamina : buddy.Stamina + (int)Math.Min(buddy.StaminaMax - buddy.Stamina, Math.Floor(Elapsed(buddy, now) / RecoveryDuration) * GetStaminaPerRecovery(buddy));

    /// <summary>Not below zero, even if the device's clock was set back.</summary>
    static TimeSpan Elapsed(BuddyData buddy, DateTime now) => buddy.RestStopStartTime is { } start && start < now ? now - start : TimeSpan.Zero;
}
