using PawBrawl.Data.Items;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>Dresses an avatar: its pieces hang below "BodyParts" and bend with its bones.</summary>
public sealed class AvatarSkin : TQBehaviour
{
    const string c_BodyParts = "BodyParts", c_Lobby = "_Lobby", c_Hair = "_BaseColor", c_Color = "_PrimaryColor", c_Eyes = "Eyes";

    int m_Version;

    public EDebugSkinMode DebugSkinMode { get; set; }

    /// <summary>From the soles to the hair, in units; what it wears does not count.</summary>
    public float HeightModel { get; set; } = 1.5f;

    /// <summary>Calls back when everything can be seen: false when pieces are missing or it was dressed anew meanwhile.</summary>
    public void SetSkinAndLoadAssets(AvatarSkinConfigData config, Action<bool>? onDone = null)
    {
        int version = ++m_Version;
        AssetLoader.LoadAssetPackageAsync(EBundle.AvatarSkinInLobby, success =>
        {
            if (!success || this == null || version != m_Version)
            {
                onDone?.Invoke(false);
                return;
            }
            bool isWhole = Dress(config);
            CoroutineManager.DelayUntil(() => this == null || version != m_Version || IsShown, () => onDone?.Invoke(isWhole && this && version == m_Version), mode: ECoroutinePersistanceMode.Persistent);
        }, persistent: true);
    }

    public void GenerateRandomSkin(Action<bool>? onDone = null) => SetSkinAndLoadAssets(AvatarSkinConfigData.GenerateRandomSkin(), onDone);

    bool IsShown
    {
        get
        {
            foreach (var piece in Object.GetAll<MeshRenderer>())
                if (piece.Model.Length > 0 && piece.MeshAt(EModelDetail.Lobby) == null) return false;
            return true;
        }
    }

    bool Dress(AvatarSkinConfigData config)
    {
        if (Object.Find(c_BodyParts) is not { } parts) return false;
        foreach (var old in parts.Children.ToArray()) old.DestroyNow();
        bool isWhole = true;
        foreach (var piece in config.SkinItems.Values)
        {
            if (piece.SkinItem == null) continue;
            if (AssetLoader.LoadAsset<SceneObject>(EBundle.AvatarSkinInLobby, piece.SkinItem + c_Lobby) is not { } template) isWhole = false;
            else Paint(template.Copy(parts), config);
        }
        Object.SetLayer(Object.Layer);
        Get<Animator>()?.Rebind();
        return isWhole;
    }

    static void Paint(SceneObject piece, AvatarSkinConfigData config)
    {
        foreach (var renderer in piece.GetAll<MeshRenderer>())
            foreach (var material in renderer.Materials)
            {
                if (ColorOf(EAvatarSkinBodyPart.Hair) is { } hair) material.SetColor(c_Hair, hair);
                if (ColorOf(material.Name.StartsWith(c_Eyes) ? EAvatarSkinBodyPart.Eyes : EAvatarSkinBodyPart.Skin) is { } color) material.SetColor(c_Color, color);
            }

        Color? ColorOf(EAvatarSkinBodyPart part) => config.SkinItems.GetValueOrDefault(part)?.Color;
    }
}
