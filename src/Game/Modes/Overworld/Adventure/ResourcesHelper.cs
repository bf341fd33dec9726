/*
 * Loads the board's three templates by name from the adventure's bundle, all through one private
 * method that holds the bundle and the folder.
 */
namespace MetaGames.VivuvevIvovaruva;

/// <summary>Templates of the adventure's board.</summary>
public static class ResourcesHelper
{
    const string c_Prefabs = "Prefabs/";

    public static SceneObject? LoadTileManager() => Load("VivuvevIvovaruvaTileManager");
    public static SceneObject? LoadAvatar() => Load("VivuvevIvovaruvaAvatar");
    public static SceneObject? LoadLevelUpOverlay() => Load("VivuvevivovaruvaLevelUpOverlay");

    static SceneObject? Load(string name) => Tools.MGCommonRessourcesHelper.LoadAsset<SceneObject>(EBundle.PB_VivuvevIvovaruva, name, c_Prefabs);
}
