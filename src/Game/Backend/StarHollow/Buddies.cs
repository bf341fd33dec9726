/*
 * Holds the buddy record, its enums and the paged form in which GetMyBuddies answers: a connection
 * holds edges, and each edge holds one buddy as its node.
 */
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.StarHollow;

public sealed class BuddyData : Entity
{
    /// <summary>
    /// Json.NET prefers this constructor to the one with an id, then sets the properties.
    /// </summary>
    public BuddyData() { }

    public BuddyData(ID id) : base(id) { }

    public ID? Owner { get; set; }
    public EBuddySpecies? Species { get; set; }
    public EBuddyEvolutionLevel? EvolutionLevel { get; set; }
    public int? GrowthPoints { get; set; }
    public int? Energy { get; set; }
    public float? Fullness { get; set; }
}

public sealed class BuddyConnectionData
{
    public int? TotalCount { get; set; }
    public List<BuddyEdgeData>? Edges { get; set; }
    public PageInfoData? PageInfo { get; set; }
}

public sealed class BuddyEdgeData
{
    public BuddyData? Node { get; set; }
    public string? Cursor { get; set; }
}

/// <summary>
/// COUNT stays last so that it equals the number of species before it, here 8.
/// </summary>
public enum EBuddySpecies { REDURUZA, VIVERUZ, VUZIZO, RIDAZOV, RIDEV, FLUFFKIN, RAVOZU, VEROVO, COUNT }

public enum EBuddyEvolutionLevel { BABY, CHILD, TEEN, YOUTH, ADULT, COUNT }
