/*
 * Holds the login data for the second backend: initialization empties it, and the login callback
 * fills it with device id and session ticket.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Services.Platform;
using Tarvo.Data.StarHollow;

namespace PawBrawl.Online.Session;

/// <summary>The way to the sister game's backend, which knows the lands.</summary>
public sealed class GraphQLManagerStarHollow : GraphQLManager<QueryContext, MutationContext>
{
    public static GraphQLManagerStarHollow? Instance => Find<GraphQLManagerStarHollow>();

    public UserAuthInputData? UserAuthInputData { get; private set; }

    public override void Initialize()
    {
        UserAuthInputData = null;
        base.Initialize();
    }

    /// <summary>
    /// The ticket of PlayFabAuthService wins; only when that is null, as after its Logout, is
    /// ClientPlayFabManager's used.
    /// </summary>
    protected override void OnLoginSuccess(LoginResult? success) =>
        UserAuthInputData = new UserAuthInputData { DeviceId = Device.UniqueIdentifier, SessionTicket = PlayFabAuthService.SessionTicket ?? ClientPlayFabManager.UserAuthInputData?.SessionTicket };
}
