using PawBrawl.Data.Collection;
using Tarvo.Data.PawBrawl;

namespace MetaGames.VivuvevIvovaruva.ServerEntity;

/// <summary>From where to where the services have moved the player. Tiles are counted through all cycles, steps within theirs.</summary>
public record struct VivuvevIvovaruvaData
{
    public string? ID { get; set; }
    public int PreviousTile { get; set; }
    public int CurrentTile { get; set; }
    public int OriginPreviousTile { get; set; }
    public int OriginCurrentTile { get; set; }
    public List<InventoryItemData>? Rewards { get; set; }
    public int Cycle { get; set; }
    public int PreviousCycle { get; set; }
}

/// <summary>What lies on the tiles of one cycle.</summary>
public record struct VivuvevIvovaruvaTileData : IRunData
{
    public string ID { get; set; }
    public int Cycle { get; set; }
    public VivuvevIvovaruvaTileItemDetails[] TileItemDetails { get; set; }
}

/// <param name="TilePosition">The step within the cycle.</param>
/// <param name="Item">Friendly id; "None" for a tile without anything.</param>
public readonly record struct VivuvevIvovaruvaTileItemDetails(int TilePosition, string? Item, int ItemQty)
{
    public static VivuvevIvovaruvaTileItemDetails Empty => new(0, nameof(ETileItems.None), 0);
}
