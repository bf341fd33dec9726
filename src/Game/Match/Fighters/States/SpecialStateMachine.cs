using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Fighters.States;

/// <summary>
/// The crowd control that a fighter is under. A new one takes the place of the old, and lasts at least as long as that had
/// left. All but a root keep the fighter from acting.
/// </summary>
public sealed class SpecialStateMachine : DynamicFSM
{
    const string c_SkillControlKey = "SpecialStateMachine";
    const float c_Shortest = 0.01f;

    public SpecialStateMachine(FighterStateMachine fighterStateMachine) : base("SpecialStateMachine")
    {
        FighterStateMachine = fighterStateMachine;
        SetDefaultOption(EQueue.Clear);
        SetDefaultOption(EStack.Replace);
        SetDefaultOption(EExit.DoNothing);
        foreach (BaseSpecialState state in (ReadOnlySpan<BaseSpecialState>)
            [new NormalState(this), new StunState(this), new KnockBack(this), new KnockBackOutside(this), new RootState(this), new CharmState(this), new FearState(this), new TauntState(this)])
            RegisterState(state);
        ChangeState(EFighterSpecialState.None);
    }

    public FighterStateMachine FighterStateMachine { get; }

    /// <summary>Who applied the latest control, and from where.</summary>
    public EntityNetworker? Controller { get; private set; }
    public Vector3 ControllerPosition { get; private set; }

    /// <summary>Where a push goes; away from its source without it.</summary>
    public Vector3? ControlDirection { get; private set; }

    /// <summary>Seconds left.</summary>
    public float Duration { get; private set; }

    /// <summary>Seconds that the latest control meant by itself. A push ends with them, even where an older control goes on.</summary>
    public float OwnDuration { get; private set; }

    public bool IsUnderControl => CurrentStateRef is EFighterSpecialState and not EFighterSpecialState.None;

    public bool FighterIsResistant =>
        FighterStateMachine.Fighter.UnitProperties.GetProperty(EUnitProperty.Invulnerable, 0) > 0 || FighterStateMachine.Fighter.IsEntrySkillState;

    /// <summary>Who is rooted goes on fighting.</summary>
    public static bool IsException(EFighterSpecialState type) => type == EFighterSpecialState.Root;

    public void ApplyControl(SSControl control, Vector3 sourcePosition, EntityNetworker? controller, Vector3? direction)
    {
        if (FighterIsResistant || States.GetValueOrDefault(control.Type) is not BaseSpecialState state) return;
        float duration = state.GetDuration(control.Value, sourcePosition);
        if (duration <= c_Shortest) return;
        (Controller, ControllerPosition, ControlDirection) = (controller, sourcePosition, direction);
        Duration = Math.Max(Duration, OwnDuration = duration);
        ChangeState(control.Type);
        if (!IsException(control.Type)) FighterStateMachine.StartSkillControl(c_SkillControlKey, Duration);
    }

    public void StopAllControl()
    {
        Duration = 0;
        ChangeState(EFighterSpecialState.None);
        FighterStateMachine.StopSkillControl(c_SkillControlKey);
    }

    /// <summary>The fighter leaves the arena. What shows its control goes at once, as the machine does not run any more.</summary>
    public void End()
    {
        StopAllControl();
        Update();
    }

    public override void Update()
    {
        base.Update();
        if (Duration <= 0) return;
        OwnDuration -= World.Clock.Delta;
        Duration -= World.Clock.Delta;
        if (Duration <= 0) StopAllControl();
    }
}
