/*
 * Takes the whole shell through its life: scene changes, pop-ups, errors, pauses, cheats, a lost
 * network and refused builds. Most tests start a ShellGame, which returns when its first scene is
 * ready, ask for something through Main, GameManager or a button, and wait until the state
 * machines show the outcome. Pop-ups and full screens are states of the outer machine, seen
 * through Main.TopState, while scenes and the pause live in the inner one, seen through shell.Fsm.
 * Errors the game has logged are collected with TakeErrors, where a test expects them.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.App.PopUps;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Sound;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hosting;
using PawBrawl.Menus.Debug;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Boot;
using PawBrawl.Services.Input;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.App;

public sealed class ShellTests
{
    /// <summary>
    /// Throws at the moment named by the argument: on entering, in each frame, or on leaving.
    /// </summary>
    sealed class FaultyState(string when) : ProjectAppState("Faulty")
    {
        public override void Enter()
        {
            base.Enter();
            if (when == "enter") throw new InvalidOperationException("Fault");
            // Ends at once, so that Exit is reached without help from the test.
            if (when == "exit") EndState();
        }

        public override void Exit()
        {
            base.Exit();
            if (when == "exit") throw new InvalidOperationException("Fault");
        }

        public override void Update()
        {
            if (when == "frame") throw new InvalidOperationException("Fault");
        }
    }

    sealed class FaultyManager : BaseSceneManager
    {
        protected override void CreateLevel() => throw new InvalidOperationException("Fault");
    }

    /// <summary>
    /// The event must come even though CreateLevel throws, as whoever waits for the level would
    /// otherwise wait on. The error is still reported, once.
    /// </summary>
    [Fact]
    public void A_level_that_cannot_be_built_keeps_nobody_waiting()
    {
        using var game = new TestGame();
        bool isTold = false;
        // Listens before the manager is added, so the event cannot be missed.
        BaseSceneManager.OnLevelCreated += () => isTold = true;
        new SceneObject("Scene").Add<FaultyManager>();
        game.Until(() => isTold);
        Assert.Single(game.TakeErrors());
    }

    [Fact]
    public void Scenes_change_and_come_back()
    {
        using var shell = new ShellGame();
        Assert.NotNull(SoundEngine.Current.VolumeOf);
        Assert.True(AssetLoader.IsAssetPackageLoaded(EBundle.Weapons));
        var lobby = GameManager.Instance;
        lobby!.ChangeScene(EGameScene.PBDebugMenu);
        // Asked for while the first change is under way: the debug menu is still where the game
        // arrives.
        lobby.ChangeScene(EGameScene.PBEndGame);
        shell.UntilIn(EGameScene.PBDebugMenu);
        Assert.IsType<PBDebugMenuGameManager>(GameManager.Instance);
        // The weapons were loaded for the lobby and are let go with it.
        Assert.False(AssetLoader.IsAssetPackageLoaded(EBundle.Weapons));
        GameManager.Instance.ChangeScene(EGameScene.PBMainLobby);
        shell.UntilIn(EGameScene.PBMainLobby);
        // The scenes that were left have been unloaded.
        Assert.Single(World.Scenes.All);

        // A question that nobody answers stays, and holds up nothing.
        Main.PopUpInfo("Notice");
        shell.Game.Until(static () => Main.TopState is PopUp);
        GameManager.Instance!.ChangeScene(EGameScene.PBDebugMenu);
        shell.UntilIn(EGameScene.PBDebugMenu);
        Assert.IsType<PopUp>(Main.TopState);
    }

    [Fact]
    public void A_server_waits_in_its_own_scene()
    {
        using var shell = new ShellGame(isServer: true);
        Assert.True(PawBrawlGameManager.IsServer && PBServerAppState.Instance != null);
        // Nobody could close a pop-up there.
        Main.PopUpError("Fault");
        bool isAnswered = false;
        Main.PopUpInfo("Notice", onExitPopup: () => isAnswered = true);
        shell.Game.Seconds(0.5);
        // With nobody to press a button, the exit callback runs by itself and no pop-up stays on
        // top.
        Assert.True(isAnswered && Main.TopState is GameAppState);
        Assert.Single(shell.Game.TakeErrors());
    }

    [Theory]
    [InlineData("enter")]
    [InlineData("frame")]
    [InlineData("exit")]
    public void An_error_in_a_state_becomes_a_pop_up_and_the_game_goes_on(string when)
    {
        using var shell = new ShellGame();
        shell.Fsm.SetVolatileState(new FaultyState(when));
        shell.Game.Until(() => Main.TopState is ErrorPopUp);
        // Gives the state that fails in each frame many frames to fail in.
        shell.Game.Seconds(1);
        // The state may already be gone when it failed on entering or leaving, so finding none is
        // fine.
        shell.Fsm.GetStates().Find(s => s is FaultyState)?.EndState();
        shell.Press("Close");
        Assert.IsType<GameAppState>(Main.TopState);
        // Told in the log once for each, however many frames it lasted.
        Assert.InRange(shell.Game.TakeErrors().Count, 1, 3);
    }

    [Fact]
    public void An_error_that_comes_while_the_pop_up_closes_is_shown_too_also_on_a_full_disk()
    {
        using var shell = new ShellGame();
        // Nothing can be written there.
        Directory.CreateDirectory(Path.Join(IO.DataPath, "Preferences.json"));
        Main.PopUpError("First");
        shell.Game.Until(static () => Main.TopState is ErrorPopUp);
        shell.Game.Until(static () => !PawBrawl.UI.Events.RegisterUI.IsLockedUIEvents);
        // Clicked directly, because Press would wait half a second and the pop-up would be closed
        // by then.
        Assert.True(Find<Button>("Close").Click());
        // Either sign tells that closing has begun: the state is over, or the interface is locked.
        // The second error has to fall into this gap.
        shell.Game.Until(static () => Main.TopState!.IsOver() || PawBrawl.UI.Events.RegisterUI.IsLockedUIEvents);
        Main.PopUpError("Second");
        shell.Game.Seconds(1);
        Assert.IsType<ErrorPopUp>(Main.TopState);
        Assert.Equal("Second", Find<Text>("PopUpText").Value.Trim());
        shell.Press("Close");
        Assert.IsType<GameAppState>(Main.TopState);
        Assert.Equal(2, shell.Game.TakeErrors().Count);

        // Takes the last match among the scene roots and throws if there is none.
        static T Find<T>(string name) where T : Component => World.Scenes.Roots().SelectMany(r => r.GetAll<T>()).Last(c => c.Name == name);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_who_started_the_game_for_it_can_cheat_and_nobody_in_production(bool cheats)
    {
        using var shell = new ShellGame(cheats: cheats);
        var devices = World.Get<InputDevices>();
        // The gesture, with three frames to a step. While the left button is held: right down,
        // middle down, middle up, right up, then right down and up once more. Letting go of left
        // and pressing it again completes it.
        foreach (var (button, isDown) in new[] { (EKey.Mouse0, true), (EKey.Mouse1, true), (EKey.Mouse2, true), (EKey.Mouse2, false), (EKey.Mouse1, false), (EKey.Mouse1, true), (EKey.Mouse1, false), (EKey.Mouse0, false), (EKey.Mouse0, true) })
        {
            devices.Tell(button, isDown);
            shell.Game.Frames(3);
        }
        // The same gesture does nothing in a game that was started without cheats.
        Assert.Equal(cheats, CheatActivator.CheatEnabled);
        devices.Tell(EKey.LeftControl, true);
        shell.Game.Frames(1);
        Assert.Equal(cheats, Main.CanCheatGame());
        // Control is still held and the gesture was made, so the environment alone turns the
        // answer to no.
        TQSettings.LoadInstance(EBuildVersionEnvironment.Production);
        Assert.False(Main.CanCheatGame());
    }

    /// <summary>
    /// Skips the core scene, so the lobby has to bring its camera along and must start without an
    /// error.
    /// </summary>
    [Fact]
    public void A_scene_started_by_itself_runs_with_cameras_and_sheets()
    {
        using var shell = new ShellGame(alone: EGameScene.PBMainLobby);
        Assert.NotNull(CameraManager.UICamera);
        Assert.Empty(shell.Game.TakeErrors());
    }

    [Fact]
    public void A_paused_game_is_left_for_the_lobby_and_nothing_of_it_stays()
    {
        using var shell = new ShellGame();
        CheatActivator.Activate();
        GameManager.Instance!.ChangeScene(EGameScene.PBDebugMenu);
        shell.UntilIn(EGameScene.PBDebugMenu);
        shell.Press("Pause");
        Assert.IsType<PauseState>(shell.Fsm.TopState);
        shell.Press("Home");
        shell.UntilIn(EGameScene.PBMainLobby);
        // Only the lobby's own state is left; neither the pause nor the debug menu remains below
        // it.
        Assert.Single(shell.Fsm.GetStates());
    }

    [Fact]
    public void A_game_whose_scene_state_is_gone_begins_again_in_the_lobby()
    {
        using var shell = new ShellGame();
        var first = shell.Fsm;
        first.TopState!.EndState();
        // Compares machines, because the old one could still look like a lobby for a moment. Only
        // a new one proves that the game began again.
        shell.Game.Until(() => GameAppState.ActiveSubFsm is { } fsm && fsm != first);
        shell.UntilIn(EGameScene.PBMainLobby);
    }

    [Fact]
    public void A_pop_up_without_its_template_does_not_block_the_game()
    {
        using var shell = new ShellGame();
        bool isClosed = false;
        Main.PopUpInfo("Here", onExitPopup: () => isClosed = true, popupVariant: "NoSuchPopUp");
        shell.Game.Seconds(0.5);
        // A pop-up with a Close button must appear although the variant does not exist, and the
        // missing template is reported as an error.
        shell.Press("Close");
        shell.Game.Until(() => isClosed && Main.TopState is GameAppState);
        Assert.NotEmpty(shell.Game.TakeErrors());
    }

    /// <summary>
    /// Both are asked for at once and the later one lies on top, so Close answers the second before
    /// Validate answers the first.
    /// </summary>
    [Fact]
    public void Pop_ups_queue_up_answer_and_are_used_again()
    {
        using var shell = new ShellGame();
        var heard = new List<string>();
        var first = Main.YesNoPopUp("First?", onValidate: () => heard.Add("yes"), onCancel: () => heard.Add("no"));
        var second = Main.PopUpInfo("Second", onExitPopup: () => heard.Add("closed"));
        Assert.Equal(["PopUp0", "PopUp1"], [first!.Reference, second!.Reference]);
        shell.Game.Until(() => Main.TopState == second);
        shell.Game.Seconds(0.5);
        shell.Press("Close");
        shell.Press("Validate");
        Assert.Equal(["closed", "yes"], heard);
        // The first pop-up is finished by now, and its very object serves the third.
        Assert.Same(first, Main.PopUpInfo("Third"));
    }

    [Theory]
    [InlineData("Common/YesNoBluePopup")]
    [InlineData("LevelUpPopUp")]
    [InlineData("Reward/InventoryItemRewardPopUp")]
    public void No_press_reaches_what_lies_below_a_pop_up(string variant)
    {
        using var shell = new ShellGame();
        var corner = new System.Numerics.Vector2(3, 3);
        // Nothing is hit in the corner beforehand, so what is hit later came with the pop-up.
        Assert.Empty(UserInterface.Current!.Pointers.AllAt(corner));
        var popUp = Main.PopUp("", popupVariant: "PawBrawl/" + variant);
        shell.Game.Until(() => Main.TopState == popUp);
        shell.Game.Seconds(0.5);
        Assert.NotEmpty(UserInterface.Current!.Pointers.AllAt(corner));
        // Nothing was won.
        shell.Game.TakeErrors();
    }

    [Fact]
    public void A_lost_network_covers_the_game_until_it_is_back()
    {
        using var shell = new ShellGame();
        // Points at the local machine, so the check for a connection does not depend on the
        // outside.
        ServiceAddress.Own = Task.FromResult(new Uri("http://127.0.0.1"));
        InternetConnectivityManager.SimulateConnectionLost = false;
        // The value may be null, so it is compared with true to wait for a definite yes.
        shell.Game.Until(() => InternetConnectivityManager.IsConnected == true);
        var question = Main.YesNoPopUp("Leave?");
        shell.Game.Until(() => Main.TopState == question);
        InternetConnectivityManager.SimulateConnectionLost = true;
        shell.Game.Until(() => EPBAppState.NoConnection.Equals(Main.TopState?.Reference));
        shell.Game.Seconds(0.5);
        // Nothing can be answered now, so the question must not lie above the reason.
        Assert.True(UserInterface.Current!.Pointers.AllAt(World.Scenes.Find("NoConnection")!.Get<Area>()!.WorldRect().Center).First().IsBelow(World.Scenes.Find("NoConnection")!));
        InternetConnectivityManager.SimulateConnectionLost = false;
        // The question was only covered, not dropped, and is on top again.
        shell.Game.Until(() => Main.TopState == question);
    }

    [Fact]
    public void Developers_reach_each_of_the_lobbys_screens_by_its_name()
    {
        using var shell = new ShellGame(cheats: true);
        // Registers the lobby's codes, which must be there before one is tried by name.
        LobbyCheatCodes.Init();
        Assert.True(PBCheatCodeManager.TryExecuteCheatCode(nameof(EPBAppState.TitleMenu), null));
        shell.Game.Until(() => EPBAppState.TitleMenu.Equals(PBMainLobbyPlayAppState.Instance!.StateMachine!.TopStateReference));
    }

    [Fact]
    public void Developers_open_and_close_the_clock_of_the_side_games()
    {
        using var shell = new ShellGame(cheats: true);
        LobbyCheatCodes.Init();
        foreach (bool isOpen in new[] { true, false })
        {
            // The same code opens the clock the first time and closes it the second.
            Assert.True(PBCheatCodeManager.TryExecuteCheatCode("Time Speed", null));
            // Reads as (found != null) == isOpen, so one condition serves both rounds.
            shell.Game.Until(() => World.Scenes.Get<MGCheatTime>() != null == isOpen);
        }
    }

    /// <summary>
    /// The build passes when the oldest allowed is 21970 and is refused at 21971. A version that is
    /// no number is refused too, and maintenance stops even a build that is new enough.
    /// </summary>
    [Theory]
    [InlineData(21970, false, EAppState.Game)]
    [InlineData(21971, false, EAppState.WrongAppVersion)]
    [InlineData(null, false, EAppState.WrongAppVersion)]
    [InlineData(1, true, EAppState.Maintenance)]
    public void Old_builds_and_maintenance_end_in_a_screen_of_their_own(int? oldest, bool isMaintenance, EAppState screen)
    {
        using var services = new FakeServices();
        using var shell = new ShellGame();
        // Maintenance is JSON inside a JSON string, hence the escaped quotes. The answer is set
        // before signing in, which asks for it.
        services.Answer("GetTitleData", $$"""{"data":{"MinAppVersion":"{{oldest?.ToString() ?? "null"}}","Maintenance":"{\"InProgress\":{{(isMaintenance ? "true" : "false")}} }"} }""");
        FakeServices.SignIn(shell.Game);
        // Either the sign-in got as far as making an avatar, or another screen has covered the
        // game.
        shell.Game.Until(() => EPBAppState.AvatarCreationMenu.Equals(PBMainLobbyPlayAppState.Instance?.StateMachine?.TopStateReference) || Main.TopState is not GameAppState);
        shell.Game.Seconds(2);
        // Searches the whole stack, since the expected state need not be the top one.
        Assert.Contains(Main.ApplicationFsm!.GetStates(), s => s.Reference.Equals(screen));
    }
}
