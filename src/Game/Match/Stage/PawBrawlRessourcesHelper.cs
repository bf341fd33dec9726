using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Stage;

/// <summary>Where the arena's assets lie. All answer none, with a line in the log, for what does not exist.</summary>
public static class PawBrawlRessourcesHelper
{
    internal const string c_Skills = "SkillSystem/Components/";
    const string c_Indicators = "Indicators/", c_Invokers = "UI/Buttons/Invokers/", c_InvokerBackgrounds = c_Invokers + "Backgrounds/", c_Avatars = "UI/Avatar/";

    public static SceneObject? LoadFX(ENetworkVFX fx, bool logError) => LoadAsset<SceneObject>(EBundle.PawBrawl, fx.ToString(), c_Skills + "FX/", logError);
    public static SceneObject? LoadSkillFX(string name, bool logError) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "FXs/Skills/", logError);
    public static SceneObject? LoadUIFX(string name, bool logError) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "FXs/UI/", logError);

    public static SceneObject? LoadItemNetworker() => LoadAsset<SceneObject>(EBundle.PawBrawl, "ItemNetworker", "Items/");
    public static SceneObject? LoadUnitSpecialNetworker(ESpecialUnit unit) => LoadAsset<SceneObject>(EBundle.PawBrawl, unit.ToString(), c_Skills + "SpecialUnits/");

    public static SceneObject? LoadCollider(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "Colliders/");
    public static SceneObject? LoadInvocation(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "Invocations/");
    public static SceneObject? LoadFloorIndicator(SelectorEFloorCircle circle) => LoadAsset<SceneObject>(EBundle.PawBrawl, circle.Value.ToString(), c_Indicators + "FloorCircles/");
    public static SceneObject? LoadIndicator(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, c_Indicators);
    public static SceneObject? LoadMarker(string name) => LoadAsset<SceneObject>(EBundle.PawBrawl, name, "UI/Markers/");

    public static SceneObject? LoadInvokerBtn(EBuddyClass buddyClass) => LoadAsset<SceneObject>(EBundle.PawBrawl, "BuddyInvokerButton" + buddyClass, c_Invokers);
    public static Sprite? LoadInvokerBackgrounds(string name) => LoadAsset<Sprite>(EBundle.PawBrawl, name + "InvokerBck", c_InvokerBackgrounds);
    public static Sprite? LoadInvokerBorder(string name) => LoadAsset<Sprite>(EBundle.PawBrawl, name + "InvokerBorder", c_InvokerBackgrounds);
    public static SceneObject? LoadImpactEffect() => LoadAsset<SceneObject>(EBundle.PawBrawl, "ImpactEffect", "UI/Buttons/Effects/");
    public static SceneObject? LoadFinishUI() => LoadAsset<SceneObject>(EBundle.PawBrawl, "FinishUI", "UI/");
    public static SceneObject? LoadMissionEvaluationScreen() => LoadAsset<SceneObject>(EBundle.PawBrawl, "MissionEvaluationScreen", "UI/Tool/");
    public static SceneObject? LoadCellTool() => LoadAsset<SceneObject>(EBundle.PawBrawl, "IMCellTool", "UI/Tool/");
    public static SceneObject? LoadGameRulesUI(SelectorEGameRulesUI rules) => rules.GetPath(withFolder: false) is { } name ? LoadAsset<SceneObject>(EBundle.UI, name, "Game/PawBrawl/GameRules/") : null;
    public static SceneObject? LoadGameRulesDetailsUI(SelectorEGameRulesDetails details) =>
        details.GetPath(withFolder: false) is { } name ? LoadAsset<SceneObject>(EBundle.UI, name, "Game/PawBrawl/GameRulesDetails/") : null;

    public static Material? LoadInfluenceZoneMaterial(EBehaviorClass behavior) => LoadAsset<Material>(EBundle.PawBrawl, "InfluenceZone" + behavior, "Materials/InfluenceZones/");
    public static Material? LoadVoduzSkinMaterial(string name) => LoadAsset<Material>(EBundle.PawBrawl, name, "Materials/Voduz/");

    public static Sprite? LoadAvatar(string name) => LoadAsset<Sprite>(EBundle.PawBrawl, name, c_Avatars);

    /// <summary>The first one for who has no team of his own.</summary>
    public static Sprite? LoadTeamAvatar(EPawBrawlTeam team) => LoadAvatar($"P{(team is >= EPawBrawlTeam.Red and <= EPawBrawlTeam.White ? (int)team + 1 : 1)}_Avatar_Zoom");
    public static Sprite? LoadMailSprite(string name) => LoadAsset<Sprite>(EBundle.UI, name, "PawBrawl/Mail/");
    public static Sprite? LoadWeaponSprite(FriendlyID weapon) => GetInventoryItemSprite(weapon.ToString());
    public static Sprite? GetInventoryItemSprite(string friendlyID) => CatalogItemManager.Current?.GetItemByFriendlyID(friendlyID)?.GetItemSprite();

    public static SceneObject? LoadPlaformMeshPrefab(string name) => LoadAsset<SceneObject>(EBundle.UI, name, "PawBrawl/Platforms/");
    public static T? LoadVoduz<T>(string name) where T : class => LoadAsset<T>(EBundle.PawBrawl, name, "Voduz/");
    public static T? LoadMainVoduz<T>(string name) where T : class => LoadAsset<T>(EBundle.Characters, name, "Voduz/");
    public static SceneObject? LoadBuddy(EBuddy species) => LoadAsset<SceneObject>(EBundle.PawBrawl, species.ToString(), "Buddies/");
    /// <summary>Its body alone, as menus show it.</summary>
    public static SceneObject? GetBuddyPrefab(string species) => LoadAsset<SceneObject>(EBundle.Characters, species, species + "/");
    public static AnimationFXList? LoadAnimationFXPlayer(EBuddy species) => LoadAsset<AnimationFXList>(EBundle.Buddies, "AnimationFXList", species + "/");
    public static T? LoadDetector<T>(string name) where T : class => LoadAsset<T>(EBundle.PawBrawl, name, "Detectors/");
    public static T? LoadFromLobby<T>(string name) where T : class => LoadAsset<T>(EBundle.PawBrawl, name, "UI/Lobby/");
    public static T? LoadNetworker<T>(string name) where T : class => LoadAsset<T>(EBundle.PawBrawl, name, "Networkers/");
    public static T? LoadPopup<T>(string name) where T : class => LoadAsset<T>(EBundle.PawBrawl, name, "UI/UI/Popups/");

    internal static T? LoadAsset<T>(EBundle package, string name, string folder, bool logError = true) where T : class
    {
        var found = AssetLoader.LoadAsset<T>(package, folder + name, logError: false);
        if (found == null && logError) TQLog.Error($"No assets found. The asset should be located at : {package}/{folder}{name}");
        return found;
    }
}
