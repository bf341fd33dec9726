using System.Numerics;
using PawBrawl.Match.Fighters.States.Skill;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>
/// Whether a unit fights, is held by somebody's skill, is knocked out, or is just coming in. It exists only where the
/// unit's state is decided, and runs in every fixed step after the navigator, so that its pushes count.
/// </summary>
public sealed class FighterStateMachine : DynamicFSM
{
    readonly SkillControlState m_SkillControlState;
    readonly KOState m_KOState;

    /// <summary>From the last blow on; the unit itself counts as killed only a moment later.</summary>
    bool m_IsDown;

    public event Action<EFighterSpecialState>? OnSkillControl;
    public event Action? OnStun, OnTaunt, OnTauntEnd, OnKnockedBack, OnCharmed, OnFeared, OnRoot;
    public event Action? OnStunEnd, OnKnockedBackEnd, OnCharmedEnd, OnFearedEnd, OnRootEnd;
    public event Action? OnEnterFightning, OnExitEntrySkill;

    public FighterStateMachine(UnitNetworker fighter) : base("FighterStateMachine")
    {
        Fighter = fighter;
        SetDefaultOption(EQueue.Clear);
        SetDefaultOption(EStack.Replace);
        SetDefaultOption(EExit.DoNothing);
        RegisterState(m_SkillControlState = new SkillControlState(this));
        RegisterState(m_KOState = new KOState(this));
        SpecialStateMachine = AddExistingTQComponent(new SpecialStateMachine(this));
        SkillStateMachine = AddExistingTQComponent(new SkillStateMachine(this));
    }

    public UnitNetworker Fighter { get; }
    public SpecialStateMachine SpecialStateMachine { get; }
    public SkillStateMachine SkillStateMachine { get; }

    /// <summary>Somebody's skill keeps it from acting.</summary>
    public bool IsUnderSkillControl { get; private set; }
    public bool IsKo => Fighter.Killed;
    public double SkillControlTimeLeft => m_SkillControlState.TimeLeft;

    public void _SetIsUnderSkillControl(bool value) => IsUnderSkillControl = value;

    /// <summary>While it is held, this only decides what it will do afterwards. Who is down stays so until his resurrection.</summary>
    public void ChangeState(EFighterState state)
    {
        if (m_IsDown && state != EFighterState.KO) return;
        if (IsUnderSkillControl) m_SkillControlState.SetReleaseState(state);
        else base.ChangeState(state);
    }

    /// <param name="duration">Seconds; without end by default.</param>
    /// <param name="key">Whose control it is. The fighter is free when all have ended.</param>
    public void StartSkillControl(object key, float duration = float.PositiveInfinity)
    {
        if (IsKo || m_IsDown) return;
        ChangeState(EFighterState.SkillControl);
        m_SkillControlState.AddDuration(duration, key);
    }

    public bool IsOnSkillControlOf(object key) => m_SkillControlState.IsOnSkillControlOf(key);

    public void StopSkillControl(object key)
    {
        if (!IsKo) m_SkillControlState.RemoveDuration(key, recalculateImmobile: true);
    }

    /// <param name="damage">The harder the last blow, the further it flies.</param>
    public void KnockOut(float damage, UnitNetworker? attacker)
    {
        m_IsDown = true;
        m_KOState.SetupKO(damage, attacker);
        ChangeState(EFighterState.KO);
    }

    public void Resurection()
    {
        m_IsDown = false;
        ChangeState(EFighterState.Fighting);
        m_SkillControlState.RemoveAllDuration(); // also what had only been asked for when it fell
    }

    /// <summary>Once no skill runs any more.</summary>
    public void ExitEntrySkillState()
    {
        if (!EFighterSkillState.None.Equals(SkillStateMachine.CurrentStateRef)) return;
        OnExitEntrySkill?.Invoke();
        ChangeState(EFighterState.Fighting);
    }

    /// <summary>The blow that knocks somebody out holds him no more.</summary>
    public void ApplyControl(SSControl control, Vector3 sourcePosition, EntityNetworker? controller, Vector3? direction)
    {
        if (!m_IsDown) SpecialStateMachine.ApplyControl(control, sourcePosition, controller, direction);
    }

    internal void RaiseEnterFighting() => OnEnterFightning?.Invoke();

    /// <summary>A control begins, or none is left.</summary>
    internal void RaiseControl(EFighterSpecialState state)
    {
        OnSkillControl?.Invoke(state);
        (state switch
        {
            EFighterSpecialState.Stun => OnStun,
            EFighterSpecialState.Root => OnRoot,
            EFighterSpecialState.KnockBack or EFighterSpecialState.KnockBackOutside => OnKnockedBack,
            EFighterSpecialState.Charm => OnCharmed,
            EFighterSpecialState.Fear => OnFeared,
            EFighterSpecialState.Taunt => OnTaunt,
            _ => null,
        })?.Invoke();
    }

    internal void RaiseControlEnd(EFighterSpecialState state) => (state switch
    {
        EFighterSpecialState.Stun => OnStunEnd,
        EFighterSpecialState.Root => OnRootEnd,
        EFighterSpecialState.KnockBack or EFighterSpecialState.KnockBackOutside => OnKnockedBackEnd,
        EFighterSpecialState.Charm => OnCharmedEnd,
        EFighterSpecialState.Fear => OnFearedEnd,
        EFighterSpecialState.Taunt => OnTauntEnd,
        _ => null,
    })?.Invoke();
}
