using MetaGames.VivuvevIvovaruva.ServerEntity;
using Newtonsoft.Json;
using PawBrawl.Data.Collection;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace MetaGames.VivuvevIvovaruva;

public delegate void GetCachedBAData(VivuvevIvovaruvaData data, bool isError);

/// <summary>What the services have said about the adventure, as its board reads it. Each visit brings it up to date.</summary>
public static class Server
{
    /// <summary>Steps of a cycle.</summary>
    public const int c_MaxTileCount = 56;

    static bool s_IsCycleIncreased;

    /// <summary>Whose tiles are kept.</summary>
    static string s_Player = "";

    /// <summary>The step that the player stands on.</summary>
    static int s_CachedCurrentTilePosition;

    /// <summary>None before the first answer.</summary>
    public static VivuvevIvovaruvaData? CurrentData { get; private set; }

    /// <summary>No move is left to be shown.</summary>
    public static bool HasPlayedAnimation { get; set; }
    public static bool IsFinishedGame { get; set; }

    /// <summary>All that the last move has brought.</summary>
    public static List<InventoryItemData>? ConsolidatedRewards { get; private set; }

    /// <exception cref="InvalidOperationException">It lacks a step or a cycle.</exception>
    public static void ReceiveAdvancementData(AdventureAdvancementData? record)
    {
        TQLog.Log("Server ReceiveAdvancementData: " + JsonConvert.SerializeObject(record));
        if (record == null) return;
        s_IsCycleIncreased = record.PreviousCycle < record.Cycle;
        var (cycle, previousCycle, step, previousStep) = (record.Cycle!.Value, record.PreviousCycle!.Value, record.Step!.Value, record.PreviousStep!.Value);
        var (previous, current) = (ToTile(previousCycle, previousStep), ToTile(cycle, step));
        HasPlayedAnimation = current == previous;
        s_CachedCurrentTilePosition = step;
        ConsolidatedRewards = record.Rewards;
        CurrentData = new VivuvevIvovaruvaData
        {
            PreviousTile = previous, CurrentTile = current, OriginPreviousTile = previousStep, OriginCurrentTile = step, Cycle = cycle, PreviousCycle = previousCycle,
        };
    }

    /// <summary>Keeps what lies on a cycle's tiles. What is known of a cycle stays, and one with a nameless reward is not taken.</summary>
    public static void SetCycleRewardsData(AdventureCycleRewardsData? record)
    {
        // What lies on the tiles depends on what a player owns, so another player's are forgotten.
        if (s_Player != ClientPlayFabManager.PlayFabId) DataManager.RemoveTableArray<VivuvevIvovaruvaTileData>();
        s_Player = ClientPlayFabManager.PlayFabId;
        if (record == null || DataManager.GetTableArray<VivuvevIvovaruvaTileData>().Any(table => table.Cycle == record.Cycle)) return;
        var items = new List<VivuvevIvovaruvaTileItemDetails>();
        foreach (var reward in record.Rewards ?? [])
        {
            if (reward.FriendlyId == null)
            {
                TQLog.Error("reward friendly id null");
                return;
            }
            items.Add(new(reward.Step ?? 0, reward.FriendlyId, reward.Amount ?? 0));
        }
        DataManager.SetData(new VivuvevIvovaruvaTileData { ID = Guid.NewGuid().ToString(), Cycle = record.Cycle ?? 0, TileItemDetails = [.. items] });
    }

    /// <summary>Takes the position from a cycle's table instead of an advancement.</summary>
    public static void SetCycleTileData(AdventureCycleRewardsData record)
    {
        TQLog.Log(JsonConvert.SerializeObject(record));
        int cycle = record.Cycle!.Value, current = ToTile(cycle, record.Step!.Value);
        int previousCycle = s_IsCycleIncreased ? record.PreviousCycle!.Value : cycle, previous = ToTile(previousCycle, record.PreviousStep!.Value);
        if (CurrentData is { } known) HasPlayedAnimation = current == known.CurrentTile && cycle == known.Cycle && previous >= current;
        TQLog.Log($"Prev: {previous}; Current: {current}");
        CurrentData = new VivuvevIvovaruvaData { ID = Guid.NewGuid().ToString(), PreviousTile = previous, CurrentTile = current, Rewards = [], Cycle = cycle, PreviousCycle = previousCycle };
    }

    public static void ResetLocalTileData()
    {
        if (CurrentData is { } data) CurrentData = data with { PreviousTile = 0, CurrentTile = s_CachedCurrentTilePosition };
        ConsolidatedRewards = null;
    }

    /// <summary>Calls back at once. There must have been an advancement.</summary>
    public static void GetCachedBAData(GetCachedBAData callback) => callback(CurrentData!.Value, isError: false);

    static int ToTile(int cycle, int step) => step + cycle * c_MaxTileCount;
}
