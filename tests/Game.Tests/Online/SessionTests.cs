/*
 * Checks the session code from outside: fake services are told how to answer an operation, a
 * request is made, and game frames run until the expected events have been heard. The constructor
 * subscribes to the static events of ClientPlayFabManager, and each handler writes a short word
 * into m_Heard. Until compares that list with the expected words, in order, and empties it for the
 * next step. Answers must therefore be set before the request that is to get them, and Hold must
 * come before the request whose answer shall be late.
 */
using PawBrawl.App.Collectables;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Signing in and out against services that answer late, wrongly, never or in any order.</summary>
public sealed class SessionTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();
    /// <summary>
    /// Holds what was heard since the last Until. xUnit builds a new instance for each test case,
    /// so it starts empty.
    /// </summary>
    readonly List<string> m_Heard = [];

    public SessionTests()
    {
        var saves = new SceneObject("Saves");
        saves.Add<MainSave>();
        saves.Add<ProgressionSave>();
        Assert.NotNull(ClientPlayFabManager.Instance);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        ClientPlayFabManager.LoginSuccess += result => m_Heard.Add("in as " + result.PlayFabId);
        // A null or empty ServerMessage leaves the blank at the end, which is why a lost answer is
        // expected as "ConnectionError " with a trailing space.
        ClientPlayFabManager.LoginError += error => m_Heard.Add($"{error.Error} {error.ServerMessage}");
        ClientPlayFabManager.LogoutSuccess += () => m_Heard.Add("out");
        ClientPlayFabManager.AllDataRequestSuccess += () => m_Heard.Add("data");
        ClientPlayFabManager.AllDataRequestError += error => m_Heard.Add("no data");
    }

    static PlayFabAuthenticationModule Module => ClientPlayFabManager.AuthenticationModule!;

    public void Dispose()
    {
        m_Services.Dispose();
        m_Content.Dispose();
    }

    /// <summary>
    /// Waits for the number of words and then compares the whole list, so a surplus word heard by
    /// the same frame fails the test. One that comes later stays in the list and spoils the next
    /// Until or the next Assert.Empty.
    /// </summary>
    void Until(params string[] heard)
    {
        m_Content.Game.Until(() => m_Heard.Count >= heard.Length);
        Assert.Equal(heard, m_Heard);
        m_Heard.Clear();
    }

    /// <summary>
    /// Relies on the fake services answering a guest login as Ada when the test has set nothing
    /// else. It also waits for the data, so tests that call it start with the modules loaded.
    /// </summary>
    void LogIn()
    {
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
        Until("in as Ada", "data");
    }

    [Theory]
    [InlineData(EPlayFabAuthenticationTypes.Guest, "authGuest")]
    [InlineData(EPlayFabAuthenticationTypes.Silent, "LoginWithCustomId")]
    [InlineData(EPlayFabAuthenticationTypes.TarvoAccount, "authLogin")]
    public void Each_way_in_succeeds_is_refused_or_gets_no_answer_and_is_remembered(EPlayFabAuthenticationTypes type, string operation)
    {
        // The three answers are used up in this order, one for each Authenticate below. The flag
        // "true" is part of the login because an account login without it is turned away.
        m_Services.Answer(operation, FakeServices.c_Lost, FakeServices.c_Refused, FakeServices.Login("Ben", """{"TARVO_IS_ACCOUNT_VERIFIED":{"value":"true"}}""", "custom"));
        Module.Authenticate(type);
        Until("ConnectionError ");
        Module.Authenticate(type);
        // The same refusal reaches the listener under another error code for Silent than for the
        // two ways that go through an auth operation.
        Until(type == EPlayFabAuthenticationTypes.Silent ? "InvalidParams Not today." : "ConnectionError Not today.");
        // Neither failure may leave a trace: no remembered id, no type and no login.
        Assert.Equal(("", EPlayFabAuthenticationTypes.None, false), (MainSave.PlayFabRememberMeId, Module.AuthType, ClientPlayFabManager.IsLogged));
        Module.Authenticate(type);
        Until("in as Ben", "data");
        Assert.Equal(("Ben", type), (ClientPlayFabManager.PlayerProfile.DisplayName, Module.AuthType));
        m_Content.Game.TakeErrors();

        m_Services.Answer("authRefresh", FakeServices.Login("Ben again"));
        Module.AutoAuthenticate();
        // Guest and account logins come back through authRefresh and so get the new name and a new
        // ticket. A silent login repeats LoginWithCustomId, still answers as Ben and keeps
        // "custom" as its remembered id.
        Until(type == EPlayFabAuthenticationTypes.Silent ? "in as Ben" : "in as Ben again", "data");
        Assert.Equal(type == EPlayFabAuthenticationTypes.Silent ? "custom" : "ticket of Ben again", MainSave.PlayFabRememberMeId);
    }

    /// <summary>
    /// The login itself succeeds in both cases; what decides is the read-only data that comes with
    /// it. A flag of "false" raises the event for unverified accounts, while a missing flag counts
    /// as a failed login.
    /// </summary>
    [Theory]
    [InlineData("""{"TARVO_IS_ACCOUNT_VERIFIED":{"value":"false"}}""", "unverified")]
    [InlineData("{}", "ConnectionError ")]
    public void An_account_that_is_not_verified_lets_nobody_in(string readOnly, string heard)
    {
        ClientPlayFabManager.TarvoAccountUnverified += _ => m_Heard.Add("unverified");
        m_Services.Answer("authLogin", FakeServices.Login("Ben", readOnly));
        Module.AuthenticateTarvo("ben@example.org", "Pebbles4ever");
        Until(heard);
        Assert.False(ClientPlayFabManager.IsLogged);
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Of_two_logins_the_later_one_counts_whichever_answer_comes_first()
    {
        // The guest login is asked first but kept waiting, so the answers arrive in the opposite
        // order to the requests.
        m_Services.Hold("authGuest");
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
        m_Services.Answer("LoginWithCustomId", FakeServices.Login("Ben"));
        Module.Authenticate(EPlayFabAuthenticationTypes.Silent);
        Until("in as Ben", "data");
        m_Services.LetGo("authGuest");
        // Gives the overtaken answer a second of game time to do harm. Ben must stay, and neither
        // a second login nor an error may be heard.
        m_Content.Game.Seconds(1);
        Assert.Equal("Ben", ClientPlayFabManager.PlayFabId);
        Assert.Empty(m_Heard);
    }

    [Fact]
    public void Signing_out_leaves_nothing_of_the_player_behind()
    {
        LogIn();
        // The proof for matches arrives some time after the data. Without this wait it could still
        // be null, and the check for null after signing out would prove nothing.
        m_Content.Game.Until(() => PlayFabAuthenticator.AuthValue != null);
        // The first sign-out gets no answer and must leave Ada signed in; the second is confirmed
        // and clears her.
        m_Services.Answer("authLogout", FakeServices.c_Lost, FakeServices.c_SignedOut);
        Module.LogoutAndForgetAccount(() => m_Heard.Add("done"), error => m_Heard.Add("failed"));
        Until("failed");
        Assert.Equal("Ada", ClientPlayFabManager.PlayFabId);
        Module.LogoutAndForgetAccount(() => m_Heard.Add("done"), error => m_Heard.Add("failed"));
        // The caller's own callback comes before the LogoutSuccess event, and the order of the
        // words fixes that.
        Until("done", "out");
        Assert.Equal(("", "", ""), (ClientPlayFabManager.PlayFabId, PlayFabCredentials.SessionTicket, MainSave.PlayFabRememberMeId));
        Assert.Equal((null, null, null), (PlayFabAuthenticator.AuthValue, ClientPlayFabManager.UserAuthInputData, ClientPlayFabManager.TitleData));
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Who_signs_in_while_another_one_still_signs_out_stays_remembered()
    {
        LogIn();
        // Keeps Ada's sign-out open while Ben signs in, so that its confirmation arrives when the
        // remembered ticket is already his.
        m_Services.Hold("authLogout");
        Module.LogoutAndForgetAccount(() => m_Heard.Add("done"), error => m_Heard.Add("failed"));
        m_Services.Answer("authGuest", FakeServices.Login("Ben"));
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
        Until("in as Ben", "data");
        m_Services.LetGo("authLogout");
        Until("done");
        // The late confirmation still reaches its caller, but it must not wipe the ticket, the
        // type or the id that now belong to Ben.
        Assert.Equal(("Ben", "ticket of Ben", EPlayFabAuthenticationTypes.Guest), (ClientPlayFabManager.PlayFabId, MainSave.PlayFabRememberMeId, Module.AuthType));
    }

    [Fact]
    public void The_proof_for_matches_is_always_that_of_the_present_player()
    {
        PlayFabAuthenticator.OnFusionAuthenticationError += () => m_Heard.Add("no proof");
        PlayFabAuthenticator.OnFusionAuthenticationSuccess += () => m_Heard.Add("proof");
        // The success comes first so that the refusal after it starts with an old proof in place,
        // which must not survive.
        foreach (var (answer, heard) in new[] { ("""{"token":"1"}""", "proof"), (FakeServices.c_Refused, "no proof"), (FakeServices.c_Lost, "no proof") })
        {
            m_Services.Answer("GetNetworkingToken", answer);
            PlayFabAuthenticator.AuthenticateWithPlayFab(new LoginResult { PlayFabId = "Ada" });
            // The old proof is dropped within the call itself, before an answer can have come, so
            // nobody can use it while the new one is on its way.
            Assert.Null(PlayFabAuthenticator.AuthValue);
            Until(heard);
            // After a failure AuthValue is null, the conditional index gives null as well, and
            // this matches the expected null. After a success the proof must carry the id of the
            // player who was passed in.
            Assert.Equal(heard == "proof" ? "Ada" : null, PlayFabAuthenticator.AuthValue?[PlayFabAuthenticator.UsernameKey]);
        }
        // The loop ended with a lost answer, so a retry is still due. No call is made here; the
        // proof can come from that retry alone.
        m_Services.Answer("GetNetworkingToken", """{"token":"1"}""");
        Until("proof"); // asked for again by itself
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Data_that_comes_after_its_player_has_gone_is_dropped()
    {
        LogIn();
        m_Services.Hold("GetUserData");
        m_Services.Answer("GetUserData", """{"data":{"BuddiesTeam":{"value":"of Ada","permission":"Public"}}}""");
        // The request leaves while Ada is signed in, and its answer is let go after she is out.
        // The caller is then told of a failure, although the answer itself was good, and no user
        // data appears.
        ClientPlayFabManager.UserDataModule!.Refresh(() => m_Heard.Add("refreshed"), _ => m_Heard.Add("not refreshed"));
        Module.Logout();
        Until("out");
        m_Services.LetGo("GetUserData");
        Until("not refreshed");
        Assert.Null(ClientPlayFabManager.UserData);
    }

    [Fact]
    public void One_missing_piece_of_data_is_told_once_and_the_next_login_tries_again()
    {
        // Two separate requests fail during the same login, yet one "no data" is expected. The
        // second answer of each serves the login that follows.
        m_Services.Answer("GetTitleData", FakeServices.c_Lost, """{"data":{}}""");
        m_Services.Answer("ListBuildAliases", FakeServices.c_Refused, """{"aliases":[]}""");
        Module.Authenticate(EPlayFabAuthenticationTypes.Guest);
        Until("in as Ada", "no data");
        // Waits for a second report, which the other failed request could cause.
        m_Content.Game.Seconds(1);
        Assert.Empty(m_Heard);
        LogIn();
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Another_place_that_plays_the_account_ends_the_session_here()
    {
        GraphQLManagerPawBrawl.PlaceTaken += () => m_Heard.Add("taken");
        LogIn();
        GraphQLManagerPawBrawl.StartGlobalHeartbeat();
        // Lets a heartbeat go out under the default answer first, so the session is running before
        // the services say that the place is taken.
        m_Content.Game.Until(() => m_Services.Asked("playerProfileHeartbeat").Length > 0);
        m_Services.Answer("playerProfileHeartbeat", "false");
        Until("out", "taken");
        // Ten seconds pass to show that nothing signs in again by itself, which would take the
        // place back.
        m_Content.Game.Seconds(10);
        Assert.Empty(m_Heard);
        // Unlike LogoutAndForgetAccount, this end of the session keeps the ticket.
        Assert.Equal("ticket of Ada", MainSave.PlayFabRememberMeId);
    }

    [Fact]
    public void A_forgotten_session_begins_anew_and_only_a_refusal_is_told()
    {
        QuietSignIn.Refused += () => m_Heard.Add("refused");
        var signIn = new TQObject().AddTQComponent<QuietSignIn>();
        // A lost answer is tried again without a further call: one SignIn gives the error and then
        // the login.
        m_Services.Answer("authGuest", FakeServices.c_Lost, FakeServices.Login("Ada"));
        signIn.SignIn();
        Until("ConnectionError ", "in as Ada", "data");
        // A guest login made by QuietSignIn does not set a type, unlike one made through
        // Authenticate.
        Assert.Equal(EPlayFabAuthenticationTypes.None, Module.AuthType);

        // Writes the saves as an account login would leave them, so that the next SignIn goes
        // through authRefresh instead of authGuest.
        MainSave.PlayFabAuthType = nameof(EPlayFabAuthenticationTypes.TarvoAccount);
        MainSave.PlayFabRememberMeId = "ticket of Ada";
        m_Services.Answer("authRefresh", FakeServices.c_Fault, FakeServices.Login("Ada"));
        Module.SessionEnded();
        signIn.SignIn();
        Until("out", "ConnectionError ", "in as Ada", "data");

        // A refusal is final where a lost or faulty answer is not: Refused is raised, ten seconds
        // bring no further try, and the type stays.
        m_Services.Answer("authRefresh", FakeServices.c_Refused);
        Module.SessionEnded();
        signIn.SignIn();
        Until("out", "ConnectionError Not today.", "refused");
        m_Content.Game.Seconds(10);
        Assert.Empty(m_Heard);
        Assert.Equal(EPlayFabAuthenticationTypes.TarvoAccount, Module.AuthType);
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Missing_data_is_asked_for_again_without_taking_the_account_from_another_place()
    {
        m_Services.Answer("GetTitleData", FakeServices.c_Refused);
        new TQObject().AddTQComponent<QuietSignIn>().SignIn();
        Until("in as Ada", "no data");
        m_Services.Answer("GetTitleData", """{"data":{}}""");
        // Just "data" is heard and no new "in as Ada", so the missing data was loaded again within
        // the running session.
        Until("data");

        m_Services.Answer("GetTitleData", FakeServices.c_Refused);
        ClientPlayFabManager.Instance!.LoadModules();
        Until("no data");
        // Ends the session while the data is still missing. From then on the retry must stop too,
        // so ten seconds bring "out" and nothing else.
        Module.SessionEnded();
        m_Content.Game.Seconds(10);
        Until("out");
        // One guest login and no refresh in the whole test: a new login here would push out
        // another place that plays the same account.
        Assert.Single(m_Services.Asked("authGuest"));
        Assert.Empty(m_Services.Asked("authRefresh"));
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void A_counter_follows_the_account_once_there_is_one()
    {
        CollectableInventoryManager.Collect(ECollectableType.Coin, 7);
        var counter = new SceneObject("Counter").Add<CollectableUI>();
        counter.OwnerType = ECollectedOwnerType.PlayFab;
        m_Content.Game.Frames(2);
        // Without a login the counter shows the local amount, although its owner is already set to
        // PlayFab.
        Assert.Equal(7, CollectableInventoryManager.Collected(ECollectableType.Coin));
        // The catalogue gives item "c" the friendly id Crystal, and the inventory below holds 30
        // of "c". After the login Coin reads 30, not 37: the account's amount replaces the local 7
        // and is not added to it.
        m_Services.Answer("SearchItems", """{"items":[{"id":"c","alternateIds":[{"type":"FriendlyId","value":"Crystal"}],"contentType":"IGC","title":{"NEUTRAL":"Crystals"},"description":{"NEUTRAL":""},"displayProperties":{}}]}""");
        m_Services.Answer("GetInventoryItems", """{"items":[{"id":"c","stackId":"default","amount":30}]}""");
        LogIn();
        m_Content.Game.Until(() => CollectableInventoryManager.Collected(ECollectableType.Coin) == 30);
        ClientPlayFabManager.InventoryItemManager!.GetItemByFriendlyID("Crystal")!.Quantity = 12;
        m_Content.Game.Until(() => CollectableInventoryManager.Collected(ECollectableType.Coin) == 12);
        m_Content.Game.TakeErrors();
    }
}
