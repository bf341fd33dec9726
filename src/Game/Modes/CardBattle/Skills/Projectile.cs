using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Physics;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Skills;

/// <summary>Flies until it meets something that is not of its own side; there its impact strikes.</summary>
public sealed class Projectile : TQBehaviour
{
    const float c_MaxLifeTime = 30;

    float m_Speed = 10;
    Vector3 m_Dir;
    SkillController? m_SkillController;
    BattleSkill? m_Skill;
    BattleCharacterData? m_Owner, m_Target;
    SkillsProjectileRSD? m_ProjectileRSD;

    /// <param name="target">It follows it, and flies to where it fell; none to fly straight on.</param>
    public void Init(BattleCharacterData character, SkillsProjectileRSD projectileRSD, BattleCharacterData? target)
    {
        (m_ProjectileRSD, m_Speed, m_Dir, m_Target, m_Owner) = (projectileRSD, projectileRSD.Speed, Object.Forward, target, character);
        m_SkillController = Get<SkillController>();
        m_SkillController.IsValid("m_SkillController");
        m_Skill = SkillFactory.CreateSkill(character, projectileRSD);
        Object.Tag = character.Team.TeamIndex.ToString();
        m_SkillController.Live()?.LaunchFX(projectileRSD, Vector3.Zero, starterFX: true);
        Object.Destroy(c_MaxLifeTime);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Target != null) m_Dir = BattleSkill.Direction(Object.Position, m_Target.Position);
        Object.Position += m_Dir * m_Speed * World.Clock.Delta;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (m_ProjectileRSD == null || Object.IsDying || other.Object.Tag == Object.Tag) return;
        m_SkillController.Live()?.LaunchFX(m_ProjectileRSD, Vector3.Zero, starterFX: false);
        m_SkillController.Live()?.LaunchSkill(m_Owner!, m_Skill);
        Object.Destroy();
    }
}
