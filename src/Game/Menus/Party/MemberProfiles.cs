using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Party;

/// <summary>What the services know of the party's members: their names, and what they wear, of which this program takes a portrait.</summary>
sealed class MemberProfiles
{
    /// <summary>Seconds for which a player's profile is not asked for again, however often he comes, goes or changes sides.</summary>
    const double c_ProfileLasts = 10;

    const int c_MostProfiles = 20;

    readonly Dictionary<string, (double Asked, Task<PublicProfileData?> Answer)> m_Profiles = [];

    /// <returns>Empty for who is no player any more, and none when the services do not answer.</returns>
    public async Task<string?> AskName(string playFabId)
    {
        if (GraphQLManagerPawBrawl.UserAuthInputData == null) return null;
        try { return (await ProfileOf(playFabId))?.PlayFabDisplayName ?? ""; }
        catch (Exception e)
        {
            TQLog.Warning($"The name of {playFabId} is not known: {RequestFault.Describe(e)}");
            return null;
        }
    }

    /// <param name="onSuccess">Not called when the services do not answer.</param>
    public async void TakePortrait(string playFabId, Action<Sprite?> onSuccess)
    {
        if (GraphQLManagerPawBrawl.UserAuthInputData == null) return;
        try { PhotoBooth.CreateAvatarPhotoBooth((await ProfileOf(playFabId))?.AvatarSkyn is { } skin ? new AvatarSkinConfigData(skin.ToString()) : AvatarSkinConfigData.GenerateDefaultSkin(), onSuccess); }
        catch (Exception e) { TQLog.Warning($"The portrait of {playFabId} cannot be taken: {RequestFault.Describe(e)}"); }
    }

    Task<PublicProfileData?> ProfileOf(string playFabId)
    {
        double now = World.Clock.RealTime;
        if (m_Profiles.TryGetValue(playFabId, out var known) && now < known.Asked + c_ProfileLasts) return known.Answer;
        if (m_Profiles.Count >= c_MostProfiles) m_Profiles.Clear();
        var answer = Ask();
        m_Profiles[playFabId] = (now, answer);
        return answer;

        async Task<PublicProfileData?> Ask() => GraphQLManagerPawBrawl.Instance?.Query is { } context && GraphQLManagerPawBrawl.UserAuthInputData is { } auth
            ? (await context.PlayerProfileGetPublicProfiles([playFabId], auth).IncludeAll(true).ToEnumerable()).SingleOrDefault() : null;
    }
}
