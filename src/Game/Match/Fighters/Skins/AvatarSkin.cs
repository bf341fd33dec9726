using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Models;

namespace PawBrawl.Match.Fighters.Skins;

/// <summary>Dresses an avatar: its pieces hang below "BodyParts" and bend with its bones.</summary>
public sealed class AvatarSkin : TQBehaviour
{
    const string c_BodyParts = "BodyParts", c_HairTop = "_Top", c_Lobby = "_Lobby", c_InGame = "_InGame", c_Hair = "_BaseColor", c_Color = "_PrimaryColor", c_Eyes = "Eyes";

    int m_Version;

    public EDebugSkinMode DebugSkinMode { get; set; }

    /// <summary>From the soles to the hair, in units; what it wears does not count.</summary>
    public float HeightModel { get; set; } = 1.5f;

    /// <summary>Seen from near, as in menus; not so in a match.</summary>
    public bool UseLobbyModel { get; set; } = true;

    /// <summary>Calls back when everything can be seen: false when pieces are missing or it was dressed anew meanwhile.</summary>
    public void SetSkinAndLoadAssets(AvatarSkinConfigData config, Action<bool>? onDone = null)
    {
        int version = ++m_Version;
        AssetLoader.LoadAssetPackageAsync(Package, success =>
        {
            if (!success || this == null || version != m_Version)
            {
                onDone?.Invoke(false);
                return;
            }
            bool isWhole = Dress(config);
            if (onDone != null) CoroutineManager.DelayUntil(() => this == null || version != m_Version || IsShown, () => onDone(isWhole && this && version == m_Version), mode: ECoroutinePersistanceMode.Persistent);
        }, persistent: true);
    }

    /// <param name="seed">The same words give the same looks.</param>
    public void GenerateRandomSkin(Action<bool>? onDone = null, string? seed = null) => SetSkinAndLoadAssets(AvatarSkinConfigData.GenerateRandomSkin(seed), onDone);

    EBundle Package => UseLobbyModel ? EBundle.AvatarSkinInLobby : EBundle.AvatarSkinInGame;

    bool IsShown
    {
        get
        {
            foreach (var piece in Object.GetAll<MeshRenderer>())
                if (piece.Model.Length > 0 && piece.MeshAt(UseLobbyModel ? EModelDetail.Lobby : EModelDetail.Match) == null) return false;
            return true;
        }
    }

    bool Dress(AvatarSkinConfigData config)
    {
        if (Object.Find(c_BodyParts) is not { } parts) return false;
        var coats = CoatsOf(parts);
        foreach (var old in parts.Children.ToArray()) old.DestroyNow();
        bool isWhole = true;
        foreach (var piece in config.SkinItems.Values)
        {
            if (piece.SkinItemID.Length == 0) continue;
            if (AssetLoader.LoadAsset<SceneObject>(Package, piece.SkinItemID + (UseLobbyModel ? c_Lobby : c_InGame)) is not { } template) isWhole = false;
            else Paint(template.Copy(parts), config, coats);
        }
        if (config.SkinItems.GetValueOrDefault(EAvatarSkinBodyPart.Hat) != null) HideHairTop(parts);
        Object.SetLayer(Object.Layer);
        Get<Animator>()?.Rebind();
        return isWhole;
    }

    /// <summary>It would come through the hat.</summary>
    static void HideHairTop(SceneObject parts)
    {
        foreach (var renderer in parts.GetAll<MeshRenderer>())
            if (renderer.Object.Name.EndsWith(c_HairTop)) renderer.Object.SetActive(false);
    }

    /// <summary>What lies over the whole body, such as its team's colour, whatever it wears: no piece's own material is on all.</summary>
    static Material[] CoatsOf(SceneObject parts)
    {
        var worn = parts.GetAll<MeshRenderer>(includeInactive: true).Select(renderer => renderer.SharedMaterials).ToArray();
        return worn.Length > 0 ? [.. worn[0].Where(material => worn.All(materials => materials.Contains(material)))] : [];
    }

    static void Paint(SceneObject piece, AvatarSkinConfigData config, Material[] coats)
    {
        foreach (var renderer in piece.GetAll<MeshRenderer>())
        {
            foreach (var material in renderer.Materials)
            {
                if (ColorOf(EAvatarSkinBodyPart.Hair) is { } hair) material.SetColor(c_Hair, hair);
                if (ColorOf(material.Name.StartsWith(c_Eyes) ? EAvatarSkinBodyPart.Eyes : EAvatarSkinBodyPart.Skin) is { } color) material.SetColor(c_Color, color);
            }
            renderer.SharedMaterials = [.. renderer.SharedMaterials, .. coats];
        }

        Color? ColorOf(EAvatarSkinBodyPart part) => config.SkinItems.GetValueOrDefault(part)?.Color;
    }
}
