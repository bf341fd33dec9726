using PawBrawl.Engine.Graphics;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>Other looks for a buddy: another model on the same bones.</summary>
public sealed class BuddyAvatarSkin : TQBehaviour
{
    const string c_Lobby = "InLobby", c_InGame = "InGame";

    string m_Wanted = "";

    /// <summary>Seen from near, as in menus; not so in a match.</summary>
    public bool UseLobbyModel { get; set; } = true;

    EBundle Package => UseLobbyModel ? EBundle.BuddySkinInLobby : EBundle.BuddySkinInGame;

    public static string GetSkinPath(string id, bool useLobbyModel) => id + (useLobbyModel ? c_Lobby : c_InGame);

    /// <param name="id">The skin's friendly id, or the buddy's own for its usual looks.</param>
    public void LoadSkin(string id)
    {
        m_Wanted = id;
        AssetLoader.LoadAssetPackageAsync(Package, isLoaded =>
        {
            if (!isLoaded || this == null || m_Wanted != id) return;
            if (AssetLoader.LoadAsset<MeshRenderer>(Package, GetSkinPath(id, UseLobbyModel)) is { } look && Object.GetBelow<MeshRenderer>() is { } body) body.Model = look.Model;
        }, persistent: true);
    }
}
