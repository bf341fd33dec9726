using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Lessons;

namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>Runs the card battle's scene: owns the machine that leads from the first card to the end.</summary>
[StateOf<GameAppState>]
public sealed class BattlePlayState() : PlayState(EGameScene.Battle)
{
    readonly List<FSM> m_BattleFsms = [];

    public static BattlePlayState? ActiveInstance { get; private set; }

    /// <summary>The machine of the running battle.</summary>
    public static FSM? ActiveSubFsm { get; private set; }

    public override void Enter()
    {
        base.Enter();
        (ActiveInstance, ActiveSubFsm) = (this, null);
        CreateSubFsm();
        Play(EFmodEvent.BackgroundMusic_BattleMusic1, "MatchState", "pre-match");
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
        CardLessons.BeginIfNew();
    }

    public override void Exit()
    {
        base.Exit();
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

    void CreateSubFsm()
    {
        var fsm = CreateBattle();
        // Buddies and clock wait for no question that lies over the battle, so neither do those who play cards. Only its end does.
        (fsm.ExecuteBackgroundUpdates, fsm.ProcessBackgroundStateChanges) = (true, false);
        PushSubFsm(fsm);
        m_BattleFsms.Add(fsm);
        ActiveSubFsm ??= fsm;
    }
}
