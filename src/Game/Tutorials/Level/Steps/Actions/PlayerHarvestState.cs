namespace PawBrawl.Tutorials.Level.Steps.Actions;

/// <summary>The player digs, with his own hammer.</summary>
public sealed class PlayerHarvestState(PBLevelFTUEManager manager)
    : HarvestCrystalState(manager, EPBLevelFTUESubState.PlayerCollectCrystal, "HarvestCrystal", c_Crystals, EPBLevelFTUESubState.ReachMarkerAfterHarvest, EPBLevelFTUESubState.InstructionHarvest,
        EPBRestrictionType.Movement, EPBRestrictionType.VoduzMainAttackAction)
{
    const int c_Crystals = 10;

    bool m_ObjectiveShown;

    protected override EPBRestrictionType Taught => EPBRestrictionType.VoduzMainAttackAction;

    protected override void StartStep()
    {
        base.StartStep();
        m_ObjectiveShown = false;
        ShowHints();
        Menu.HighlightMainAttackButton(true);
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        Menu.HighlightMainAttackButton(false);
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        Menu.HighlightMainAttackButton(false);
    }

    /// <summary>The task appears once he has found out how.</summary>
    protected override void OnCrystalChanged(int was, int now)
    {
        if (!m_ObjectiveShown && !IsCleared && now > was)
        {
            m_ObjectiveShown = true;
            ShowObjective();
        }
        base.OnCrystalChanged(was, now);
    }
}
