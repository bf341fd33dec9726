using System.Numerics;
using PawBrawl.Match.Control;

namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>The first steps. The task appears once the player has found out how.</summary>
public sealed class ReachMarkerFirstMoveState(PBLevelFTUEManager manager)
    : ReachMarkerState(manager, EPBLevelFTUESubState.ReachMarkerFirstMove, EPBLevelFTUESubState.InstructionHarvest, EPBRestrictionType.Movement)
{
    bool m_alreadyMoved;

    protected override float DelayBeforeHidingObjective => c_CheerFor;
    protected override EPBRestrictionType Taught => EPBRestrictionType.Movement;

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_alreadyMoved || PlayerControls.Move == Vector2.Zero) return;
        m_alreadyMoved = true;
        ShowObjective();
    }

    protected override void StartStep()
    {
        base.StartStep();
        m_alreadyMoved = false;
        Menu.HighlightJoystick(true);
        SetUpObjective("ReachMarkerFirstMove");
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        Menu.HighlightJoystick(false);
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        Menu.HighlightJoystick(false);
        Menu.HideObjective();
    }

    protected override void ResetStepOnRespawn()
    {
        Manager.DecreaseColliderActionIndex();
        GoBackTo(EPBLevelFTUESubState.InstructionStart);
    }
}
