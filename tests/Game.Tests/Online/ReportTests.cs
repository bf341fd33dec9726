/*
 * Lets the analytics, attribution and crash managers write their events and reads them back from
 * the report log in the data folder, one JSON object to a line. Written waits until the log has
 * been flushed before it reads, and Last picks the properties of the newest event of a given name.
 * Most tests therefore call a few Send or Log methods and compare what stands in the file. Others
 * look at the limits: a player who refuses reports, a full or broken log, and words that must not
 * be written down.
 */
using Newtonsoft.Json.Linq;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Advertising;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Notices;
using PawBrawl.Online.Session;
using PawBrawl.Services.Platform;

namespace PawBrawl.Game.Tests.Online;

/// <summary>What is written down of what players do.</summary>
public sealed class ReportTests : IDisposable
{
    readonly ContentGame m_Content = new();

    public ReportTests()
    {
        new SceneObject("Saves").Add<MainSave>();
        // The copy keeps its name, because a test later finds the object by it in order to destroy
        // it.
        World.Assets.Load<SceneObject>("Resources/AmplitudeAnalytics")!.Copy(keepName: true);
        Reports.InitializeAmplitude();
    }

    /// <summary>
    /// Asks for the instance anew at every use, so calls made after the object was destroyed go
    /// through the same path as those of the game.
    /// </summary>
    static AmplitudeAnalytics Reports => AmplitudeAnalytics.Instance;

    public void Dispose() => m_Content.Dispose();

    static JObject[] Written()
    {
        // Flush is repeated until it returns true; reading earlier could miss lines that are still
        // waiting. Without a file the result is empty, so callers need no check.
        SpinWait.SpinUntil(ReportLog.Current!.Flush);
        string file = Path.Join(World.Options.DataFolder, ReportLog.c_File);
        return File.Exists(file) ? [.. File.ReadLines(file).Select(JObject.Parse)] : [];
    }

    /// <summary>
    /// Searches from the end, so a repeated event gives its latest version. It throws if no such
    /// event was written.
    /// </summary>
    static JObject Last(string name) => (JObject)Written().Last(line => (string?)line["event"] == name)["properties"]!;

    [Fact]
    public void A_player_who_wants_no_reports_gets_none_and_nobody_needs_to_ask()
    {
        Reports.SendShopVisit();
        MainSave.AllowsReports = false;
        Reports.SendGameLobbyEntered();
        Assert.Equal("ShopVisited", (string?)Assert.Single(Written())["event"]);

        // With the object gone, reports are allowed again and still nothing is added: the calls
        // neither throw nor write.
        World.Find("AmplitudeAnalytics")!.DestroyNow();
        MainSave.AllowsReports = true;
        Reports.SendGameLobbyEntered();
        Reports.LogCount(EUnitType.Buddy1, ECountType.DeployCount, 1, 0, 0);
        Assert.Single(Written());
    }

