/*
 * Checks how a player's data is loaded, brought up to date, changed and saved, by comparing the
 * data in memory with the requests the fake services received. Stored sets what the services hold,
 * SignIn loads it, a test changes Data, and Save runs frames until one of the two callbacks has
 * answered. Team and Sent turn the team and the sent keys into short texts that can be compared in
 * one line. Stored has to come before the sign-in that shall read it.
 */
using Newtonsoft.Json.Linq;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Loadouts;
using PawBrawl.Online.Modules;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>What the game keeps for its player finds its way to the services and back, whatever happens between.</summary>
public sealed class UserDataTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();

    public UserDataTests()
    {
        new SceneObject("Saves").Add<MainSave>();
        // The starter pack is JSON inside a JSON string, hence the escaped quotes. Its names are
        // the source of the "Ridev Vuzizo Reduruza" and "Hammer" that the tests expect wherever
        // nothing usable is stored.
        m_Services.Answer("GetTitleData", """{"data":{"StarterPackItems":"{\"buddies\":[\"Ridev\",\"Vuzizo\",\"Reduruza\"],\"weapons\":[\"Hammer\"],\"ultimates\":[\"Aegis\"],\"inGameCommunication\":[\"MessageHello\"]}"} }""");
    }

    /// <summary>
    /// Read afresh at each use, because signing in as someone else puts another object there. A
    /// reference kept from before would belong to the former player.
    /// </summary>
    static PlayFabUserData Data => ClientPlayFabManager.UserData!;
    /// <summary>
    /// An empty slot adds an empty word, so a gap in the team shows as a surplus blank.
    /// </summary>
    static string Team => string.Join(' ', Data.BuddiesTeam!.BuddiesSlot!.Select(slot => slot?.IDBuddy));

    public void Dispose()
    {
        m_Content.Dispose();
        m_Services.Dispose();
    }

    /// <summary>
    /// Builds the whole answer anew: a key that is not passed is missing for the player, as if it
    /// had never been saved.
    /// </summary>
    void Stored(params (string Key, string Text)[] texts) =>
        m_Services.Answer("GetUserData", new JObject { ["data"] = new JObject(texts.Select(text => new JProperty(text.Key, new JObject { ["value"] = text.Text, ["permission"] = "Public" }))) }.ToString());

    void SignIn() => FakeServices.SignIn(m_Content.Game);

    /// <summary>
    /// Null means that neither callback has come yet. The result tells which one came, so a save
    /// with nothing to send still has to report success.
    /// </summary>
    bool Save()
    {
        bool? isStored = null;
        Data.Save(() => isStored = true, () => isStored = false);
        m_Content.Game.Until(() => isStored != null);
        return isStored!.Value;
    }

    /// <summary>The keys that were sent, with a minus those to be removed.</summary>
    string Sent() => string.Join(" | ", m_Services.Asked("UpdateUserData").Select(request =>
        string.Join(' ', ((JObject)request["data"]!).Properties().Select(p => p.Name).Order().Concat(request["keysToRemove"]!.Select(key => "-" + key)))));

    [Fact]
    public void A_new_player_has_the_starter_pack_and_only_what_changes_is_sent()
    {
        SignIn();
        Assert.Equal(("Ridev Vuzizo Reduruza", "Hammer", "Aegis", "MessageHello"), (Team, Data.FashionLoadout!.Equipment!.IDWeapon, Data.FashionLoadout.Equipment.IDUltimate, Data.FashionLoadout.CommsWheel!.Slots[0]));
        // The starter pack is not sent by this save, nor is anything by the third one. Of three
        // saves the middle one alone leaves a request, with the one key that changed.
        Assert.True(Save());
        Data.BuddiesTeam!.BuddiesSlot![0]!.IDBuddy = "Duzod";
        Assert.True(Save());
        Assert.True(Save());
        Assert.Equal("BuddiesTeam", Sent());
    }

    [Fact]
    public void Teams_of_old_programs_are_taken_over_and_removed_last()
    {
        // CurrentBuddiesGameTeam counts from 0, so 1 picks the second team, the one with slots.
        // Its buddy Fluffkit is expected under the new name Fluffkin, and the weapon of VoduzSlot
        // moves to the fashion loadout.
        Stored(("BuddiesGameTeamKey", """
            {"CurrentBuddiesGameTeam":1,"DataVersion":1,"BuddiesGameTeams":[{"Name":"Team 1"},
             {"BuddiesSlot":[{"IDBuddy":"Fluffkit","DataVersion":0},{"IDBuddy":"Ridev","Id":null},{"IDBuddy":"Duzod"}],"VoduzSlot":{"IDWeapon":"Boomrang","IDUltimate":"SecondWind"}}]}
            """));
        SignIn();
        Assert.Equal(("Fluffkin Ridev Duzod", "Boomrang"), (Team, Data.FashionLoadout!.Equipment!.IDWeapon));
        Assert.True(Save());
        // The old key goes in a request of its own after the new ones, so a failure in between
        // cannot cost the player both forms of his team.
        Assert.StartsWith("BuddiesTeam FashionLoadout | -BuddiesGameTeamKey", Sent());
    }

    [Fact]
    public void A_text_that_cannot_be_read_is_not_replaced_until_the_player_chooses_anew()
    {
        // The slots are a text here instead of a list, as a newer format might have it. The player
        // sees the starter team, but saving that by itself would destroy what is stored.
        Stored(("BuddiesTeam", """{"BuddiesSlot":"of tomorrow"}"""));
        SignIn();
        Assert.Equal("Ridev Vuzizo Reduruza", Team);
        Save();
        Assert.Empty(Sent());
        Data.BuddiesTeam!.BuddiesSlot![0]!.IDBuddy = "Duzod";
        Save();
        // Once he has chosen, the team is sent, and a separate request writes the key
        // BuddiesTeamUnread.
        Assert.Equal("BuddiesTeam | BuddiesTeamUnread", Sent());
        m_Content.Game.TakeErrors();
    }

    /// <summary>
    /// Ada's unsent team starts with Duzod. It wins if the services still hold what she loaded or
    /// hold her own earlier change; it gives way if they hold something she never sent, here
    /// Viveruz.
    /// </summary>
    [Theory]
    [InlineData("Vuzizo", "Duzod Vuzizo Reduruza")]
    [InlineData("its first change", "Duzod Vuzizo Reduruza")] // it arrived, only the answer did not
    [InlineData("Viveruz", "Viveruz Vuzizo Reduruza")] // he has played on another device since
    public void What_could_not_be_sent_comes_back_when_its_player_signs_in_again(string storedMeanwhile, string team)
    {
        Stored(("BuddiesTeam", TeamOf("Vuzizo")));
        SignIn();
        m_Services.Answer("UpdateUserData", FakeServices.c_Lost);
        Data.BuddiesTeam!.BuddiesSlot![0]!.IDBuddy = "Glidekin";
        Assert.False(Save());
        // Keeps the exact text of the first try, with Glidekin in front. The second case stores it
        // as if the request had arrived and its answer alone had been lost.
        string first = m_Services.Asked("UpdateUserData")[0]["data"]!["BuddiesTeam"]!.ToString();
        Data.BuddiesTeam!.BuddiesSlot![0]!.IDBuddy = "Duzod";
        bool hasFailed = false;
        Data.Save(null, () => hasFailed = true);
        Assert.Contains("Duzod", MainSave.UnsentUserData); // before any answer: the program may end here
        m_Content.Game.Until(() => hasFailed);

        m_Services.Answer("UpdateUserData", "true");
        // Bob plays on the same device in between. His successful save must neither send nor drop
        // what is still waiting for Ada.
        SignInAs("Bob");
        Data.PlayerProgression!.AvatarCreated = true;
        Assert.True(Save());
        Data.FashionLoadout!.Equipment!.SetWeapon("Pickaxe"); // his session ends before he saves
        Stored(("BuddiesTeam", storedMeanwhile == "its first change" ? first : TeamOf(storedMeanwhile)));
        SignInAs("Ada");
        // Hammer shows that Bob's unsaved Pickaxe did not pass over to Ada. It has to wait for him
        // and is checked at his next sign-in.
        Assert.Equal((team, "Hammer"), (Team, Data.FashionLoadout!.Equipment!.IDWeapon));
        SignInAs("Bob");
        Assert.Equal("Pickaxe", Data.FashionLoadout!.Equipment!.IDWeapon);
        // Unsent data is dropped once the services have taken it; until then it stays in the save.
        m_Content.Game.Until(() => MainSave.UnsentUserData == "");
        m_Content.Game.TakeErrors();

        void SignInAs(string player)
        {
            ClientPlayFabManager.Instance!.UnloadModules();
            // Both operations answer with the same player, so it does not matter whether the
            // sign-in goes through a guest login or a refresh.
            foreach (string login in (string[])["authGuest", "authRefresh"]) m_Services.Answer(login, FakeServices.Login(player));
            SignIn();
        }

        static string TeamOf(string first) => new JObject { ["BuddiesSlot"] = new JArray(new[] { first, "Vuzizo", "Reduruza" }.Select(buddy => new JObject { ["IDBuddy"] = buddy })) }.ToString();
    }

    [Fact]
    public void A_lost_answer_does_not_turn_an_account_into_a_guest()
    {
        // The first answer serves the sign-in and the second the refresh. The failed refresh must
        // leave the name and the ready flag as they were.
        m_Services.Answer("GetUserReadOnlyData", """{"data":{"TARVO_USER_NAME":"Wren"}}""", FakeServices.c_Lost);
        SignIn();
        bool hasFailed = false;
        ClientPlayFabManager.ReadOnlyUserDataModule!.Refresh(null, _ => hasFailed = true);
        m_Content.Game.Until(() => hasFailed);
        Assert.Equal(("Wren", true), (ClientPlayFabManager.ReadOnlyUserData!.TarvoUserName, ClientPlayFabManager.IsReadOnlyUserDataReady));
    }

    [Fact]
    public void A_failed_refresh_leaves_the_player_his_team_and_a_late_one_does_not_undo_a_save()
    {
        SignIn();
        Data.BuddiesTeam!.BuddiesSlot![0]!.IDBuddy = "Duzod";
        // An empty answer would mean the starter team, so if the late one were applied, Ridev
        // would stand in the first slot again.
        m_Services.Answer("GetUserData", FakeServices.c_Lost, """{"data":{}}""");
        foreach (bool isLate in new[] { false, true })
        {
            bool isDone = false;
            if (isLate) m_Services.Hold("GetUserData");
            ClientPlayFabManager.UserDataModule!.Refresh(() => isDone = true, _ => isDone = true);
            if (isLate)
            {
                // The sign-in asked once, the first round a second time, and this round is the
                // third. Waiting for it makes sure that the refresh left before the save, which is
                // what makes its answer outdated.
                m_Content.Game.Until(() => m_Services.Asked("GetUserData").Length == 3);
                Save();
                m_Services.LetGo("GetUserData");
            }
            m_Content.Game.Until(() => isDone);
            Assert.Equal(("Duzod Vuzizo Reduruza", true), (Team, ClientPlayFabManager.IsUserDataReady));
        }
    }

    /// <summary>
    /// Versions 0 and 2 move lobby step 3 to 4; a text without a version keeps 3. FirstBotGameDone
    /// becomes a count of 1, and a type may be stored as a number or as a name. All three end at
    /// version 3.
    /// </summary>
    [Theory]
    [InlineData("""{"FirstBotGameDone":true,"FTUETypeNotEnded":0,"CurrentFTUELobbyStep":3,"DataVersion":0}""", 1, FTUEType.None, 4)]
    [InlineData("""{"FTUETypeNotEnded":"AvatarCreation","CurrentFTUELobbyStep":3,"DataVersion":2}""", 0, FTUEType.AvatarCreation, 4)]
    [InlineData("""{"CurrentFTUELobbyStep":3}""", 0, FTUEType.None, 3)]
    public void Progress_of_old_programs_is_brought_up_to_date(string stored, int botGames, FTUEType notEnded, int lobbyStep)
    {
        var record = PlayFabDataDeserializer.TryDeserializeUserData<PlayFabUserData>([new("PlayerProgressionKey", stored)])!.PlayerProgression!;
        Assert.Equal((botGames, notEnded, lobbyStep, 3), (record.CurrentFTUEBotGame, record.FTUETypeNotEnded, record.CurrentFTUELobbyStep, record.DataVersion));
    }

    /// <summary>
    /// A buddy named twice with a gap, too few slots and no slots at all: each of them gives way to
    /// the starter team.
    /// </summary>
    [Theory]
    [InlineData("""{"BuddiesSlot":[{"IDBuddy":"Ridev"},{"IDBuddy":"Ridev"},null]}""")]
    [InlineData("""{"BuddiesSlot":[{"IDBuddy":"Ridev"}]}""")]
    [InlineData("""{"BuddiesSlot":null}""")]
    public void A_team_that_nobody_can_play_begins_anew(string team)
    {
        m_Services.Answer("SearchItems", """{"items":[{"id":"1","alternateIds":[{"type":"FriendlyId","value":"Ridev"}],"contentType":"Buddy","title":{"NEUTRAL":""},"description":{"NEUTRAL":""}}]}""");
        m_Services.Answer("GetInventoryItems", """{"items":[{"id":"1","amount":1}]}""");
        Stored(("BuddiesTeam", team));
        // Fetched before the sign-in, so the manager has to work with data that arrives after it
        // was made.
        var manager = BuddiesGameTeamDataManager.Instance;
        SignIn();
        Assert.Equal("Ridev Vuzizo Reduruza", Team);
        // Swapping 0 and 2 gives "Reduruza Vuzizo Ridev"; putting Duzod at 1 then gives "Reduruza
        // Duzod Ridev". Asking for the skin null means no skin, which is false once ReefDuzod is
        // worn.
        manager.SwapBuddy(0, 2);
        manager.ChangeBuddyAtIndex("Duzod", 1, "ReefDuzod");
        Assert.Equal(("Reduruza Duzod Ridev", true, false), (Team, manager.IsSkinEquiped("Duzod", "ReefDuzod"), manager.IsSkinEquiped("Duzod", null)));
        Assert.True(Save());
        m_Content.Game.TakeErrors();
    }
}
