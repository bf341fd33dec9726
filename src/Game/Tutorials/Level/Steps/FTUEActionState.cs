using PawBrawl.Data.Creatures;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Rules;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The player has to do something. He has the controls for it and none that he does not know yet.</summary>
/// <param name="free">Those controls.</param>
public abstract class FTUEActionState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, EPBObjectiveType objectiveType, params EPBRestrictionType[] free) : PBLevelFTUESubState(manager, step)
{
    protected const float c_CheerFor = 2;

    BuddyInvokerUI? m_PointedAt;

    /// <summary>Withheld when true.</summary>
    protected Dictionary<EPBRestrictionType, bool> Restrictions { get; } = [];

    protected Objective MainObjective { get; private set; } = new(EPBObjectiveType.None, null);

    /// <summary>Seconds for which the panel shows that it is done.</summary>
    protected virtual float DelayBeforeHidingObjective => c_CheerFor;

    /// <summary>The control that is taught here: knocked out, the player hears about it once more before he gets it back.</summary>
    protected virtual EPBRestrictionType Taught => EPBRestrictionType.None;

    public override void Enter()
    {
        base.Enter();
        ActivateObjective();
    }

    public override void Exit()
    {
        base.Exit();
        DeactivateObjective();
    }

    public override void SkipState() => ObjectiveReach();

    protected override void StartStep()
    {
        base.StartStep();
        InitRestrictions();
        Manager.SetRestriction(Restrictions);
    }

    protected override void ObjectiveReach()
    {
        if (IsCleared) return;
        Menu.ObjectiveCleared(DelayBeforeHidingObjective);
        base.ObjectiveReach();
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        Manager.SetActiveColliderAction(PBLevelFTUEManager.Incrementation.Current, false);
        ResetStepRestriction();
        Manager.SetRestriction(Restrictions);
    }

    protected override void ResetStepOnRespawn()
    {
        base.ResetStepOnRespawn();
        EndState();
    }

    protected virtual void InitRestrictions()
    {
        for (var type = EPBRestrictionType.None + 1; type < EPBRestrictionType.Count; type++) Restrictions[type] = !free.Contains(type);
    }

    protected virtual void ResetStepRestriction()
    {
        if (Taught != EPBRestrictionType.None) Restrictions[Taught] = true;
    }

    protected virtual void ActivateObjective() => MainObjective = Manager.GetObjective(objectiveType);
    protected virtual void DeactivateObjective() { }
    protected virtual void ShowObjective() => Menu.ShowObjective();
    protected virtual void UpdateObjectiveProgression(string text) => Menu.UpdateObjectiveProgression(text);

    /// <param name="step">Names the task's text.</param>
    /// <param name="toReach">0 for a task that is not counted.</param>
    protected virtual void SetUpObjective(string step, int toReach = 0) =>
        Menu.SetUpObjective(Localization.GetLocalizedText($"FTUEObjective_{step}"), toReach > 0 ? "0" : "", toReach > 0 ? $"/{toReach}" : "");

    /// <summary>A hand points at that buddy's button, until the player has used it.</summary>
    protected void HighlightBuddyInvoker(EUnitType buddy, bool on)
    {
        if (buddy == EUnitType.Buddy1) Menu.HighlightBuddyInvoker1(on);
        else if (buddy == EUnitType.Buddy2) Menu.HighlightBuddyInvoker2(on);
        else Menu.HighlightBuddyInvoker3(on);
        if (m_PointedAt != null) m_PointedAt.OnInput -= BuddyInvokerButtonPressed;
        m_PointedAt = on ? BuddyInvokerManager.Instance.Live()?.InvokerBtns.GetValueOrDefault(buddy) : null;
        if (m_PointedAt != null) m_PointedAt.OnInput += BuddyInvokerButtonPressed;
    }

    void BuddyInvokerButtonPressed(EBuddyInvokerInput input, System.Numerics.Vector3? place) => HighlightBuddyInvoker(m_PointedAt!.Unit, false);
}
