/*
 * Plays the first lessons of the game through its real input, against local services, and checks
 * that whoever obeys the pointing hand gets through. Each test enters the lobby, sets the lesson
 * progress in PBFTUEManager by hand and usually loads the lobby scene again, so that the lobby
 * starts from that progress. Follow then looks at the screen again and again and makes one move a
 * turn through Press or Push, until the condition it was given holds. These helpers let frames
 * pass themselves, so the game runs on while they press.
 */
using System.Net;
using System.Net.Sockets;
using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.PopUps;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.LocalServices.Content;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Menus.Results;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Session;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Hand;
using PawBrawl.UI.Events;
using PawBrawl.UI.Layout;

namespace PawBrawl.EndToEnd;

/// <summary>A pupil who knows nothing and only does what the doctor's hand points at.</summary>
public sealed class TourTests : ServedTests
{
    /// <summary>
    /// Press treats Everything like Mouse; the difference lies in Follow, which mixes in rounds of
    /// PressEverything for it.
    /// </summary>
    public enum Device { Mouse, Finger, Pad, Everything }

    static InputDevices Devices => World.Get<InputDevices>();

    [Theory]
    [InlineData(1280, 720, Device.Mouse)]
    [InlineData(1920, 1080, Device.Pad)]
    [InlineData(2560, 1080, Device.Finger)]
    [InlineData(1024, 768, Device.Finger)]
    [InlineData(1280, 720, Device.Everything)]
    public void Who_follows_the_hand_sees_all_of_the_lobby_whatever_else_he_presses(int width, int height, Device device)
    {
        // Nobody presses as fast as this test, which is more than one player's share of the services, and buys again before he hears that he has.
        Served.Game.Forgives = [.. Served.Game.Forgives, "No match server could be started", "too many requests", "You have this already"];
        Served.EnterLobby();
        // Set before anything is pressed, since Follow takes the middle of the screen from this
        // size and the points it presses have to fit it.
        UserInterface.Current!.ScreenSize = new(width, height);
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        Reenter();
        // The tour is cut into three legs, because a real match would be needed in between. This
        // one ends when the second lobby step is reached.
        Follow(device, static () => PBFTUEManager.CurrentStepUI == 2);
        Reenter();
        // No match servers run here. The second match is won.
        Follow(device, () => Served.Game.HasLogged("No match server could be started"));
        // The match that could not start is ended by hand here, and so is the lobby step after it,
        // so that the last leg can begin.
        PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        PBFTUEManager.EndFTUEStep(FTUEType.UI);
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
        Reenter();
        Follow(device, static () => PBFTUEManager.IsFTUECompleted);
    }

    [Fact]
    public void Who_presses_in_vain_in_the_bright_lobby_sees_at_once_that_there_is_one_way_on()
    {
        Served.EnterLobby();
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        Reenter();
        // A hand that exists is not enough: as long as the fader runs, Follow does not press
        // either.
        Served.Game.Until(static () => World.Scenes.Get<TutorialInput>() != null && !BlackFader.IsFading);
        // Without this look before the press, a lobby that is dark from the start would pass the
        // test as well.
        Assert.False(IsDark());
        Press(Device.Mouse, CanvasUtility.WorldToScreenPoint(World.Find("LoadoutButton")!.Position));
        // This is the whole time the lobby has to turn dark, so a slow fade before the background
        // appears would fail.
        Served.Game.Seconds(0.2);
        Assert.True(IsDark());
    }

