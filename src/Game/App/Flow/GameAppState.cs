using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Flow;

/// <summary>The running game: owns the machine of all scenes and of most menus.</summary>
[StateOf<Main>]
public sealed class GameAppState() : ProjectAppState(EAppState.Game)
{
    readonly List<FSM> m_GameFsms = [];

    /// <summary>None outside of the game.</summary>
    public static GameAppState? ActiveInstance { get; private set; }

    /// <summary>The machine of scenes and menus, through which everybody changes screens.</summary>
    public static FSM? ActiveSubFsm { get; private set; }

    /// <summary>A match runs, whatever lies over it.</summary>
    public static bool IsInsidePBPlay => ActiveSubFsm?.StateStack.Any(static entry => entry.State?.Reference is EGameScene.PBPlay) == true;

    public override void Initialize()
    {
        base.Initialize();
        (m_PrefabPath, m_BackgroundBehaviour) = ("Game/", EBackBehaviour.Hidden);
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        (ActiveInstance, ActiveSubFsm) = (this, null);
        CreateSubFsm();
    }

    public override void Exit()
    {
        base.Exit();
        ActiveInstance = null;
        ActiveSubFsm = GameParentFsm = null;
        UnloadPrefab();
        foreach (var fsm in m_GameFsms) RemoveSubFsm(fsm.Reference);
        m_GameFsms.Clear();
    }

    /// <summary>Never while a scene was started alone.</summary>
    public override bool IsOver() => !BaseSceneManager.StandaloneScene && m_GameFsms.Count > 0 && m_GameFsms.TrueForAll(fsm => fsm.IsOver);

    /// <summary>Pop-ups go on top; nothing takes its place.</summary>
    public override bool CanMoveTo(FSMState? nextState) => false;

    public void BackToMenu()
    {
        if (!Main.MainMenuInGame) WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        FadeAndReload();
    }

    public FSM? GetGameFsm(int idx = 0) => m_GameFsms.ElementAtOrDefault(idx);

    public T? GetGameFsmState<T>(object stateReference, int idx = 0) where T : FSMState => GetGameFsm(idx)?.GetState(stateReference) as T;

    /// <summary>Goes to the application's state that is left under a key, if there is one.</summary>
    public bool ReadAppState(EStateExchange appStateKey, EAppState defaultValue, bool resetAppState)
    {
        var state = ReadValue(appStateKey, defaultValue);
        if (state == EAppState.Count) return false;
        Fsm!.SetState(state);
        if (resetAppState) WriteValue(appStateKey, EAppState.Count);
        return true;
    }

    /// <summary>Fades to black and starts the scene again.</summary>
    public static void ReloadCurrentState(Action? done = null)
    {
        if (ActiveInstance != null && ActiveSubFsm?.TopState is GenericAppState top) top.FadeAndReload(done);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Pause")) ActiveSubFsm?.SetState(ECommonState.Pause, FSM.EQueue.Push, FSM.EStack.Push, true);
        else if (button.Name.Contains("Back")) BackToMenu();
        else return false;
        return true;
    }

    void CreateSubFsm()
    {
        // A question that stands open keeps nobody from a match that has been found, and a scene notices that it is covered.
        var fsm = new FSM(ESubFsm.Game) { ExecuteBackgroundUpdates = true };
        fsm.SetDefaultOption(FSM.EQueue.Push);
        fsm.SetDefaultOption(FSM.EStack.Replace);
        fsm.SetDefaultOption(FSM.EExit.DoNothing);
        fsm.RegisterStatesOf<GameAppState>();
        PushSubFsm(fsm);
        if (Main.MainMenuInGame) WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        if (!BaseSceneManager.StandaloneScene) fsm.SetState(EGameState.Loading);
        m_GameFsms.Add(fsm);
        ActiveSubFsm ??= fsm;
    }
}
