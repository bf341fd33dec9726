using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Party;

/// <summary>The member's portrait, taken by this program of what he wears.</summary>
public sealed partial class FusionPartyPlayerData
{
    /// <summary>None until it was asked for once.</summary>
    [NotSetting] public Sprite? PlayerThumbnail { get; private set; }

    /// <param name="onSuccess">Not called when the services do not answer.</param>
    public void DownloadThumbnail(Action<Sprite?> onSuccess) => DownloadThumbnail(PlayFabPlayerID, portrait =>
    {
        PlayerThumbnail = portrait;
        onSuccess(portrait);
    });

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
