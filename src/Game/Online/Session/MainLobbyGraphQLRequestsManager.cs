using Tarvo.Data.PawBrawl;

namespace PawBrawl.Online.Session;

/// <summary>What the game's screens ask the services about players.</summary>
public static class MainLobbyGraphQLRequestsManager
{
    /// <summary>What others may know of a player. Nothing is called back for one whom the services do not know, or when they do not answer.</summary>
    public static async void QueryGetPublicProfile(string playerID, Action<PublicProfileData> callBack)
    {
        if (GraphQLManagerPawBrawl.Instance?.Query is not { } query || GraphQLManagerPawBrawl.UserAuthInputData is not { } auth) return;
        try
        {
            var found = (await query.PlayerProfileGetPublicProfiles([playerID], auth).ToEnumerable()).ToList();
            if (found.Count == 1) callBack(found[0]);
            else TQLog.Error("Error QueryGetPublicProfile, profile list incorrect");
        }
        catch (Exception e) { TQLog.Error($"Exception SendGetPublicPlayersProfile. {RequestFault.Describe(e)}"); }
    }
}
