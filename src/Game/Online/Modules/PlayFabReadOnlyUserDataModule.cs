/*
 * Fetches the player's read-only texts, from which the base builds a new record each time.
 */
using PawBrawl.Backend.Hosted;

namespace PawBrawl.Online.Modules;

public sealed class PlayFabReadOnlyUserDataModule : PlayFabTextModule<PlayFabReadOnlyUserData>
{
    public override string Name => "Read Only User Data";

    protected override Task<TextData> Request() => new GetUserReadOnlyData().Ask();
}