    [Fact]
    public void Whoever_cannot_buy_what_the_hand_points_at_is_let_go_and_led_on_later()
    {
        Served.EnterLobby();
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        // Steps are ended one call at a time, so a type that has several steps stands in the list
        // several times.
        foreach (var step in (ReadOnlySpan<FTUEType>)[FTUEType.BotGame, FTUEType.BotGame, FTUEType.UI, FTUEType.UI, FTUEType.UI]) PBFTUEManager.EndFTUEStep(step);
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
        Reenter();
        // Follow tests its condition before it presses, so it stops with the pop-up open and the
        // purchase not yet made.
        Follow(Device.Mouse, static () => EPBAppState.ShopConfirmationPopUp.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
        Assert.True(IsDark());
        // The services know better than the game.
        string player = ClientPlayFabManager.PlayFabId;
        // The grant goes straight into the store and the game's own inventory is not refreshed, so
        // the shop still offers the ball and only the purchase itself is refused.
        Services.Backend.Store.Write(data => { Services.Backend.Inventory.Grant(data, player, [new Reward("TennisBall", 1)]); });
        Served.Press("ShopPurchaseButton");
        Served.Game.Until(static () => Main.TopState is ErrorPopUp);
        Served.Press("Close");
        Served.Game.Until(static () => Main.TopState is GameAppState);
        // Leaves the lobby time to take the darkness and the hand away after the pop-up has
        // closed.
        Served.Game.Seconds(1);
        Assert.False(IsDark());
        Assert.Null(World.Scenes.Get<TutorialInput>());
        // The refusal has to leave one error in the log, neither none nor a second one from what
        // follows.
        Assert.Single(Served.Game.TakeErrors());
        // Now the game learns that the ball is owned. Nobody waits for the answer here, because
        // Follow goes on until the next step is reached anyway.
        ClientPlayFabManager.InventoryModule!.Refresh(null, null);
        Follow(Device.Mouse, static () => PBFTUEManager.CurrentStepUI == 4);
    }

    [Fact]
    public void While_the_hand_lies_on_one_buddy_a_tap_on_another_changes_nothing()
    {
        Served.EnterLobby();
        PBFTUEManager.DebugResetFTUEData();
        foreach (var step in (ReadOnlySpan<FTUEType>)[FTUEType.Level, FTUEType.BotGame, FTUEType.VivuvevIvovaruva, FTUEType.UI]) PBFTUEManager.EndFTUEStep(step);
        Reenter();
        // Stops as soon as the hand's choice is selected and before it is pressed, so the
        // selection is still open to being changed by the taps below.
        Follow(Device.Mouse, static () => GamepadNavigator.CurrentSelectedButton is { Name: "Fluffkin" });
        // Taps Buddy0, Buddy1 and Buddy2 in turn, 60 above the point where each Tap object appears
        // on the screen.
        for (int i = 0; i < 3; i++) Press(Device.Mouse, CanvasUtility.WorldToScreenPoint(World.Find($"Buddy{i}")!.Find("Tap")!.Position) + 60 * Vector3.UnitY);
        Served.Game.Seconds(1);
        Assert.Equal("Fluffkin", GamepadNavigator.CurrentSelectedButton?.Name);
    }

    [Fact]
    public void After_the_first_match_the_hand_leads_home_and_nobody_who_is_quick_plays_it_again()
    {
        Served.EnterLobby();
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        PBFTUEManager.LaunchGameVsBot();
        Served.Press("ReadyButton");
        // He is shown what his rivals will fight with.
        Served.Game.Until(static () => PBPlayAppState.Instance?.StateMachine?.TopStateReference is EPBPlaySubState.VersusScreen, 60);
        Assert.All(NetworkPlayerStatus.GetAllNetworkPlayerStatus(), static seat => Assert.Equal("Hammer", seat.Weapon));
        Follow(Device.Mouse, static () => EGameScene.PBEndGame.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
        // What the results ask the services is not answered before he has gone.
        using var silence = new TcpListener(IPAddress.Loopback, 0);
        // Port 0 lets the system choose a free port, whose number is known only after the start.
        // The system takes connections up, but nobody accepts or answers them, so requests hang
        // instead of failing at once.
        silence.Start();
        ServiceAddress.Own = Task.FromResult(new Uri($"http://{silence.LocalEndpoint}"));
        Served.Game.Until(static () => PBEndGamePlayState.Instance?.StateMachine?.TopState is FTUEResultScreenMenuState, 60);
        Served.Game.Seconds(1);
        // It paid nothing, and nobody is to read that in four numbers.
        Assert.True(World.Find("Unpaid")?.Active);
        // From here on requests are answered again, which the way home needs.
        ServiceAddress.Own = Task.FromResult(Services.Address);
        // Ends in the lobby or in a new match, whichever comes first. The count below then tells
        // in both cases that the first match is behind him.
        Follow(Device.Mouse, static () => EPBAppState.MainMenuLobby.Equals(ServedGame.Lobby?.TopStateReference) || EGameScene.PBPlay.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
        Assert.Equal(1, PBFTUEManager.CurrentBotGame);
    }

    [Fact]
    public void Who_knows_it_all_skips_it_by_one_press_and_one_question_and_gets_what_it_gives()
    {
        Served.EnterLobby();
        PBFTUEManager.DebugResetFTUEData();
        PBFTUEManager.EndFTUEStep(FTUEType.Level);
        PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        Reenter();
        Served.Press("SkipFTUE");
        Served.Press("Validate");
        // Being through with the lessons and having been given the reward are two things, and the
        // second needs the services; hence both are awaited.
        Served.Game.Until(static () => PBFTUEManager.IsFTUECompleted && !PBFTUEManager.HaveToGrantReward, 60);
        // Follow is used here to close the pop-ups that show what was won. It ends only when
        // Fluffkin is in the inventory, no pop-up is on top and no Close button is left.
        Follow(Device.Mouse, static () => ClientPlayFabManager.InventoryItemManager?.HasItemByFriendlyID("Fluffkin") == true && Main.TopState is GameAppState && !Buttons("Close").Any());
        Served.Until(EPBAppState.MainMenuLobby);
        Assert.Null(World.Scenes.Get<TutorialInput>());
    }

    /// <summary>
    /// Needs the lobby's lesson menu in the scene; elsewhere Find gives null and the test breaks
    /// off here.
    /// </summary>
    static bool IsDark() => World.Find("PBLobbyFTUEMenu")!.Find("Background")!.Active;
    /// <summary>
    /// Only asks for the change and does not wait for it. Callers go on with Follow or Until, which
    /// pass the time until the lobby can be used.
    /// </summary>
    static void Reenter() => GameManager.Instance!.ChangeScene(EGameScene.PBMainLobby);

    /// <summary>Taps on words, closes what he has won and presses what the hand lies on.</summary>
    void Follow(Device device, Func<bool> isThere)
    {
        // Whoever presses wildly at every second step for ever can go round in a circle.
        int turns = device == Device.Everything ? 24 : 0;
        // Each call of this function is one look and at most one kind of move. The order of the
        // cases matters: pop-ups come before the hand, the hand before words, and Escape is left
        // for when none of them is there.
        Served.Game.Until(() =>
        {
            // Asked first, so that nothing more is pressed once the goal is reached.
            if (isThere()) return true;
            // A press would be lost or hit the wrong thing now. Leaving before the next line also
            // keeps such waiting from using up the wild turns.
            if (RegisterUI.IsLockedUIEvents || BlackFader.IsFading || LoadingScreen.IsShowing || EPBAppState.MainMenuLobbyMatching.Equals(ServedGame.Lobby?.TopStateReference)) return false;
            // Counts 24, 23, 22 and so on: even numbers press wildly, odd ones fall through to the
            // cases below and follow the hand. That makes 12 wild rounds; at 0 the counting stops
            // and the rest is plain following.
            if (turns > 0 && turns-- % 2 == 0) PressEverything();
            else if (Main.TopState is not GameAppState) Buttons("NextRewardButton").Concat(Buttons("Close")).Concat(Buttons("Cancel")).FirstOrDefault()?.Click();
            else if (World.Scenes.Get<TutorialInput>() is { } hand)
            {
                // It never points at this one, and nothing else can be pressed.
                Assert.Empty(Buttons("HubButton"));
                Press(device, CanvasUtility.WorldToScreenPoint(hand.Object.Position));
            }
            else if (Buttons("DisableInputWords").Any())
            {
                // What was pointed at lies in its place again.
                Assert.DoesNotContain(World.Scenes.Roots().SelectMany(static root => root.GetAll<Control>()), static control => control.Get<Canvas>() is { OwnOrder: true, Layer: (int)ECanvasSortingLayer.Tutorial });
                // Words are dismissed by a tap anywhere, so the middle will do.
                Press(device, UserInterface.Current!.ScreenSize / 2);
            }
            // Wherever he has got to, or was told to look around, he goes back to the lobby.
            else if (ServedGame.Lobby?.TopStateReference is not (null or EPBAppState.MainMenuLobby)) Push(EKey.Escape);
            // Lets the game react before the next look; otherwise the same button could be pressed
            // twice.
            Served.Game.Seconds(0.4);
            return false;
        }, 120);
    }

    /// <summary>
    /// Points on the screen come with a depth, which is dropped here.
    /// </summary>
    void Press(Device device, Vector3 point) => Press(device, new Vector2(point.X, point.Y));

    void Press(Device device, Vector2 point)
    {
        // The pad has no place to press at: the point is ignored and the button acts on what is
        // selected. A pad run therefore also checks that the selection goes where the hand points.
        const EKey south = EKey.JoystickButton0;
        // Down and up are told separately with frames between them, since a press that begins and
        // ends within one frame could go unseen.
        foreach (bool isDown in (ReadOnlySpan<bool>)[true, false])
        {
            if (device == Device.Finger) Devices.TellFinger(1, point, isDown);
            else if (device == Device.Pad) Devices.Tell(south, isDown);
            else
            {
                // The pointer has to arrive some frames before the button changes, so that the
                // game already knows what lies under it.
                Devices.TellMouse(point);
                Served.Game.Frames(2);
                Devices.Tell(EKey.Mouse0, isDown);
            }
            Served.Game.Frames(3);
        }
    }

    /// <summary>All over the screen but on the way out of the lessons, and keys and the pad besides; and the network is gone for a while.</summary>
    void PressEverything()
    {
        // Stays set through all the presses below, so that they meet a game without a network.
        InternetConnectivityManager.SimulateConnectionLost = true;
        foreach (var key in (ReadOnlySpan<EKey>)[EKey.Escape, EKey.Return, EKey.Space, EKey.Tab, EKey.DownArrow, EKey.LeftArrow, EKey.JoystickButton0 + (int)EPadButton.East]) Push(key);
        // A grid of five columns and three rows. On 1280 by 720 the first point is (76.8, 96) and
        // the last, with i = 14, is (1100.8, 576).
        for (int i = 0; i < 15; i++) Press(Device.Mouse, UserInterface.Current!.ScreenSize * new Vector2((i % 5 + 0.3f) / 5, (i / 5 + 0.4f) / 3));
        InternetConnectivityManager.SimulateConnectionLost = false;
        // The next step of Follow may need the services, so the connection has to be noticed again
        // first.
        Served.Game.Until(static () => InternetConnectivityManager.IsConnected == true);
    }

    void Push(EKey key)
    {
        foreach (bool isDown in (ReadOnlySpan<bool>)[true, false])
        {
            Devices.Tell(key, isDown);
            Served.Game.Frames(2);
        }
    }

    /// <summary>
    /// Searches all roots anew at each use and gives nothing, not null, when no button of that name
    /// can be pressed.
    /// </summary>
    static IEnumerable<Button> Buttons(string name) => World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).Where(button => button.Name == name && button.IsInteractable);
}
