using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Party;

/// <summary>How a member is shown: his portrait, taken by this program of what he wears, and his name.</summary>
public sealed partial class FusionPartyPlayerData
{
    string? m_KnownName;

    /// <summary>As the services know him. Until they have answered, as he calls himself.</summary>
    public string ShownName => m_KnownName ?? PlayFabDisplayName;

    /// <summary>None until it was asked for once.</summary>
    [NotSetting] public Sprite? PlayerThumbnail { get; private set; }

    /// <param name="onSuccess">Not called when the services do not answer.</param>
    public void DownloadThumbnail(Action<Sprite?> onSuccess) => DownloadThumbnail(PlayFabPlayerID, portrait =>
    {
        PlayerThumbnail = portrait;
        onSuccess(portrait);
    });

    async void AskName(string playFabId)
    {
        if (GraphQLManagerPawBrawl.Instance?.Query is not { } context || GraphQLManagerPawBrawl.UserAuthInputData is not { } auth) return;
        try { m_KnownName = (await context.PlayerProfileGetPublicProfiles([playFabId], auth).IncludeAll(true).ToEnumerable()).SingleOrDefault()?.PlayFabDisplayName; }
        catch (Exception e) { TQLog.Warning($"The name of {playFabId} is not known: {RequestFault.Describe(e)}"); }
        // Whoever calls himself as he is called is shown rightly already.
        if (InNetworkPipeline && m_KnownName?.StartsWith(PlayFabDisplayName, StringComparison.Ordinal) == false) TellMembers();
    }

    public static async void DownloadThumbnail(string playFabId, Action<Sprite?> onSuccess)
    {
        if (GraphQLManagerPawBrawl.Instance?.Query is not { } context || GraphQLManagerPawBrawl.UserAuthInputData is not { } auth) return;
        try
        {
            var profile = (await context.PlayerProfileGetPublicProfiles([playFabId], auth).IncludeAll(true).ToEnumerable()).SingleOrDefault();
            PhotoBooth.CreateAvatarPhotoBooth(profile?.AvatarSkyn is { } skin ? new AvatarSkinConfigData(skin.ToString()) : AvatarSkinConfigData.GenerateDefaultSkin(), onSuccess);
        }
        catch (Exception e) { TQLog.Warning($"The portrait of {playFabId} cannot be taken: {RequestFault.Describe(e)}"); }
    }
}
