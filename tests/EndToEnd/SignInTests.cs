/*
 * Starts and ends the game again and again against one local server and checks who the player is
 * each time. Play runs one such session: the machine's name picks a folder, so the same name is
 * the same device and another name a strange one. Between two sessions only that folder and the
 * server's data carry anything over, which is why ids are returned from Play and compared with
 * those of the next start. Tests in which a pop-up comes before the lobby, or which open a link,
 * create their ServedGame themselves. SignInElsewhere takes the part of a second machine without
 * starting a second game.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Skins;
using PawBrawl.Engine;
using PawBrawl.Engine.Scripting;
using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Session;

namespace PawBrawl.EndToEnd;

/// <summary>A player's first days, with real services and one machine after the other.</summary>
public sealed class SignInTests : IDisposable
{
    const string c_Email = "wren@example.org", c_Password = "Pebbles4ever";

    /// <summary>
    /// Field initializers run before the constructor's body, so the folder exists when the server
    /// is given a place in it. Each test has its own, and the same address can be registered in
    /// each.
    /// </summary>
    readonly string m_Folder = Directory.CreateTempSubdirectory("sign-in").FullName;
    readonly LocalServer m_Services;

    public SignInTests() => m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services") });

    public void Dispose()
    {
        // The server goes first, because its data lies in the folder that is deleted next.
        m_Services.Dispose();
        TestFolder.Delete(m_Folder);
    }

    /// <summary>Starts the game on one of the player's machines, goes on to the lobby, and ends it again.</summary>
    T Play<T>(string machine, Func<ServedGame, T> act)
    {
        // The game is disposed only after act has returned, so whatever act reads from the static
        // managers still belongs to this session. Anything needed later must be part of its
        // result.
        using var game = new ServedGame(m_Services, Path.Combine(m_Folder, machine));
        game.EnterLobby();
        Assert.True(ClientPlayFabManager.IsMultiplayerDataReady);
        return act(game);
    }

    [Fact]
    public void A_new_player_types_nothing_and_keeps_everything_when_he_makes_an_account()
    {
        string guest = Play("home", game =>
        {
            Assert.NotNull(ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID("Hammer"));
            Assert.Contains(ClientPlayFabManager.GetAvailableBuddies(), buddy => buddy.ToString() == "Ridev");
            Assert.False(Main.CheckWrongAppVersionAndMaintenanceStatus());
            return ClientPlayFabManager.PlayFabId;
        });
        Play("home", game =>
        {
            Assert.Equal(guest, ClientPlayFabManager.PlayFabId);
            bool isRegistered = false;
            ClientPlayFabManager.AuthenticationModule!.RegisterTarvo(c_Email, c_Password, "Wren", "", () => isRegistered = true, null);
            game.Game.Until(() => isRegistered);
            // Registering and changing the account type are two steps. Here both are done; further
            // down a test leaves out the second, and the next start has to find the account all
            // the same.
            ClientPlayFabManager.AuthenticationModule.ChangeAccountType(EPlayFabAuthenticationTypes.TarvoAccount);
            return true;
        });
        Assert.Equal(guest, Play("home", _ => ClientPlayFabManager.PlayFabId));
        Assert.Equal(guest, Play("work", game =>
        {
            Assert.NotEqual(guest, ClientPlayFabManager.PlayFabId);
            ClientPlayFabManager.AuthenticationModule!.AuthenticateTarvo(c_Email, c_Password);
            // The id has to be part of the condition: the data was ready before, for the guest of
            // this machine, so the flag alone could be true too early.
            game.Game.Until(() => ClientPlayFabManager.PlayFabId == guest && ClientPlayFabManager.IsMultiplayerDataReady);
            return ClientPlayFabManager.PlayFabId;
        }));
    }

    [Fact]
    public void A_guest_who_makes_an_account_may_keep_his_name_and_close_the_game_at_once()
    {
        string name = Play("home", game =>
        {
            string name = ClientPlayFabManager.PlayerProfile.DisplayName!, file = Path.Combine(m_Folder, "account.script");
            File.WriteAllText(file, $"""
                press SettingsButton
                press Account
                press AccountButton
                at PBLoginMenu 20s
                press RegisterButton
                at PBRegisterMenu 20s
                press NameInputSection/Inputfield
                type "{name}"
                press Email/Inputfield
                type {c_Email}
                press Password/Inputfield
                type {c_Password}
                press ConfirmPassword/Inputfield
                type {c_Password}
                press TermsOfService/LoginToggle
                press RegisterButton
                see "We sent you an e-mail"
                """);
            var script = game.Game.Loop.Add(new ScriptRunner(file, game.Parts));
            // The script advances with the game's loop, and Pace is called at each poll. The wait
            // is for its end, whether good or bad; only then is HasFailed looked at, with the last
            // 20 log lines as the message.
            game.Game.Until(() =>
            {
                game.Pace();
                return script.HasEnded;
            }, 120);
            Assert.False(script.HasFailed, string.Join('\n', game.Game.Lines.TakeLast(20).Select(static line => line.Text)));
            return name;
        });
        Assert.Equal((name, EPlayFabAuthenticationTypes.TarvoAccount), Play("home", _ => (ClientPlayFabManager.PlayerProfile.DisplayName, ClientPlayFabManager.AuthType)));
    }

    /// <summary>The machine may lose its power at any moment.</summary>
    [Fact]
    public void A_guest_outlives_a_damaged_file_and_an_answer_that_he_never_got()
    {
        string device = Path.Combine(m_Folder, "home", "Device.txt");
        string guest = Play("home", _ => ClientPlayFabManager.PlayFabId);
        // First a file with nothing in it, then one of 32 zero characters. The id was obtained
        // before, so after each start it must be the same guest and not a new one.
        foreach (string damaged in new[] { "", new string('\0', 32) })
        {
            File.WriteAllText(device, damaged);
            Assert.Equal(guest, Play("home", _ => ClientPlayFabManager.PlayFabId));
        }
        Play("home", game =>
        {
            bool isRegistered = false;
            // ChangeAccountType is not called after this, so the game ends as if it had never
            // heard that the account was made. The next start must report the account, with the
            // guest's id.
            ClientPlayFabManager.AuthenticationModule!.RegisterTarvo(c_Email, c_Password, "Wren", "", () => isRegistered = true, null);
            game.Game.Until(() => isRegistered);
            return true;
        });
        Assert.Equal((guest, EPlayFabAuthenticationTypes.TarvoAccount), Play("home", _ => (ClientPlayFabManager.PlayFabId, ClientPlayFabManager.AuthType)));
    }

    [Fact]
    public void What_he_chose_is_there_again_though_he_only_closed_the_game()
    {
        string worn = Play("home", game =>
        {
            // Four kinds of choice: places in the team, a slot of the wheel, a piece of clothing
            // and a colour. No save is asked for; ending the game has to be enough.
            BuddiesGameTeamDataManager.Instance.SwapBuddy(0, 2);
            FashionGameDataManager.Instance.SetUniqueIDWheelSlot("EmoticonLaugh", 7);
            var look = FashionGameDataManager.Instance.GetAvatarSkin()!;
            look.SetSkinItem(new SkinData(AvatarSkinConfigData.GetSkins(EAvatarSkinBodyPart.UpperBody)[^1]), updateSkin: true);
            look.SetColor(EAvatarSkinBodyPart.Hair, SkinColors.GetColors(EAvatarSkinBodyPart.Hair)![4]);
            return Worn();
        });
        Assert.Equal(worn, Play("home", _ => Worn()));

        // Puts everything into one text, so that a single comparison covers it and a failure shows
        // what differs. The pieces are sorted by key, as the order of a dictionary is not
        // guaranteed; each appears as key:item:colour.
        static string Worn() => string.Join(' ', BuddiesGameTeamDataManager.Instance.GetBuddiesInCurrentTeam().Select(buddy => buddy!.ToString())
            .Concat(FashionGameDataManager.Instance.GetAvatarSkin()!.SkinItems.OrderBy(piece => piece.Key).Select(piece => $"{piece.Key}:{piece.Value.SkinItemID}:{piece.Value.Color}"))
            .Append(FashionGameDataManager.Instance.FashionData!.CommsWheel!.GetWheelSlot(7)));
    }

    [Fact]
    public void Who_signs_in_last_has_the_account_and_can_lose_it_again()
    {
        Play("home", game =>
        {
            var module = ClientPlayFabManager.AuthenticationModule!;
            bool isRegistered = false;
            module.RegisterTarvo(c_Email, c_Password, "Wren", "", () => isRegistered = true, null);
            game.Game.Until(() => isRegistered);
            string player = module.PlayFabId;
            // Leaves the hub first. Otherwise the wait below, for the hub with a pop-up over it,
            // could not show that losing the account brings him back there.
            App.Scenes.GameManager.Instance!.ChangeScene(EGameScene.PBEndGame);
            game.Game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState { Reference: EGameScene.PBEndGame });

            SignInElsewhere();
            game.Game.Until(() => GameAppState.ActiveSubFsm?.TopState is PlayState { Reference: EGameScene.PBMainLobby } && Main.TopState is App.PopUps.PopUp);
            Assert.False(ClientPlayFabManager.IsLogged);

            game.Press("Validate");
            game.Until(EPBAppState.MainMenuLobby);
            Assert.Equal(player, ClientPlayFabManager.PlayFabId);
            return true;
        });
    }

    /// <summary>He may be in a match there.</summary>
    [Fact]
    public void Who_starts_the_game_twice_is_asked_before_the_first_one_loses_its_place()
    {
        string player = Play("home", _ => ClientPlayFabManager.PlayFabId);
        // Stands in for a first game that is still running, by holding the file open so that
        // nobody else can open it. FileMode.Open needs the file to exist, which the session before
        // has seen to. The game is declared later and thus ends before the file is released.
        using var first = new FileStream(Path.Combine(m_Folder, "home", "Playing"), FileMode.Open, FileAccess.ReadWrite, FileShare.None);
        using var game = new ServedGame(m_Services, Path.Combine(m_Folder, "home"));
        game.Game.Until(() => Main.TopState is App.PopUps.PopUp);
        Assert.False(ClientPlayFabManager.IsLogged);
        game.Press("Validate");
        game.Until(EPBAppState.MainMenuLobby);
        Assert.Equal(player, ClientPlayFabManager.PlayFabId);
    }

    [Fact]
    public void Who_comes_home_before_his_data_does_is_no_newcomer()
    {
        Play("home", game =>
        {
            ClientPlayFabManager.AuthenticationModule!.SessionEnded();
            ClientPlayFabManager.AuthenticationModule.AutoAuthenticate();
            game.Game.Until(() => ClientPlayFabManager.IsLogged);
            // He is logged in by now, but his data is thrown away before the lobby's login state
            // begins. It must load it again and reach the lobby.
            ClientPlayFabManager.Instance!.UnloadModules();
            ServedGame.Lobby!.ChangeState(EPBAppState.PBAutoLogin);
            game.Until(EPBAppState.MainMenuLobby);
            return true;
        });
    }

    /// <summary>A developer's way past the screens, as whoever he likes.</summary>
    [Fact]
    public void A_login_for_development_leaves_the_remembered_one_alone()
    {
        string other = Play("work", game =>
        {
            bool isRegistered = false;
            ClientPlayFabManager.AuthenticationModule!.RegisterTarvo(c_Email, c_Password, "Wren", "", () => isRegistered = true, null);
            game.Game.Until(() => isRegistered);
            return ClientPlayFabManager.PlayFabId;
        });
        // The login below is given only the address. The variable holds for the whole process and
        // is removed once that session is over.
        Environment.SetEnvironmentVariable("PAWBRAWL_TEST_PASSWORD", c_Password);
        string guest = Play("home", game =>
        {
            var (own, remembered) = (ClientPlayFabManager.PlayFabId, (MainSave.PlayFabAuthType, MainSave.PlayFabRememberMeId));
            var login = new SceneObject("Login").Add<PBAuthFast>();
            login.Authentification = new() { AuthType = EFastAuth.UseCredential, CredentialName = c_Email };
            login.FastAuth();
            // Also waits until the remembered type is back, as it may differ for a while during
            // the login. Only then are type and id compared with the values from before.
            game.Game.Until(() => ClientPlayFabManager.PlayFabId == other && ClientPlayFabManager.IsMultiplayerDataReady && MainSave.PlayFabAuthType == remembered.PlayFabAuthType);
            Assert.Equal(remembered, (MainSave.PlayFabAuthType, MainSave.PlayFabRememberMeId));
            return own;
        });
        Environment.SetEnvironmentVariable("PAWBRAWL_TEST_PASSWORD", null);
        Assert.Equal(guest, Play("home", _ => ClientPlayFabManager.PlayFabId));
    }

    [Fact]
    public void Who_is_remembered_but_not_let_in_is_told_and_can_begin_anew()
    {
        Play("home", _ =>
        {
            (MainSave.PlayFabAuthType, MainSave.PlayFabRememberMeId) = (nameof(EPlayFabAuthenticationTypes.TarvoAccount), "a ticket of last year");
            MainSave.ForceSave();
            return true;
        });
        // Started without Play, whose EnterLobby would come too early: the error pop-up has to be
        // seen and closed first, and after that the lobby must be open to him.
        using var game = new ServedGame(m_Services, Path.Combine(m_Folder, "home"));
        game.Game.Until(() => Main.TopState is App.PopUps.ErrorPopUp);
        game.Press("Close");
        Assert.False(ClientPlayFabManager.IsLogged);
        // And not that his connection is at fault.
        Assert.Contains(game.Game.TakeErrors(), static error => error.Contains("another device"));
        game.EnterLobby();
    }

    [Theory]
    [InlineData("pawbrawl://mainScreen", 0)]
    [InlineData("pawbrawl://nowhere", 1)]
    [InlineData("shop", 1)]
    public void A_link_to_no_other_place_opens_the_hub(string link, int errors)
    {
        using var game = new ServedGame(m_Services, Path.Combine(m_Folder, "home"), link);
        game.EnterLobby();
        // The lobby is entered in all three cases; they differ in the errors. A known address
        // leaves none, an unknown place or a text without the scheme exactly one.
        game.Game.Until(() => EGameScene.PBMainLobby.Equals(GameAppState.ActiveSubFsm!.TopStateReference));
        Assert.Equal(errors, game.Game.TakeErrors().Count);
    }

    [Fact]
    public void A_link_to_the_shop_opens_it_over_the_hub()
    {
        using var game = new ServedGame(m_Services, Path.Combine(m_Folder, "home"), "pawbrawl://shop");
        game.EnterLobby();
        game.Game.Until(() => EPBAppState.EssentialShop.Equals(GameAppState.ActiveSubFsm!.TopStateReference));
    }

    void SignInElsewhere()
    {
        // Talks to the server directly, since the static managers belong to the game that is
        // running. The call blocks until the answer is there, so the account has changed hands
        // when the method returns. With $$ single braces are plain JSON and double ones insert a
        // value.
        using var http = new HttpClient { BaseAddress = m_Services.Address };
        using var answer = http.PostAsync("hosted/LoginWithEmail", new StringContent($$"""{"email":"{{c_Email}}","password":"{{c_Password}}","deviceId":"another machine"}""")).Result;
        Assert.DoesNotContain("error", answer.Content.ReadAsStringAsync().Result);
    }
}
