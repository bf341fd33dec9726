using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>Runs the card battle's scene: owns the machine that leads from the first card to the end.</summary>
[StateOf<GameAppState>]
public sealed class BattlePlayState() : PlayState(EGameScene.Battle)
{
    readonly List<FSM> m_BattleFsms = [];
    bool m_IsPaused;

    public static BattlePlayState? ActiveInstance { get; private set; }

    /// <summary>The machine of the running battle.</summary>
    public static FSM? ActiveSubFsm { get; private set; }

    public override void Enter()
    {
        base.Enter();
        (ActiveInstance, ActiveSubFsm) = (this, null);
        // Else it would not notice that something covers it.
        Fsm!.ExecuteBackgroundUpdates = true;
        CreateSubFsm();
        Play(EFmodEvent.BackgroundMusic_BattleMusic1, "MatchState", "pre-match");
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Update()
    {
        base.Update();
        var battle = InGameBattleState.BattleData;
        Pause(battle is { Started: true, Ended: false } && !IsTopStateInHierarchy);
        if (m_IsPaused) battle!.Wait(World.Clock.RealDelta);
    }

    public override void Exit()
    {
        base.Exit();
        Pause(false);
        ActiveInstance = null;
        ActiveSubFsm = GameParentFsm = null;
        foreach (var fsm in m_BattleFsms) RemoveSubFsm(fsm.Reference);
        m_BattleFsms.Clear();
    }

    public void BackToMenu(EAppState state, bool disconnect)
    {
        if (!Main.MainMenuInGame) WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        FadeAndReload();
    }

    public FSM? GetGameFsm(int idx = 0) => m_BattleFsms.ElementAtOrDefault(idx);
    public T? GetGameFsmState<T>(object stateReference, int idx = 0) where T : FSMState => GetGameFsm(idx)?.GetState(stateReference) as T;

    /// <summary>Fades to black and starts the scene again.</summary>
    public static void ReloadCurrentState(Action? done = null)
    {
        if (ActiveSubFsm?.TopState is GenericAppState top) top.FadeAndReload(done);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Back")) return false;
        BackToMenu();
        return true;
    }

    /// <summary>A battle's steps, with the first one asked for.</summary>
    public static FSM CreateBattle()
    {
        var fsm = new FSM(ESubFsm.Battle);
        fsm.SetDefaultOption(FSM.EQueue.Push);
        fsm.SetDefaultOption(FSM.EStack.Replace);
        fsm.SetDefaultOption(FSM.EExit.DoNothing);
        fsm.RegisterState(new InitBattleState());
        fsm.RegisterState(new InGameBattleState());
        fsm.RegisterState(new WinBattleState());
        fsm.RegisterState(new LoseBattleState());
        fsm.SetState(EBattleState.Init);
        return fsm;
    }

    /// <summary>While a question or a lost network covers the battle, nobody can play cards: buddies and clock wait too.</summary>
    void Pause(bool pause)
    {
        if (m_IsPaused == pause) return;
        m_IsPaused = pause;
        TimeModule.PauseTime(pause);
    }

    void CreateSubFsm()
    {
        var fsm = CreateBattle();
        PushSubFsm(fsm);
        m_BattleFsms.Add(fsm);
        ActiveSubFsm ??= fsm;
    }
}
