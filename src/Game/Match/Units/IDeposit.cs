namespace PawBrawl.Match.Units;

/// <summary>Something with crystals to be mined.</summary>
public interface IDeposit
{
    /// <summary>How many are left.</summary>
    int Capacity { get; }

    /// <summary>For the host.</summary>
    void CollectCrystal(int quantity);

    /// <summary>Shows, on this peer alone, how the crystals of a blow fly to who struck.</summary>
    void ShowHarvest(UnitNetworker collector);
}
