using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

/// <summary>A module whose data come in pages. Its records are made once and filled again for each player.</summary>
public abstract class PlayFabPagedModule<T, TItem> : PlayFabModule<T, List<TItem>> where T : class, new()
{
    protected const int c_ItemPerRequest = 50;

    protected override EPlayFabError ErrorCode => EPlayFabError.CatalogBadRequest;

    protected abstract Task<ItemPage<TItem>> Request(string? continuationToken);
    protected abstract void Reset(T data);

    protected override async Task<List<TItem>> Request()
    {
        var items = new List<TItem>();
        string? token = null;
        do
        {
            var page = await Request(token);
            items.AddRange(page.Items);
            token = page.ContinuationToken;
        }
        while (token != null);
        return items;
    }

    public override void Clear()
    {
        var data = Data;
        base.Clear();
        if (data != null) Reset(data);
        Data = data;
    }

    protected override T AfterFailure(T? held) => held ?? new();
}