    /// <summary>
    /// The names in the log are a contract of their own and differ from those of the methods:
    /// SendShopVisit writes ShopVisited, SendShopVisited writes ShopVisit, and a completed step has
    /// the same name as the completed whole. The spelling belongs to it, so renaming a method must
    /// not change the text.
    /// </summary>
    [Fact]
    public void Events_keep_the_names_by_which_others_count_them()
    {
        Reports.SendFTUEStarted("now");
        Reports.SendFTUECompleted(12);
        Reports.SendFTUEStepCompleted(EHeatmap.Melee);
        Reports.SendLoadoutViewed();
        Reports.SendSettingViewed();
        Reports.SendGameLobbyEntered();
        Reports.SendGameStarted("room", 1, 1, EPawBrawlMap.LD02, EMatchmakingRange.Phase1, "SOLO", 0, 0, 0, 0);
        Reports.SendGameStartFailed(0, "User: Cancel", EPawBrawlMap.None, EMatchmakingRange.None);
        Reports.SendGameCompleted(1, "lost", 0, 0, 0, "SOLO", 0, 0);
        Reports.SendUserViewLogInPage();
        Reports.SendUserAccountCreationStarted();
        Reports.SendUserAccountCreationSuccess();
        Reports.SendUserAccountCreated();
        Reports.SendSignInAttempted();
        Reports.SendSignInFailed("");
        Reports.SendSignInSuccess();
        Reports.SendMainLobbyScreenViewed();
        Reports.SendShopVisit();
        Reports.SendShopVisited("gems", 3);
        Reports.SendItemDetailPageVisted("Bow", "12", "Lumite");
        Reports.SendItemCheckoutAttempted("Bow", "12", "Lumite");
        Reports.SendItemCheckoutSucceeded("Bow", "12", "Lumite");
        Reports.SendNewBuddyUnlocked("shop", "Ridev");
        Reports.SendMetagamesHubViewed();
        Reports.SendMetagameEntered("board");
        Reports.SendMetagameLevelCompleted("board", "3");
        Reports.SendDisplayNameGenerated("Ada");
        Reports.SendDisplayNameConfirmed("Ada");
        Reports.SendAvatarScreenViewed();
        Reports.SendAvatarSelectionFinalized();

        // Line breaks in the expected text become spaces to match the joined names. UserProperties
        // lines are left out, as they may stand between the events.
        Assert.Equal("""
            FTUEStarted FTUECompleted FTUECompleted LoadoutViewed SettingViewed GameLobbyEntered GameStarted GameStartFailed GameCompleted LoginScreenViewed AccountCreationStarted
            AccountCreationSucceeded AccountCreated SignInAttemped SignInFailed SignInSucceeded PBHomeScreen ShopVisited ShopVisit ItemDetailPageVisted ItemCheckoutAttempted
            ItemCheckoutSucceeded NewBuddyUnlocked MetagameMenuViewed MetagameViewed MetagameLevelCompleted DisplayNameGenerated DisplayNameConfirmed AvatarScreenViewed AvatarSelectionFinalized
            """.ReplaceLineEndings(" "), string.Join(' ', Written().Select(line => (string?)line["event"]).Where(name => name != "UserProperties")));
        // No purchase was made here, so the list of receipts holds this text instead.
        Assert.Equal("No transaction found, error", (string?)Last("ItemCheckoutSucceeded")["receipt_id"]![0]);
    }

    [Fact]
    public void A_full_log_takes_the_place_of_the_old_one_and_a_broken_disk_disturbs_nobody()
    {
        string folder = World.Options.DataFolder, file = Path.Join(folder, ReportLog.c_File), old = Path.Join(folder, ReportLog.c_OldFile);
        // One byte over the limit. The next event moves this file to the old name, with its length
        // unchanged, and starts a new file with a single line.
        File.WriteAllText(file, new string('x', ReportLog.c_Limit + 1));
        Reports.SendShopVisit();
        Assert.Single(Written());
        Assert.Equal(ReportLog.c_Limit + 1, new FileInfo(old).Length);

        File.Delete(file);
        // A folder under the name of the file makes writing to it fail. The flush lets the first
        // failure happen before three more events follow, and the log tells of it once.
        Directory.CreateDirectory(file);
        Reports.SendShopVisit();
        SpinWait.SpinUntil(ReportLog.Current!.Flush);
        for (int i = 0; i < 3; i++) Reports.SendShopVisit();
        Assert.Single(m_Content.Game.Lines, line => line.Text.Contains("no longer written"));
    }

    [Fact]
    public void The_player_is_named_at_once_his_account_when_its_data_is_there()
    {
        using var services = new FakeServices();
        // The account's id comes from the player's data after the login, while the player's id is
        // known from the login itself. Hence two lines of properties, in this order.
        services.Answer("GetUserReadOnlyData", """{"data":{"TARVO_USER_ID":"account"}}""");
        ClientPlayFabManager.LoginSuccess += result => Reports.UpdatePlayerInfoOnPlayerLogIn(result.PlayFabId);
        FakeServices.SignIn(m_Content.Game);
        Reports.SendUserAccountCreated();
        // The mail address, the host with its port and the numeric address are each replaced by
        // three dots, and the rest of the reason stays readable.
        Reports.SendSignInFailed("ConnectionError: ada@home.org is unknown at localhost:5080 (10.0.0.7)");

        var lines = Written();
        Assert.Equal(["""{"pb_player_id":"Ada"}""", """{"user_id":"account"}"""], lines.Take(2).Select(line => line["properties"]!["set"]!.ToString(Newtonsoft.Json.Formatting.None)));
        string all = string.Concat(lines.AsEnumerable());
        Assert.DoesNotContain("ticket", all);
        Assert.DoesNotContain(Device.UniqueIdentifier, all);
        Assert.Equal("ConnectionError: ... is unknown at ... (...)", (string?)Last("SignInFailed")["fail_reason"]);
    }

