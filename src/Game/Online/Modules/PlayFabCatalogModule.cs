using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Data.Skins;

namespace PawBrawl.Online.Modules;

/// <summary>Every item that the game knows.</summary>
public sealed class PlayFabCatalog
{
    const string c_Shop = "shop";

    public CatalogItemManager CatalogItemManager { get; } = new();
    public SkinCatalog SkinCatalog { get; } = new();

    /// <summary>The day, by universal time, whose deals the shops hold.</summary>
    public DateOnly Day { get; set; }

    /// <summary>Entries that are known already stay as they are, but for shops: what those sell changes every day.</summary>
    public void Refresh(List<BackendCatalogItem> items)
    {
        Day = DateOnly.FromDateTime(ServicesClock.Now.UtcDateTime);
        foreach (var entry in items)
            if (CatalogItemManager.GetItemByID(entry.Id) is not { } known) CatalogItemData.NewCatalogItem(entry)?.RegisterToManager();
            else if (known.ItemType == c_Shop) known.SetCatalogItem(entry);
    }

    public void Reset()
    {
        foreach (var item in CatalogItemManager.GetAll()) item.Dispose();
    }
}

public sealed class PlayFabCatalogModule : PlayFabPagedModule<PlayFabCatalog, BackendCatalogItem>
{
    public override string Name => "Catalog";

    protected override HostedRequest<ItemPage<BackendCatalogItem>> PageRequest(string? continuationToken) =>
        new SearchItems(continuationToken, HostedProtocol.c_LongestPage, "images", DisplayHelper.CurrentCultureInfo.Name);

    protected override PlayFabCatalog Build(List<BackendCatalogItem> answer, PlayFabCatalog? held)
    {
        held ??= new PlayFabCatalog();
        held.Refresh(answer);
        return held;
    }

    protected override void Reset(PlayFabCatalog data) => data.Reset();
}
