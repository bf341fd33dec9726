using System.Text.Json;
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.Data.Saves;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.League;
using PawBrawl.Online.Session;
using PawBrawl.Services.Audio;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Events;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.EndToEnd;

/// <summary>The lobby's machine with all its screens, for a player who is signed in.</summary>
public sealed class LobbyScreenTests : ServedTests
{
    [Fact]
    public void A_pad_alone_leads_in_and_back_to_where_one_stood()
    {
        const EKey south = EKey.JoystickButton0, east = EKey.JoystickButton0 + (int)EPadButton.East, up = EKey.JoystickButton0 + (int)EPadButton.Up, down = EKey.JoystickButton0 + (int)EPadButton.Down;
        Served.Until(EPBAppState.TermsOfService);
        // The first press only shows where one is.
        Push(south);
        PushUntil(down, "AgreeButton");
        Push(south);
        Served.Until(EPBAppState.TitleMenu);
        PushUntil(down, "TarvoLoginButton");
        Push(south);
        Served.Until(EPBAppState.RootLoginMenu);
        Push(east);
        Served.Until(EPBAppState.TitleMenu);
        Assert.Equal("TarvoLoginButton", Selected);

        PushUntil(up, "GuestLoginButton");
        Push(south);
        Served.Game.Until(() => Main.TopState is App.PopUps.PopUp);
        Served.Until(EPBAppState.TitleMenu);
        Push(east);
        Served.Game.Until(() => Main.TopState is GameAppState);
        Assert.Equal((false, "GuestLoginButton"), (ClientPlayFabManager.IsLogged, Selected));
    }