    [Fact]
    public void A_login_is_attributed_once_at_once_or_when_its_data_is_there()
    {
        using var services = new FakeServices();
        AppsFlyerManager.Instance.SendOnMatchCompleteEvent(3); // nobody listens yet
        new SceneObject("Attribution").Add<AppsFlyerManager>().InitializeAppsFlyer();
        FakeServices.SignIn(m_Content.Game);
        FakeServices.SignIn(m_Content.Game);
        // Two sign-ins give two lines. The match reported before InitializeAppsFlyer has left
        // none.
        Assert.Equal(["Guest Account", ""], Written().Select(line => (string?)line["properties"]!["user_id"]));
    }

    [Fact]
    public void An_error_is_told_with_the_way_there_and_without_its_words()
    {
        FirebaseManager.Instance.InitializeFirebase(static () => { });
        World.Scenes.SetActive(World.Scenes.Create("Attic"));
        // Both machines enter a state and are updated three times. The trail names the state of
        // the first one once and nothing of the other, so a machine's name decides whether it is
        // followed.
        foreach (string machine in (string[])["PBPlaySubStateFSM", "Other"])
        {
            var fsm = new FSM(machine);
            fsm.RegisterState(new Room(machine));
            fsm.SetState(machine);
            for (int i = 0; i < 3; i++) fsm.Update();
        }
        // The message holds an address to show that the type of the error is written down and its
        // message is not.
        try { throw new InvalidOperationException("ada@home.org"); }
        catch (InvalidOperationException e) { FirebaseManager.Instance.Report(e); }

        var told = Last("Error");
        Assert.Equal("InvalidOperationException", (string?)told["error"]);
        Assert.Equal(["Entering scene : \"Attic\"", "Entering state : \"PBPlaySubStateFSM\""], told["trail"]!.Select(line => (string?)line));
        Assert.DoesNotContain("ada", told.ToString());
    }

    [Fact]
    public void Without_a_network_an_ad_fails_at_once_and_the_first_notices_stay()
    {
        EAdResult? result = null;
        // No frame runs between the call and the check, so the callback must come from within
        // ShowVideo.
        TQAds.ShowVideo(r => result = r, "shop", rewarded: true);
        Assert.Equal((EAdResult.Failed, false), (result, TQAds.IsVideoReady(true)));

        var first = new SceneObject("First").Add<OneSignalManager>();
        // A second manager gives way: within two frames its object is gone and the first is still
        // the instance.
        new SceneObject("Second").Add<OneSignalManager>();
        m_Content.Game.Frames(2);
        Assert.Same(first, IPushNotificationSystem.Instance);
        Assert.Null(World.Find("Second"));
    }

    [Fact]
    public void Changed_settings_stay_marked_changes_of_the_loadout_are_told_once()
    {
        Reports.LogSettingInfo(ESettingInfo.Fps_Changed);
        Reports.LogLoadoutInfo(ELoadoutInfo.Weapon_Changed);
        // Both events are sent twice. The mark of the setting is there both times, while that of
        // the loadout is true in the first round and false in the second. Marks that are not set
        // are written as false, which is why the counts are 9 and 3.
        for (int i = 0; i < 2; i++)
        {
            Reports.SendSettingViewed();
            Reports.SendLoadoutViewed();
            Assert.Equal(["fps_changed"], Last("SettingViewed").Properties().Where(p => (bool)p.Value).Select(p => p.Name));
            Assert.Equal(i == 0, (bool)Last("LoadoutViewed")["weapon_changed"]!);
        }
        Assert.Equal((9, 3), (Last("SettingViewed").Count, Last("LoadoutViewed").Count));
    }

