using PawBrawl.App.Panels;

namespace PawBrawl.Menus.Lobby;

/// <summary>The player's banner where no screen holds it.</summary>
public sealed class BannerAvatarBehaviour : BaseUI
{
    public BannerAvatarRenderer? BannerAvatar { get; private set; }

    public BannerAvatarRenderer InitializeRdr() => BannerAvatar = AddStateRenderer<BannerAvatarRenderer>(Object);
}