    [Theory]
    [InlineData("LoadoutButton")]
    [InlineData("FashionButton")]
    [InlineData("ShopButton")]
    public void Who_opens_a_screen_by_pad_does_not_begin_on_a_way_out_of_it(string way)
    {
        Served.EnterLobby();
        // The hub hears nobody before it knows the league.
        Served.Game.Until(() => World.Find(way)!.Get<Button>()!.IsInteractable && !RegisterUI.IsLockedUIEvents);
        UserInterface.Current!.Focus.SelectVisibly(World.Find(way));
        Push(EKey.JoystickButton0);
        Served.Game.Until(() => Selected != way && !RegisterUI.IsLockedUIEvents, 60);
        Assert.Null(UserInterface.Current.Focus.Selected!.Get<NoGamepadStart>());
        Push(EKey.JoystickButton0 + (int)EPadButton.East);
        Served.Game.Until(() => Selected == way);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void What_was_won_is_handed_out_in_the_hub_once(bool goesOnAtOnce)
    {
        Served.EnterLobby();
        string player = ClientPlayFabManager.PlayFabId;
        var battle = new BattleOutcomeInputData { BattleId = "b1", WinningTeam = "Red", Characters = [new() { Id = player, Team = "Red", BuddyFriendlyId = "Ridev" }], Players = [[new() { PlayerId = player, NumberOfCrystals = 300, PerformanceScore = 900 }]] };
        var (mutation, server) = (GraphQLManagerPawBrawl.Instance!.Mutation!, new ServerAuthInputData { EntityToken = Services.RegisterMatchServer("arena-1") });
        bool isSettled = false;
        Settle();
        Served.Game.Until(() => isSettled);

        ServedGame.Lobby!.ChangeState(EPBAppState.PBAutoLogin);
        Served.Press("NextRewardButton");
        if (goesOnAtOnce)
        {
            // After the new level, before the win of the day: that is no reason to keep a match waiting.
            CloseUntil(static () => Main.TopState is GameAppState);
            ServedGame.Lobby!.ChangeState(EPBAppState.LeagueMenu);
            Served.Until(EPBAppState.LeagueMenu);
            Served.Game.Seconds(4);
            Assert.True(Main.TopState is GameAppState);
            ServedGame.Lobby!.ChangeState(EPBAppState.PBAutoLogin);
        }
        // The gift for it comes when the star is lit, and then flies into the purse.
        CloseUntil(static () => Stars == 1 && Main.TopState is GameAppState && MobileMain.Fsm is { NextStatesCount: 0 } && !LoadingScreen.IsShowing);
        int crystals = Crystals;
        Assert.True(crystals > 0);
        Served.Press("DayWins");
        Served.Game.Until(static () => World.Find("Gift5")?.Find("Amount1")?.Get<Text>()?.Value == "120");
        Assert.Equal((true, true), (World.Find("Gift1")!.Find("Done")!.Active, World.Find("Gift2")!.Find("Next")!.Active));
        Served.Press("Close");

        ServedGame.Lobby!.ChangeState(EPBAppState.PBAutoLogin);
        Served.Until(EPBAppState.MainMenuLobby);
        Served.Game.Until(() => Stars == 1);
        Assert.True(Main.TopState is GameAppState);
        Assert.Equal(crystals, Crystals);

        void CloseUntil(Func<bool> isDone) => Served.Game.Until(() =>
        {
            if (!UI.Events.RegisterUI.IsLockedUIEvents) World.Scenes.Roots().SelectMany(static root => root.GetAll<Button>()).LastOrDefault(static button => button.Name is "NextRewardButton" or "Close").Live()?.Click();
            return isDone();
        }, 60);

        async void Settle()
        {
            await mutation.BattleStart(new BattleStartInputData { BattleId = "b1", Players = [player] }, server).ToItem();
            isSettled = await mutation.BattleSettle(battle, server).ToItem();
        }
    }

    [Fact]
    public void Who_comes_into_a_party_on_his_way_into_the_lobby_sees_it()
    {
        Served.EnterLobby();
        ServedGame.Lobby!.ChangeState(EPBAppState.PBAutoLogin);
        Served.Game.Until(() => EPBAppState.PBAutoLogin.Equals(ServedGame.Lobby.TopStateReference) && BlackFader.IsFading);
        ServedGame.Lobby.ChangeState(EPBAppState.FriendParty);
        Served.Until(EPBAppState.FriendParty);
        Served.Game.Until(() => !BlackFader.IsCovering);
        Assert.Equal(EPBAppState.FriendParty, ServedGame.Lobby.TopStateReference);
    }

    [Fact]
    public void What_a_player_agrees_to_can_be_read()
    {
        Served.Until(EPBAppState.TermsOfService);
        foreach (var (button, title) in (ReadOnlySpan<(string, string)>)[("EULAButton", "Terms of use"), ("PrivacyPolicyButton", "Privacy policy")])
        {
            Served.Press(button);
            Served.Game.Until(() => EPBAppState.TermsOfServicePopup.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
            Assert.Equal(title, World.Find("TitleText")?.Get<Text>()?.Value);
            Assert.NotEmpty(World.Find("ContentText")!.Get<Text>()!.Value);
            Served.Press("Close");
            Served.Until(EPBAppState.TermsOfService);
        }
    }

    [Fact]
    public void The_open_mailbox_shows_mails_that_come_and_forgets_those_that_run_out()
    {
        Served.EnterLobby();
        foreach (var known in MainLobbyGraphQLRequestsManager.MailsEntities.ExistingEntities.Values.ToArray()) known.RemoveFromManager();
        ServedGame.Lobby!.ChangeState(EPBAppState.Mail);
        Served.Until(EPBAppState.Mail);
        Served.Game.Seconds(0.5);
        foreach (var known in MainLobbyGraphQLRequestsManager.MailsEntities.ExistingEntities.Values.ToArray()) known.RemoveFromManager();
        Served.Game.Seconds(0.1);
        Assert.Equal("Mail", Title());
        var mail = new MailDataData { Id = new("late"), Title = "Late", IsRead = true, IsClaimed = false, ReceivedDate = DateTimeOffset.Now, RewardsList = [] };
        mail.RegisterToManager();
        Served.Game.Until(() => Title() == "Late");
        Assert.True(World.Find("ClaimMailButton")!.Active);
        Assert.True(World.Find("MailCardListRenderer")!.GetBelow<Toggle>()!.IsOn);
        mail.RemoveFromManager();
        Served.Game.Until(() => Title() == "Mail");
        Assert.False(World.Find("ClaimMailButton")?.Active == true);

        static string? Title() => World.Find("MailReaderTitle")?.Get<Text>()?.Value;
    }

    [Fact]
    public void A_screen_that_gets_no_answer_says_so_and_leads_back()
    {
        Served.EnterLobby();
        CutOff();
        // As for a player whose first question about the league has failed.
        ZenithLeagueDataManager.Instance.Object.Destroy();
        Served.Game.Frames(2);
        foreach (var screen in (ReadOnlySpan<EPBAppState>)[EPBAppState.LeagueMenu, EPBAppState.PrivateProfileMenu, EPBAppState.LevelProgressMenu, EPBAppState.FriendList])
        {
            ServedGame.Lobby!.ChangeState(screen);
            Served.Game.Until(static () => Main.TopState is App.PopUps.PopUp);
            Served.Game.Seconds(1);
            // The player of the template, with all that she has done.
            Assert.DoesNotContain(World.Scenes.Roots().SelectMany(static root => root.GetAll<Text>()), static text => text.Object.ActiveInHierarchy && text.Value.Contains("Nalani", StringComparison.OrdinalIgnoreCase));
            Served.Press("Close");
            if (screen == EPBAppState.FriendList) Served.Until(screen);
            else Served.Until(EPBAppState.MainMenuLobby);
            Assert.True(Main.TopState is GameAppState);
        }
        Served.Game.TakeErrors();
    }

    [Fact]
    public void A_leader_whom_nobody_can_tell_of_is_not_opened_in_silence()
    {
        Served.EnterLobby();
        ServedGame.Lobby!.ChangeState(EPBAppState.LeagueMenu);
        Served.Press("LeaderBoardButton");
        Served.Game.Until(static () => World.Find("SelectedProfile") != null);
        // All of them come, a few in each frame, and once.
        Served.Game.Until(static () => Rows().Length >= 50);
        Served.Game.Frames(5);
        Assert.Equal(Enumerable.Range(1, 50), Rows());
        CutOff();
        Served.Press("ProfileButton");
        Served.Game.Until(static () => Main.TopState is App.PopUps.PopUp);
        Served.Game.TakeErrors();

        static int[] Rows() => [.. World.Find("LeaderBoardMenu")!.GetAll<LeaderBoardProfileCardUI>().Select(static row => row.Data!.RankPosition!.Value)];
    }

    [Fact]
    public void The_league_asks_for_what_it_does_not_know_and_after_the_season_shows_nothing_else()
    {
        Served.EnterLobby();
        ZenithLeagueDataManager.Instance.Object.Destroy();
        Served.Game.Frames(2);
        ServedGame.Lobby!.ChangeState(EPBAppState.LeagueMenu);
        Served.Game.Until(static () => World.Find("RankNameText")?.Get<Text>()?.Value == "Unranked");
        ServedGame.Lobby.ChangeState(EPBAppState.MainMenuLobby);
        Served.Until(EPBAppState.MainMenuLobby);
        ZenithLeagueDataManager.Instance.SetPopUpSeasonEndShown(true);
        ServedGame.Lobby.ChangeState(EPBAppState.LeagueMenu);
        Served.Until(EPBAppState.LeagueMenu);
        Served.Game.Seconds(1);
        Assert.Equal((null, "LockedSeason"), (World.Find("LobbyPage")?.Name, World.Find("LockedSeason")?.Name));
    }

    [Fact]
    public void Who_stands_in_the_hub_when_the_season_ends_hears_of_it_and_is_in_the_next()
    {
        Served.EnterLobby();
        Served.Game.Until(static () => ZenithLeagueDataManager.Instance.SeasonData != null && Main.TopState is GameAppState);
        ZenithLeagueDataManager.Instance.SetPopUpSeasonEndShown(false);
        Served.Game.Seconds(1);
        ZenithLeagueDataManager.Instance.SeasonData!.SeasonEndDate = DateTimeOffset.Now.AddSeconds(-5);
        Served.Game.Until(static () => Main.TopState is not GameAppState);
        Served.Press("Close");
        Served.Game.Until(static () => ZenithLeagueDataManager.Instance.SeasonData!.SeasonEndDate > DateTimeOffset.Now);
    }

    [Fact]
    public void Settings_act_at_once()
    {
        Served.EnterLobby();
        // The script that led here wants no questions.
        MainSave.DontAskQuality = false;
        Served.Press("SettingsButton");
        Turn("Audio", "MusicToggle");
        Assert.Equal((true, 0), (MainSave.NoMusic, FmodAudioPlayer.Instance.BusMusic?.Volume ?? 0));
        MainSave.MusicVolume = 0;
        Turn("MusicToggle");
        Assert.Equal((false, 1), (MainSave.NoMusic, MainSave.MusicVolume));
        // Fewer frames than before, or as many, are no question.
        Turn("Graphics", "Frames60");
        Assert.Equal(EFPSTarget.FPS_60, MainSave.FPSTarget);
        Turn("Frames30");
        // A question that is closed is no yes.
        var smooth = Turn("Frames60");
        Served.Press("Close");
        Served.Game.Until(() => !smooth.IsOn);
        Assert.Equal(EFPSTarget.FPS_30, MainSave.FPSTarget);
        Served.Press("LowPerformance");
        Served.Game.Until(() => MainSave.QualityLevel == EQualityLevel.Low);
        Assert.Equal(EQuality.Medium, Visuals.Current.Quality);
        Served.Press("HighPerformance");
        Served.Press("Validate");
        Served.Game.Until(() => MainSave.QualityLevel == EQualityLevel.Medium);
        Served.Press("Close");
        Served.Until(EPBAppState.MainMenuLobby);
        Served.Game.Until(() => !EAppState.Settings.Equals(GameAppState.ActiveSubFsm?.TopStateReference));
        // They are kept from then on, even if the machine loses its power.
        using var kept = JsonDocument.Parse(File.ReadAllText(Path.Combine(World.Options.DataFolder, "Saves", "MainSave.json")));
        Assert.Equal((int)EFPSTarget.FPS_30, kept.RootElement.GetProperty("FPS").GetProperty("Value").GetInt32());

        Toggle Turn(params string[] toggles)
        {
            Toggle? found = null;
            foreach (string name in toggles)
            {
                found = null;
                Served.Game.Until(() => !UI.Events.RegisterUI.IsLockedUIEvents && (found = World.Scenes.Roots().SelectMany(root => root.GetAll<Toggle>()).LastOrDefault(control => control.Name == name)) != null);
                found!.IsOn = !found.IsOn;
                Served.Game.Seconds(0.5);
            }
            return found!;
        }
    }

    static int Stars => World.Find("MSSDayWins")?.Children.Count(static star => star.Find("Filler")!.Get<Image>()!.FillAmount == 1) ?? 0;
    static int Crystals => ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID("Crystal")?.Quantity ?? 0;
    static string? Selected => World.Get<UserInterface>().Focus.Selected?.Name;

    void PushUntil(EKey button, string selected)
    {
        for (int i = 0; i < 8 && Selected != selected; i++) Push(button);
        Assert.Equal(selected, Selected);
    }

    void Push(EKey button)
    {
        World.Get<InputDevices>().Tell(button, true);
        Served.Game.Frames(3);
        World.Get<InputDevices>().Tell(button, false);
        Served.Game.Frames(3);
    }
}
