using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.Statuses;

/// <summary>One lasting effect, from the blow that brings it until its time is over.</summary>
public class BaseStatusData(StatusRSD row)
{
    bool m_CanUpdate;

    public event Action<BaseStatusData>? OnApplied, OnDissipated;

    public StatusRSD StatusRSD { get; } = row;
    public EStatusType Type => StatusRSD.Type;

    /// <summary>Seconds left.</summary>
    public float CurrentDuration { get; private set; }
    public BattleCharacterData? AffectedCharacter { get; private set; }

    /// <summary>Has no effect on who has one of that kind already.</summary>
    public virtual void Apply(BattleCharacterData affectedCharacter)
    {
        (AffectedCharacter, m_CanUpdate, CurrentDuration) = (affectedCharacter, true, StatusRSD.Duration);
        affectedCharacter.Status.AddStatus(this);
        OnApplied?.Invoke(this);
    }

    public virtual void Update(float dt)
    {
        if (!m_CanUpdate) return;
        CurrentDuration = Math.Max(0, CurrentDuration - dt);
        if (CurrentDuration <= 0) Dissipate();
    }

    public virtual void Dissipate()
    {
        m_CanUpdate = false;
        OnDissipated?.Invoke(this);
    }
}
