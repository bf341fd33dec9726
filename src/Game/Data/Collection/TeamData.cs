namespace PawBrawl.Data.Collection;

public record struct TeamData : IBaseData
{
    public string ID { get; set; }
    public string OwnerID { get; set; }
    public string DisplayName { get; set; }

    /// <summary>Its place among its owner's teams.</summary>
    public int TeamOrder { get; set; }
}

/// <summary>A buddy's place in a team.</summary>
public record struct TeamBuddyLinkData : IBaseData
{
    public string ID { get; set; }
    public string TeamID { get; set; }
    public string BuddyID { get; set; }
    public int BuddyOrder { get; set; }
}
