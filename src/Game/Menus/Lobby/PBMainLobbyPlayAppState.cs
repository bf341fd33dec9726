using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Flow;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Lobby;

/// <summary>
/// Runs the lobby's scene: owns the machine of all its screens, from signing in to the hub and everything behind it. Each entry
/// of the lobby begins anew with signing in, which lets a player pass who is signed in already.
/// </summary>
[StateOf<GameAppState>]
public sealed partial class PBMainLobbyPlayAppState() : PlayState(EGameScene.PBMainLobby)
{
    const string c_StateMachine = "PBMainLobbyPlayAppStateFSM", c_MenuName = "MenuName";

    bool m_FromGame;

    /// <summary>None before the game runs.</summary>
    public static PBMainLobbyPlayAppState? Instance { get; private set; }

    /// <summary>A party was joined, and its screen need not be opened any more.</summary>
    public static bool SkipToPartyHandled { get; set; }

    /// <summary>Changes between the lobby's screens. None before the first entry.</summary>
    public DynamicFSM? StateMachine { get; private set; }

    protected override string Template => "";

    public override void Initialize()
    {
        base.Initialize();
        Instance = this;
        PBFTUEManager.InitFTUEData();
        PBPlayAppState.OnEntered += SetFromGame;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        PBPlayAppState.OnEntered -= SetFromGame;
        if (Instance == this) Instance = null;
    }

    public override void Enter()
    {
        ClientPlayFabManager.AuthenticationModule?.RestoreCredentials();
        base.Enter();
        PBPlayFast.Instance.Live()?.Leave();
        InitStateMachine();
        PlayMusic();
        FollowParty();
    }

    public override void Exit()
    {
        base.Exit();
        SkipToPartyHandled = false;
        StopFollowingParty();
        RemoveSubFsm(c_StateMachine);
    }

    /// <summary>A match has begun: the next entry comes out of it, and the player's party knows where he is.</summary>
    public void SetFromGame()
    {
        m_FromGame = true;
        MainMenuLobbyMenuState.CountMatch();
        FusionPartyManager.UpdatePlayerGameStateForParty(true);
    }

    void InitStateMachine()
    {
        StateMachine = new DynamicFSM(c_StateMachine);
        StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        StateMachine.SetDefaultOption(FSM.EStack.Replace);
        StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        StateMachine.RegisterStatesOf<PBMainLobbyPlayAppState>();
        PushSubFsm(StateMachine);
        StateMachine.ChangeState(EPBAppState.PBAutoLogin);
    }

    void PlayMusic()
    {
        if (PBFTUEManager.IsFirstGameVSBot && !PBFTUEManager.FTUELevelTutorialEnabled) return;
        Play(EFmodEvent.PawBrawl_Music_Menu, c_MenuName, m_FromGame ? "Main" : "Splash");
        m_FromGame = false;
    }
}
