using PawBrawl.App.Screens;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>
/// One step of the training arena: something is said or something is to be done. It asks its machine for the next one by itself.
/// A knock-out of the player leads back to where the current part began.
/// </summary>
public abstract class PBLevelFTUESubState(PBLevelFTUEManager manager, EPBLevelFTUESubState step) : ProjectAppState(step)
{
    VoduzNetworker? m_Player;

    /// <summary>The rivals of this step, whether it called them or the one before.</summary>
    protected List<VoduzNetworker> BotToKill { get; private set; } = [];

    /// <summary>The step's task is done. What happens after that no longer counts.</summary>
    protected bool IsCleared { get; private set; }

    protected PBLevelFTUEManager Manager => manager;
    protected PBLevelFTUEMenuState Menu => manager.FTUEMenuState;

    public override void Enter()
    {
        base.Enter();
        IsCleared = false;
        m_Player = manager.UserPlayer.Live();
        if (m_Player != null)
        {
            m_Player.OnKO += ResetStepOnKO;
            m_Player.OnRespawn += ResetStepOnRespawn;
        }
        StartStep();
    }

    public override void Exit()
    {
        base.Exit();
        if (m_Player is { } player)
        {
            player.OnKO -= ResetStepOnKO;
            player.OnRespawn -= ResetStepOnRespawn;
        }
        ExitStep();
    }

    /// <summary>A step that interrupted another one leaves the machine at once, so that it does not stay below the next.</summary>
    public override void AskForExit(FSMState nextState)
    {
        base.AskForExit(nextState);
        EndState();
    }

    /// <summary>For developers: as if the player had done it.</summary>
    public virtual void SkipState() { }

    public virtual void SetBotToKill(List<VoduzNetworker> bots) => BotToKill = bots;

    protected virtual void StartStep() { }
    protected virtual void ExitStep() { }
    protected virtual void ResetStepOnKO() { }
    protected virtual void ResetStepOnRespawn() { }

    /// <summary>Done, and over.</summary>
    protected virtual void ObjectiveReach()
    {
        IsCleared = true;
        ObjectiveCleared();
        EndState();
    }

    protected virtual void ObjectiveCleared() => AmplitudeAnalytics.Instance.SendFTUEStepCompleted((EPBLevelFTUESubState)Reference);

    protected virtual void SpawnCrystalMine()
    {
        foreach (var crystal in manager.GetCrystal() ?? []) crystal.Live()?.SpawnMine();
    }

    /// <summary>What was mined has served.</summary>
    protected void EmptyCluster()
    {
        foreach (var crystal in manager.GetCrystal() ?? []) crystal.Live()?.PlayerReachObjective();
        manager.IncreaseCrystalIndex();
    }

    /// <summary>Replaces the rivals of the last try. A ring marks each.</summary>
    protected virtual void SpawnBots()
    {
        PBLevelFTUEManager.Killbots(BotToKill);
        BotToKill = manager.SpawnBots(spawnWithMarker: true) ?? [];
    }

    /// <summary>Opens the way.</summary>
    protected virtual void DisableGate()
    {
        if (manager.GetGates()?.FirstOrDefault().Live() is { } gate) SFXManager.CreateSFX(new SoundEvent(EFmodEvent.PawBrawl_General_KeyJingle), gate.Position);
        manager.SetActiveGates(PBLevelFTUEManager.Incrementation.Current, false);
        manager.IncreaseGateIndex();
    }

    protected void GoTo(EPBLevelFTUESubState step) => Fsm!.SetState(step);

    /// <summary>The player starts this part anew.</summary>
    protected void GoBackTo(EPBLevelFTUESubState step)
    {
        EndState();
        GoTo(step);
    }
}
