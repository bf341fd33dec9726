using PawBrawl.Match.Units;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The player fetches so many crystals; what he loses meanwhile counts against them.</summary>
/// <param name="retry">Where he goes on when he is knocked out.</param>
public abstract class HarvestCrystalState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, string name, int crystalToHarvest, EPBLevelFTUESubState next, EPBLevelFTUESubState retry, params EPBRestrictionType[] free)
    : FTUEActionState(manager, step, EPBObjectiveType.CollectCrystal, free)
{
    protected int CrystalHarvested { get; private set; }

    protected override void StartStep()
    {
        base.StartStep();
        CrystalHarvested = 0;
        SetUpObjective(name, crystalToHarvest);
    }

    protected override void ExitStep()
    {
        base.ExitStep();
        if (!IsCleared) Menu.HideObjective();
    }

    protected override void ActivateObjective()
    {
        base.ActivateObjective();
        if (MainObjective.ObjectiveTarget is VoduzNetworker player) player.OnCrystalChanged += OnCrystalChanged;
    }

    protected override void DeactivateObjective()
    {
        base.DeactivateObjective();
        if (MainObjective.ObjectiveTarget is VoduzNetworker player) player.OnCrystalChanged -= OnCrystalChanged;
    }

    protected override void ObjectiveReach()
    {
        if (IsCleared) return;
        base.ObjectiveReach();
        EmptyCluster();
        HideHints();
        GoTo(next);
    }

    protected override void ResetStepOnRespawn() => GoBackTo(retry);

    protected virtual void OnCrystalChanged(int was, int now)
    {
        if (IsCleared) return;
        CrystalHarvested += now - was;
        UpdateObjectiveProgression($"{CrystalHarvested}");
        if (CrystalHarvested >= crystalToHarvest) ObjectiveReach();
    }

    /// <summary>Markers that show where crystals are. Unlike those of other steps they do not end the step when they are reached.</summary>
    protected void ShowHints() => Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, true);

    void HideHints()
    {
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, false);
        Manager.IncreaseColliderActionIndex();
    }
}
