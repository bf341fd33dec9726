namespace PawBrawl.Data.Collection;

/// <summary>All creatures of one player. Waits for its first user; they are kept one by one.</summary>
public sealed class PlayerBuddiesData : List<BuddyData>
{
    public string ID { get; set; } = "";
}
