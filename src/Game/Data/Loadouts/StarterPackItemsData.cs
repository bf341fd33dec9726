namespace PawBrawl.Data.Loadouts;

/// <summary>What new players start with, by friendly ids; from the title's settings.</summary>
public sealed class StarterPackItemsData
{
    /// <summary>None before the settings are there.</summary>
    public static StarterPackItemsData? Current { get; set; }

    public List<string>? Buddies { get; set; }
    public List<string>? Weapons { get; set; }
    public List<string>? Ultimates { get; set; }
    public List<string>? InGameCommunication { get; set; }
}
