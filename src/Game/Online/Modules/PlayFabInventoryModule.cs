/*
 * Turns the stacks a player owns into item records, each joined to its catalog entry, so the
 * catalog must be built before the inventory. The module's base gathers all pages, then Build
 * hands them to one PlayFabInventory that is made once and filled again. Stacks whose id the
 * catalog lacks get no record and are sent to the services in the background.
 */
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Modules;

/// <summary>Everything that the player owns.</summary>
public sealed class PlayFabInventory
{
    public InventoryItemManager InventoryItemManager { get; } = new();
    public SkinInventory SkinInventory { get; } = new();

    /// <summary>Puts these stacks in place of all that was there.</summary>
    public void Refresh(List<BackendInventoryItem> items)
    {
        // Checked before Reset, so a missing catalog leaves the old records in place; the module's
        // base turns the exception into an error.
        var catalog = CatalogItemManager.Current ?? throw new InvalidOperationException("Can't initialize inventory if catalog is not initialized");
        Reset();
        foreach (var stack in items)
            if (catalog.GetItemByID(stack.Id) is { } item) Data.Items.InventoryItemData.NewInventoryItem(stack, item, 0)?.RegisterToManager();
        SkinInventory.PopulateWithBaseSkins();
        // Picks by catalog id alone: a stack with a known item for which NewInventoryItem gives
        // null is not reported.
        ReportUnknown([.. items.Where(stack => !catalog.HasItemByID(stack.Id))]);
    }

    public void Reset()
    {
        foreach (var item in InventoryItemManager.GetAll()) item.Dispose();
    }

    /// <summary>The services remove what their catalog has lost; what only this game cannot read stays the player's.</summary>
    static async void ReportUnknown(List<BackendInventoryItem> stacks)
    {
        if (stacks.Count == 0 || GraphQLManagerPawBrawl.Instance?.Mutation is not { } context || ClientPlayFabManager.UserAuthInputData is not { } auth) return;
        string names = string.Concat(stacks.Select(stack => $"({stack.Id}, {stack.StackId}), "));
        try
        {
            // Parts go one after the other, and the first that fails ends the loop. The catch is
            // needed because no caller can catch what an async void method throws.
            foreach (var part in GraphQLHelper.SubdiviseItems(stacks).Where(part => part.Count > 0))
                await context.UserCheckInventoryItems(auth, [.. part.Select(stack => new CheckInventoryItemData { Id = stack.Id, StackId = stack.StackId })]).ToItem();
            TQLog.Log("Playfab", "[Playfab] Inventory items removed : " + names);
        }
        catch (Exception e)
        {
            TQLog.Error($"[Playfab] Error when removing Inventory items : {names}\n{RequestFault.Describe(e)}");
        }
    }
}

public sealed class PlayFabInventoryModule : PlayFabPagedModule<PlayFabInventory, BackendInventoryItem>
{
    public override string Name => "Inventory";

    protected override HostedRequest<ItemPage<BackendInventoryItem>> PageRequest(string? continuationToken) => new GetInventoryItems(continuationToken, HostedProtocol.c_LongestPage);

    protected override PlayFabInventory Build(List<BackendInventoryItem> answer, PlayFabInventory? held)
    {
        held ??= new PlayFabInventory();
        held.Refresh(answer);
        return held;
    }

    protected override void Reset(PlayFabInventory data) => data.Reset();
}
