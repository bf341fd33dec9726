using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Projectiles of a skill come from here and from the objects below it, where they stood when the fighter appeared.</summary>
public sealed class ProjectileAnchorSpawner : TQBehaviour
{
    [Setting] bool m_DelaySpawn;

    readonly List<Vector3> m_SpawnPoints = [];

    public void SpawnProjectile(BattleCharacterData character, SkillsProjectileRSD row, BattleCharacterData? target) =>
        ProjectileResourcesHelper.SpawnProjectiles(character, row, m_SpawnPoints, Object.Rotation, target, m_DelaySpawn);

    protected override void OnStart()
    {
        base.OnStart();
        Add(Object);
    }

    void Add(SceneObject o)
    {
        m_SpawnPoints.Add(o.Position);
        foreach (var child in o.Children) Add(child);
    }
}
