using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Physics;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Finds whom a skill reaches from where its fighter or projectile stands, and lets it happen.</summary>
public sealed class SkillController : TQBehaviour
{
    const float c_BaseCollisionRadius = 1, c_CollisionCheckAttackOffsetY = 5;
    const string c_FXStartPath = "Common/FXs/", c_DefaultAttackFXPath = "AutoAttackFX", c_Targets = "Buddy";

    readonly Collider[] m_OverlappedHits = new Collider[50];
    uint m_HitLayer = uint.MaxValue;

    public void LaunchSkill(BattleCharacterData character, BattleSkill? skill)
    {
        if (skill == null || skill.SkillRSD.Type == EBuddySkillType.NoDamage) return;
        if (skill.SkillRSD is SkillsProjectileRSD projectile)
        {
            LaunchProjectile(character, projectile);
            return;
        }
        CheckSkillCollision(skill.SkillRSD, out var targets);
        ShowHitFXAndApplySkill(skill, targets);
    }

    /// <summary>Whether a foe is near enough to strike.</summary>
    public bool CheckCollisionForAttack() => OverlapCapsule(Object.Position, Object.Position, out _, ETargetType.Ennemies, c_BaseCollisionRadius);

    public bool CheckSkillCollision(BattleCharacterSkillsRSD row, out List<BattleCharacterData> targets)
    {
        var from = BattleAnchorHelper.GetAnchorPos(Object, row.Name) + Object.Forward * row.ForwardOffset;
        return OverlapCapsule(from, from + Object.Up, out targets, row.TargetType, row.AttackRadius);
    }

    /// <summary>Those in a standing capsule, far above and below its ends, in the order of the question.</summary>
    public bool OverlapCapsule(Vector3 point0, Vector3 point1, out List<BattleCharacterData> targets, ETargetType targetType, float radius)
    {
        targets = [];
        var reach = Vector3.UnitY * c_CollisionCheckAttackOffsetY;
        int count = PhysicsWorld.Current.OverlapCapsule(point0 - reach, point1 + reach, radius, m_HitLayer, m_OverlappedHits);
        for (int i = 0; i < count; i++)
            if (IsRightTarget(targetType, m_OverlappedHits[i].Object) && m_OverlappedHits[i].Get<BattleController>()?.BattleCharacterData is { } target) targets.Add(target);
        return targets.Count > 0;
    }

    public bool IsRightTarget(ETargetType targetType, SceneObject target) => targetType switch
    {
        ETargetType.Ennemies => target.Tag != Object.Tag,
        ETargetType.Allies => target.Tag == Object.Tag,
        ETargetType.SelfOnly => target == Object,
        ETargetType.AlliesOnly => target.Tag == Object.Tag && target != Object,
        _ => false,
    };

    /// <summary>In the world, not on the fighter.</summary>
    /// <param name="starterFX">The one at the beginning of an attack, else that of its hit.</param>
    public void LaunchFX(BattleCharacterSkillsRSD row, Vector3 offset, bool starterFX)
    {
        if (World.Options.Headless) return;
        string name = starterFX ? row.FXStarterOverride : row.FXOverride;
        if (name.Length == 0)
        {
            if (starterFX) return;
            name = c_DefaultAttackFXPath;
        }
        if (AssetLoader.LoadAsset<SceneObject>(EBundle.Skills, c_FXStartPath + name) is { } effect) effect.Copy(BattleAnchorHelper.GetAnchorPos(Object, row.Name) + offset, effect.Rotation);
    }

    public void ShowHitFX(BattleCharacterSkillsRSD row) => LaunchFX(row, Object.Forward * row.ForwardOffset, starterFX: false);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_HitLayer = World.Layers.Mask(c_Targets);
    }

    void ShowHitFXAndApplySkill(BattleSkill skill, List<BattleCharacterData> targets)
    {
        ShowHitFX(skill.SkillRSD);
        if (targets.Count > 0) skill.ApplySkill(targets);
    }

    void LaunchProjectile(BattleCharacterData character, SkillsProjectileRSD row)
    {
        BattleCharacterData? target = null;
        if (row.Target && CheckSkillCollision(row, out var targets)) target = targets[0];
        if (BattleAnchorHelper.GetProjectileAnchorSpawner(Object, row.Name) is { } spawner) spawner.SpawnProjectile(character, row, target);
        else ProjectileResourcesHelper.SpawnProjectiles(character, row, [Object.Position + Object.Up], Object.Rotation, target, delay: false);
    }
}
