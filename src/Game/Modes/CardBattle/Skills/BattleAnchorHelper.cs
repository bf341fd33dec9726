using System.Numerics;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Places on a fighter where a skill or an effect of that name begins.</summary>
public static class BattleAnchorHelper
{
    public static string GetAnchorName(string name) => name + "Anchor";
    public static SceneObject? GetAnchorTransform(SceneObject parent, string name) => parent.Find(GetAnchorName(name));

    /// <summary>The fighter's own place without such an anchor.</summary>
    public static Vector3 GetAnchorPos(SceneObject parent, string name) => (GetAnchorTransform(parent, name).Live() ?? parent).Position;
    public static ProjectileAnchorSpawner? GetProjectileAnchorSpawner(SceneObject parent, string projectileName) => GetAnchorTransform(parent, projectileName).Live()?.Get<ProjectileAnchorSpawner>();
}
