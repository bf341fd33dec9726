/*
 * Makes and removes the lands in sight, so that m_IdxToLand holds those around the player's cell.
 * Each new origin drops the surplus lands first, then builds the missing ones from the records
 * that OverworldLandQueryManager gives at once. A record that learns its biome later raises
 * OnUpdated, and its land is built anew. An entry in m_IdxToLand and the subscription to its
 * record come and go together.
 */
using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Services;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Modes.Overworld.Lands;

public sealed partial class OverworldManager
{
    /// <summary>Where a cell's land stands, seen from this object.</summary>
    public Vector3 ComputeRelativePos(HexCell index) => H3Helper.GetLandCoord(index) * m_UniformScale;

    public static string GetLandInfo(HexCell index) => $"{index}\n{H3Helper.GetCellLocalIJKCoord(index)}\n";

    /// <summary>
    /// Works on a copy of the keys, since RemoveLand changes the dictionary during the walk.
    /// </summary>
    public void ClearLands() => RemoveLands([.. m_IdxToLand.Keys]);

    /// <summary>
    /// Needs H3Helper.Init for this origin first, because ComputeRelativePos builds on it.
    /// </summary>
    void GenerateOverworldAroundOriginCell(HexCell origin)
    {
        var disk = new HexCell[HexCell.DiskSize(m_VisibleNeighbourDist)];
        // Disk returns how many cells it filled, fewer near a pentagon; the rest of the buffer
        // must not count as wanted.
        var wanted = disk[..origin.Disk(m_VisibleNeighbourDist, disk)].ToHashSet();
        // Behind a pentagon land has another place than before.
        var surplus = m_IdxToLand.Where(shown => !wanted.Contains(shown.Key) || shown.Value == null || shown.Value.Object.LocalPosition.XZ() != ComputeRelativePos(shown.Key).XZ()).Select(static shown => shown.Key).ToList();
        // Listed before the removal: afterwards misplaced cells would be found by both halves and
        // built twice.
        var missing = wanted.Where(cell => !m_IdxToLand.ContainsKey(cell)).Concat(surplus.Where(wanted.Contains)).ToList();
        RemoveLands(surplus);
        AddLands(missing);
        // An answer may have been lost; nobody flies under clouds for ever.
        if (m_IdxToLand.Where(static shown => shown.Value.LandData.Biome == null).Select(static shown => shown.Key).ToList() is { Count: > 0 } unknown) OverworldLandQueryManager.Instance.QueryLands(unknown);
    }

    void AddLands(List<HexCell> cells)
    {
        if (cells.Count == 0) return;
        foreach (var land in OverworldLandQueryManager.Instance.QueryLands(cells)) AddLand(land);
        TQLog.Log(c_Log, $"added lands: {cells.Count}");
    }

    void AddLand(LandData data)
    {
        var cell = data.H3Index!.Value;
        // The record's id seeds the random choice, so a land built anew with the same biome looks
        // the same. Without a ground nothing is entered, and the cell counts as missing next time.
        if (m_LandGenerator!.GenerateLand(data.Id.ToString(), data, ComputeRelativePos(cell), cell.Center, Object) is not { } land) return;
        if (m_ShowLandInfo && m_LandInfo != null)
        {
            m_LandInfo.Copy(land.Object);
            land.Info = GetLandInfo(cell);
        }
        if (!m_RelocateToOriginLand) Helpers.MakeStaticHierarchy(land.Object);
        m_IdxToLand[cell] = land;
        data.OnUpdated += OnLandUpdated;
        // Comes last, so listeners already find the land by its cell.
        OnLandAdded?.Invoke(land);
    }

    void RemoveLands(List<HexCell> cells)
    {
        foreach (var cell in cells) RemoveLand(cell);
        if (cells.Count > 0) TQLog.Log(c_Log, $"removed lands: {cells.Count}");
    }

    void RemoveLand(HexCell cell)
    {
        if (!m_IdxToLand.Remove(cell, out var land)) return;
        // The record may outlive its land in the cache, so it is let go even when the land's
        // object is gone.
        land.LandData.OnUpdated -= OnLandUpdated;
        if (land != null) land.Object.Destroy();
    }

    /// <summary>More is known of a land: it may have to look different.</summary>
    void OnLandUpdated(Entity entity)
    {
        if (entity is not LandData { H3Index: { } cell } data)
        {
            TQLog.Error("OverworldManager.OnLandUpdated - entity is not a LandData");
            return;
        }
        // A record going from no biome to WATER gets past this; news that leaves the biome alone
        // rebuilds nothing.
        if (GetLandFromIndex(cell).Live()?.Biome == data.Biome) return;
        RemoveLand(cell);
        AddLand(data);
    }
}
