using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

/// <summary>What the game keeps with the services for its player, as texts by key.</summary>
public sealed class PlayFabUserDataModule : PlayFabModule<UserData, UserData>
{
    public override string Name => "User Data";

    protected override Task<UserData> Request() => new GetUserData().Ask();
    protected override UserData Build(UserData answer, UserData? held) => answer;
    protected override UserData AfterFailure(UserData? held) => new([]);
}
