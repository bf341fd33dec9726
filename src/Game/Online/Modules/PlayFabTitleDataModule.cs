/*
 * Loads the settings common to all players and, with each successful build, replaces the shared
 * starter pack items, with null if the answer has none.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Loadouts;

namespace PawBrawl.Online.Modules;

public sealed class PlayFabTitleDataModule : PlayFabTextModule<PlayFabTitleData>
{
    public override string Name => "Title Data";

    protected override Task<TextData> Request() => new GetTitleData().Ask();

    protected override PlayFabTitleData Build(TextData answer, PlayFabTitleData? held)
    {
        var data = base.Build(answer, held);
        StarterPackItemsData.Current = data.StarterPackItems;
        return data;
    }

    /// <summary>Settings of a moment ago are better than none.</summary>
    protected override PlayFabTitleData AfterFailure(PlayFabTitleData? held)
    {
        // Refresh has set it to false, yet kept or default settings count as ready.
        IsDataReady = true;
        return held ?? new();
    }
}
