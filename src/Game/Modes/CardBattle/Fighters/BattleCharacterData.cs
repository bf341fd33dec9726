using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Skills;
using PawBrawl.Modes.CardBattle.Statuses;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>A fighter's figures: life, skills and lasting effects. Its controller gives it a body.</summary>
public class BattleCharacterData
{
    const int c_LifeOfVitality = 10;
    const float c_SpeedOfDexterity = 0.5f, c_PauseOfDexterity = 10;

    float m_HP;
    bool m_Selected;

    public BattleCharacterData(TeamBattleData team, BattleCharactersRSD row, IMonsterData monster)
    {
        (Team, CharacterRSD, MonsterData) = (team, row, monster);
        MaxHP = m_HP = row.Vitality * c_LifeOfVitality;
        MovementSpeed = row.Dexterity * c_SpeedOfDexterity;
        AttackSpeed = c_PauseOfDexterity / Math.Max(row.Dexterity, 1);
        AutoAttack = SkillFactory.CreateSkill(this, EBattleCharacterSkill.AutoAttack);
        EntrySkill = SkillFactory.CreateSkill(this, EBattleCharacterSkill.EntrySkill);
        ActiveSkill = SkillFactory.CreateSkill(this, EBattleCharacterSkill.ActiveSkill);
        Ultimate = SkillFactory.CreateSkill(this, EBattleCharacterSkill.Ultimate);
        SpecialAttack = SkillFactory.CreateSkill(this, EBattleCharacterSkill.SpecialAttack);
    }

    /// <summary>With what was really taken, after the life has changed.</summary>
    public event Action<float>? OnTakeDamage;
    public event Action<float>? OnHPChanged;
    public event Action? OnDie;

    /// <summary>A card wants it.</summary>
    public event Action? OnCastEntrySkill, OnCastActiveSkill, OnCastUltimate;
    public event Action<bool>? OnCharacterSelectionChange;

    public IMonsterData MonsterData { get; }
    public TeamBattleData Team { get; }
    public BattleCharactersRSD CharacterRSD { get; }
    public BattleStatusData Status { get; } = new();

    public BattleSkill AutoAttack { get; }
    public BattleSkill EntrySkill { get; }
    public BattleSkill ActiveSkill { get; }
    public BattleSkill Ultimate { get; }
    public BattleSkill SpecialAttack { get; }

    public float MaxHP { get; }

    /// <summary>Units a second.</summary>
    public float MovementSpeed { get; }

    /// <summary>Seconds between two auto attacks.</summary>
    public float AttackSpeed { get; }

    /// <summary>Where its body was in the last frame, and where it looked; after its end, where it fell.</summary>
    public Vector3 Position { get; private set; }
    public Vector3 Forward { get; private set; }

    public string ID => (MonsterData as IBaseData)?.ID ?? "";

    public float HP
    {
        get => m_HP;
        set
        {
            value = Math.Clamp(value, 0, MaxHP);
            if (value == m_HP) return;
            m_HP = value;
            OnHPChanged?.Invoke(value);
            if (value <= 0) OnDie?.Invoke();
        }
    }

    /// <summary>A card of this fighter is being dragged.</summary>
    public bool Selected
    {
        get => m_Selected;
        set
        {
            m_Selected = value;
            OnCharacterSelectionChange?.Invoke(value);
        }
    }

    /// <summary>Below 0 it heals.</summary>
    public void TakeDamage(float damage)
    {
        if (Status.isStatusTypeActive(EStatusType.Invulnerable)) damage = 0;
        HP -= damage;
        OnTakeDamage?.Invoke(damage);
    }

    /// <summary>In each frame, from its body.</summary>
    public void Update(Vector3 position, Vector3 forward, float deltaTime)
    {
        (Position, Forward) = (position, forward);
        Status.Update(deltaTime);
    }

    /// <summary>Only who fights listens to cards, not who walks or is stunned.</summary>
    public bool CanCast => OnCastActiveSkill != null;

    public void CastEntrySkill() => OnCastEntrySkill?.Invoke();
    public void CastActiveSkill() => OnCastActiveSkill?.Invoke();
    public void CastUltimate() => OnCastUltimate?.Invoke();
}
