using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;

namespace PawBrawl.Online.Modules;

/// <summary>Every item that the game knows.</summary>
public sealed class PlayFabCatalog
{
    public CatalogItemManager CatalogItemManager { get; } = new();
    public SkinCatalog SkinCatalog { get; } = new();

    /// <summary>Entries that are known already stay as they are.</summary>
    public void Refresh(List<BackendCatalogItem> items)
    {
        foreach (var entry in items)
            if (!CatalogItemManager.HasItemByID(entry.Id)) CatalogItemData.NewCatalogItem(entry)?.RegisterToManager();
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
        new SearchItems(continuationToken, c_ItemPerRequest, "images", DisplayHelper.CurrentCultureInfo.Name);

    protected override PlayFabCatalog Build(List<BackendCatalogItem> answer, PlayFabCatalog? held)
    {
        held ??= new PlayFabCatalog();
        held.Refresh(answer);
        return held;
    }

    protected override void Reset(PlayFabCatalog data) => data.Reset();
}
