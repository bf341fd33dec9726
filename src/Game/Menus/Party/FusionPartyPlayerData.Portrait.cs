using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Party;

/// <summary>How a member is shown: his portrait, taken by this program of what he wears, and his name.</summary>
public sealed partial class FusionPartyPlayerData
{
    /// <summary>Seconds for which a player's profile is not asked for again, however often he comes, goes or changes sides.</summary>
    const double c_ProfileLasts = 10;

    const int c_MostProfiles = 20;

    static readonly Dictionary<string, (double Asked, Task<PublicProfileData?> Answer)> s_Profiles = [];

    string? m_KnownName;

    /// <summary>As the services know him. Until they have answered, as he calls himself, of which the party hears 16 letters.</summary>
    public string ShownName => m_KnownName ?? PlayFabDisplayName;

    /// <summary>None until it was asked for once.</summary>
    [NotSetting] public Sprite? PlayerThumbnail { get; private set; }

    /// <param name="onSuccess">Not called when the services do not answer.</param>
    public void DownloadThumbnail(Action<Sprite?> onSuccess) => DownloadThumbnail(MemberId, portrait =>
    {
        PlayerThumbnail = portrait;
        onSuccess(portrait);
    });

    async void AskName()
    {
        string id = MemberId;
        try { m_KnownName = (await ProfileOf(id))?.PlayFabDisplayName; }
        catch (Exception e) { TQLog.Warning($"The name of {id} is not known: {RequestFault.Describe(e)}"); }
        // Whoever calls himself as he is called is shown rightly already.
        if (InNetworkPipeline && m_KnownName?.StartsWith(PlayFabDisplayName, StringComparison.Ordinal) == false) TellMembers();
    }

    public static async void DownloadThumbnail(string playFabId, Action<Sprite?> onSuccess)
    {
        if (GraphQLManagerPawBrawl.UserAuthInputData == null) return;
        try { PhotoBooth.CreateAvatarPhotoBooth((await ProfileOf(playFabId))?.AvatarSkyn is { } skin ? new AvatarSkinConfigData(skin.ToString()) : AvatarSkinConfigData.GenerateDefaultSkin(), onSuccess); }
        catch (Exception e) { TQLog.Warning($"The portrait of {playFabId} cannot be taken: {RequestFault.Describe(e)}"); }
    }

    static Task<PublicProfileData?> ProfileOf(string playFabId)
    {
        double now = World.Clock.RealTime;
        if (s_Profiles.TryGetValue(playFabId, out var known) && now >= known.Asked && now < known.Asked + c_ProfileLasts) return known.Answer;
        if (s_Profiles.Count >= c_MostProfiles) s_Profiles.Clear();
        var answer = Ask();
        s_Profiles[playFabId] = (now, answer);
        return answer;

        async Task<PublicProfileData?> Ask() => GraphQLManagerPawBrawl.Instance?.Query is { } context && GraphQLManagerPawBrawl.UserAuthInputData is { } auth
            ? (await context.PlayerProfileGetPublicProfiles([playFabId], auth).IncludeAll(true).ToEnumerable()).SingleOrDefault() : null;
    }
}
