using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

/// <summary>A module whose data come in pages. Its records are made once and filled again for each player.</summary>
public abstract class PlayFabPagedModule<T, TItem> : PlayFabModule<T, List<TItem>> where T : class, new()
{
    protected override EPlayFabError ErrorCode => EPlayFabError.CatalogBadRequest;

    protected abstract HostedRequest<ItemPage<TItem>> PageRequest(string? continuationToken);
    protected abstract void Reset(T data);

    /// <summary>The pages follow each other in another thread, without waiting for a frame each.</summary>
    protected override Task<List<TItem>> Request()
    {
        var first = PageRequest(null);
        return Task.Run(async () =>
        {
            var page = await first.Ask();
            var items = page.Items;
            while (page.ContinuationToken is { } token)
            {
                page = await PageRequest(token).Ask();
                items.AddRange(page.Items);
            }
            return items;
        });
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
