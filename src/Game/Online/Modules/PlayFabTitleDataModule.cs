using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

public sealed class PlayFabTitleDataModule : PlayFabTextModule<PlayFabTitleData>
{
    public override string Name => "Title Data";

    protected override Task<TextData> Request() => new GetTitleData().Ask();

    /// <summary>Settings of a moment ago are better than none.</summary>
    protected override PlayFabTitleData AfterFailure(PlayFabTitleData? held)
    {
        IsDataReady = true;
        return held ?? new();
    }
}
