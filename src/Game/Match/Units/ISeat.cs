using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Fighters;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>For whom an avatar fights: what it needs to know of him, and where its deeds are written.</summary>
public interface ISeat
{
    /// <summary>Those of the running match, as they were taken. Each adds and removes itself.</summary>
    internal static List<ISeat> Taken { get; } = [];

    PlayerRef Player { get; }
    string PlayerName { get; }
    bool IsBot { get; }
    AvatarSkinConfigData? SkinConfigData { get; }
    IReadOnlySet<string> CommsWheelItems { get; }

    Dictionary<EUnitType, BuddySlot> GetBuddiesTeam();
    PerformanceTracker GetPerformanceTracker(UnitNetworker unit);
    void AddKill(EUnitType unit);
    void AddDeath(EUnitType unit);
    void AddCrystal(EUnitType unit, int amount);
    void ReduceTotalCrystal(int amount);
}
