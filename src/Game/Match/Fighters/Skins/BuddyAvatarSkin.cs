using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>Other looks for a buddy: another model on the same bones.</summary>
public sealed class BuddyAvatarSkin : TQBehaviour
{
    const string c_Lobby = "InLobby", c_InGame = "InGame";

    string m_Wanted = "";
    string? m_Usual;

    /// <summary>Seen from near, as in menus; not so in a match.</summary>
    public bool UseLobbyModel { get; set; } = true;

    /// <summary>In units; 1 until it can be seen.</summary>
    public float HeightModel => Body.Live()?.MeshAt(UseLobbyModel ? EModelDetail.Lobby : EModelDetail.Match) is { } mesh ? mesh.Max.Y - mesh.Min.Y : 1;

    EBundle Package => UseLobbyModel ? EBundle.BuddySkinInLobby : EBundle.BuddySkinInGame;
    MeshRenderer? Body => Object.GetBelow<MeshRenderer>();

    public static string GetSkinPath(string id, bool useLobbyModel = true) => id + (useLobbyModel ? c_Lobby : c_InGame);

    /// <param name="id">The skin's friendly id, or the buddy's own for its usual looks.</param>
    public void LoadSkin(string id)
    {
        m_Wanted = id;
        if (UseLobbyModel) Body.Live()?.Material.SetColor("_TeamColor", ItemPhoto.OwnColor);
        AssetLoader.LoadAssetPackageAsync(Package, isLoaded =>
        {
            if (isLoaded && this != null && m_Wanted == id && AssetLoader.LoadAsset<MeshRenderer>(Package, GetSkinPath(id, UseLobbyModel)) is { } look) Wear(look.Model);
        }, persistent: true);
    }

    /// <summary>Back to what it looked like at first.</summary>
    public void UnloadSkin()
    {
        m_Wanted = "";
        if (m_Usual != null) Wear(m_Usual);
    }

    void Wear(string model)
    {
        if (Body is not { } body) return;
        m_Usual ??= body.Model;
        body.Model = model;
    }
}
