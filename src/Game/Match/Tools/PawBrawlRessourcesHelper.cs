using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Fighters.SkillSystem;
using PawBrawl.Match.Fighters.SkillSystem.Passives;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.UI.Pedestals;

namespace PawBrawl.Match.Tools;

/// <summary>Where the arena's assets lie. All answer none, with a line in the log, for what does not exist.</summary>
public static class PawBrawlRessourcesHelper
{
    const string c_Skills = "SkillSystem/Components/", c_Indicators = "Indicators/";

    static readonly Dictionary<ESSAttack, string> s_AttackPaths = [];

    public static SceneObject? LoadFX(ENetworkVFX fx, bool logError) => LoadAsset<SceneObject>(EBundle.PawBrawl, fx.ToString(), c_Skills + "FX/", logError);
    public static SSPassiveEffect? LoadPassiveEffect(EPassiveEffect effect) => LoadAsset<SSPassiveEffect>(EBundle.PawBrawl, effect.ToString(), c_Skills + "PassiveEffects/");

    /// <summary>Nothing for none.</summary>
    public static SSAttack? LoadSSAttack(ESSAttack attack)
    {
        if (attack == ESSAttack.None) return null;
        if (!s_AttackPaths.TryGetValue(attack, out var path)) s_AttackPaths[attack] = path = attack.ToString().Replace("__", "/");
        return LoadAsset<SSAttack>(EBundle.PawBrawl, path, c_Skills + "Attack/");
    }

    public static SceneObject? LoadUnitSpecialNetworker(ESpecialUnit unit) => LoadAsset<SceneObject>(EBundle.PawBrawl, unit.ToString(), c_Skills + "SpecialUnits/");
    public static SceneObject? LoadCollider(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "Colliders/");
    public static SceneObject? LoadFloorIndicator(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, c_Indicators + "FloorCircles/");
    public static SceneObject? LoadIndicator(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, c_Indicators);
    public static SceneObject? LoadVoduz(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "Voduz/");
    public static Material? LoadVoduzSkinMaterial(string name) => LoadAsset<Material>(EBundle.PawBrawl, name, "Materials/Voduz/");
    public static SceneObject? LoadBuddy(EBuddy species) => LoadAsset<SceneObject>(EBundle.PawBrawl, species.ToString(), "Buddies/");
    public static SceneObject? LoadNetworker(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "Networkers/");

    /// <summary>The avatar for menus and portraits.</summary>
    public static AvatarSkin? LoadVoduzAvatarUI() => LoadAsset<AvatarSkin>(EBundle.Characters, "VoduzUI", "Voduz/");

    /// <summary>A new one, placed in the scene.</summary>
    public static Pedestal? GeneratePedestal(string pedestalName) =>
        LoadAsset<Pedestal>(EBundle.UI, pedestalName, "PawBrawl/Pedestals/") is { } template ? template.Object.Copy(keepName: true).Get<Pedestal>() : null;

    static T? LoadAsset<T>(EBundle package, string name, string folder, bool logError = true) where T : class
    {
        var found = AssetLoader.LoadAsset<T>(package, folder + name, logError: false);
        if (found == null && logError) TQLog.LogRed("Error", $"No assets found. The asset should be located at : {package}/{folder}{name}");
        return found;
    }
}