    [Fact]
    public void A_match_is_told_whole_at_its_end_and_forgotten()
    {
        // The ping is high before the match begins. MatchPing reads this variable at each call, so
        // the test can change it later.
        int ping = 300;
        AmplitudeAnalytics.MatchPing = () => ping;
        Reports.StartMatchmakingTimer();
        m_Content.Game.Seconds(5);
        Reports.StopMatchmakingTimer();
        Reports.SendGameStarted("room", 6, 6, EPawBrawlMap.LD02, EMatchmakingRange.Phase1, "FFA", 5, 0, 0, 4);
        Assert.Equal(5, (double)Last("GameStarted")["waiting_duration"]!, 0.1);
        Reports.LogBuddyInfo(EUnitType.Buddy1, "Ridev", "Ridev");
        // A skin named like its creature is written as default, which is what the first buddy
        // gets; this one keeps Golden.
        Reports.LogBuddyInfo(EUnitType.Buddy2, "Vuzizo", "Golden");
        Reports.LogWeaponInfo(EWeapon.Weapon1, "Bow");
        Reports.LogUltimateInfo("Aegis");

        Reports.StartDuration(EUnitType.Buddy1, EDurationType.Attack);
        m_Content.Game.Seconds(2);
        // Starting again what already runs must not begin anew: about two and a half seconds are
        // expected in the end, counted from the first start. It is never ended here, so the end of
        // the match closes it. Ending a harvest that never began leaves 0.
        Reports.StartDuration(EUnitType.Buddy1, EDurationType.Attack);
        Reports.EndDuration(EUnitType.Buddy1, EDurationType.Harvest);
        Reports.AddDuration(EUnitType.Avatar, EDurationType.CC, 1.5);
        foreach (int now in (int[])[100, 250, 260]) // two episodes, with the one that ran before the match
        {
            // A ping of 100 ends the early episode, 250 begins another and 260 belongs to it. The
            // counter is 1, as the one from before the match is not counted.
            ping = now;
            m_Content.Game.Frames();
        }
        // Two slow frames last 0.4 seconds together, of which 0.2 are expected as time with a low
        // frame rate.
        for (int i = 0; i < 2; i++) m_Content.Game.Loop.Frame(0.2);
        Reports.LogCount(EUnitType.Avatar, ECountType.CrystalsHarvested, 3, 1, 2);
        // The total is 3 + 2 + 4 = 9, with the buddy's harvest. The heatmap holds the avatar's
        // places alone, the collected before the harvested. Places are rounded to two digits,
        // halves to the even one: 0.125 becomes 0.12 and 0.375 becomes 0.38.
        Reports.LogCount(EUnitType.Avatar, ECountType.CrystalsCollected, 2, 0.125f, 0.375f);
        Reports.LogCount(EUnitType.Buddy1, ECountType.CrystalsHarvested, 4, 0, 0);
        Reports.LogCount(EUnitType.Buddy1, ECountType.DeployCount, 1, -0.125f, 7);
        Reports.LogCount(EUnitType.UnitSpecial, ECountType.DamageDealt, 9, 0, 0);
        Reports.LogWeaponCount(EWeapon.Weapon1, 5, 6);
        Reports.LogWeaponDamageCount(EWeapon.Weapon1, 12);
        Reports.LogKill("bot-Ben");
        Reports.SendGameCompleted(240, "won", 5, 25, 8, "FFA", 5, 0);

        var told = Last("GameCompleted");
        var expected = JObject.Parse("""
            {"match_id":"room","map_id":"LD02","matchmaking_range":"Phase1","team_number":4,"match_outcome":"won","buddy1":"Ridev","buddy1_skin":"default","buddy2_skin":"Golden",
             "avatar_cc_duration":1.5,"buddy1_harvest_duration":0,"buddy2_deployed_count":0,"avatar_kills_array":["bot-Ben"],"total_crystals_gathered":9,
             "crystal_gathered_heatmap_x":[0.12,1],"crystal_gathered_heatmap_y":[0.38,2],"buddy1_deployed_heatmap_x":[-0.12],"buddy2_KO_heatmap_x":[],
             "avatar_equipped_weapon1":"Bow","weapon1_damage":12,"weapon1_fired_heatmap_x":[5],"avatar_ultimate_attacks":0,"high_latency_warning_counter":1}
            """);
        // Compares as text and checks the listed names alone; the event may hold more.
        foreach (var (name, value) in expected) Assert.Equal((name, value!.ToString()), (name, told[name]?.ToString()));
        Assert.InRange((double)told["buddy1_attack_duration"]!, 2.3, 2.6);
        Assert.Equal(0.2, (double)told["total_low_fps_duration"]!, 0.001);

        // A second end without a start has no match id and no crystals, so nothing of the first
        // match was kept.
        Reports.SendGameCompleted(240, "lost", 0, 25, 8, "FFA", 5, 0);
        Assert.Null(Last("GameCompleted")["match_id"]);
        Assert.Equal(0, (int)Last("GameCompleted")["total_crystals_gathered"]!);
    }

    sealed class Room(string name) : FSMState(name)
    {
        public override string ToString() => Reference.ToString()!;
    }
}
