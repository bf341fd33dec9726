/*
 * Checks account and friend requests against FakeServices, starting from a guest signed in as Ada.
 * Callbacks write words into one shared list, and the tests run the game until the list has grown,
 * then compare it. A table of operations drives the common test of success, refusal and loss; the
 * others follow binding, paging, friend rules and error texts. Answers must be set before the
 * request that is to receive them.
 */
using System.Globalization;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Friends;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Game.Tests.Online;

/// <summary>Everything that a signed-in guest can ask of accounts and friends calls back exactly once, whatever becomes of the answer.</summary>
public sealed class AccountTests : IDisposable
{
    readonly ContentGame m_Content = new();
    /// <summary>
    /// Field initializers run in order and before the constructor's body, so the service address is
    /// in place by the time the guest signs in.
    /// </summary>
    readonly FakeServices m_Services = new();
    readonly List<string> m_Heard = [];

    public AccountTests()
    {
        new SceneObject("Saves").Add<MainSave>();
        Assert.NotNull(ClientPlayFabManager.Instance);
        new TQObject().AddTQComponent<GraphQLManagerPawBrawl>();
        FakeServices.SignIn(m_Content.Game);
    }

    static PlayFabAuthenticationModule Module => ClientPlayFabManager.AuthenticationModule!;
    static FriendPlayFabManager Friends => FriendPlayFabManager.Instance;

    public void Dispose()
    {
        // The services close first, while the game still exists, in reverse order of their
        // creation.
        m_Services.Dispose();
        m_Content.Dispose();
    }

    /// <summary>Each operation by its name on the wire, with an answer that means yes, and one that means no if there is one.</summary>
    static readonly Dictionary<string, (string Yes, string? No, Action<Action, Action<string>> Ask)> s_Operations = new()
    {
        ["authRegister"] = (FakeServices.Login("Ada"), "{}", (yes, no) => Module.RegisterTarvo("a@example.org", "Pebbles4ever", "Ada", "", yes, error => no(error.ServerMessage))),
        ["authLogin"] = (FakeServices.Login("account"), "{}", (yes, no) => Module.AuthenticateTarvoForBinding(_ => yes(), error => no(error.ServerMessage))),
        ["authResetPassword"] = ("true", "false", (yes, no) => Module.SendResetPasswordRequest("a@example.org", yes, error => no(error.ServerMessage))),
        ["playerProfileDeleteAccount"] = ("true", "false", (yes, no) => Module.DeleteAccount(EdeleteType.game, yes, error => no(error.ServerMessage))),
        ["authGenerateUsername"] = ("\"Wren\"", "null", (yes, no) => Module.GenerateUsername(_ => yes(), error => no(error.ServerMessage))),
        ["authCheckUsername"] = ("true", "false", (yes, no) => Module.CheckUsername("Wren", yes, error => no(error.ServerMessage))),
        ["authLogout"] = ("true", "false", (yes, no) => Module.Logout(yes, error => no(error.ServerMessage))),
        ["playerProfileSearch"] = ("""{"profiles":[{"playFabId":"Ben"}]}""", null, (yes, no) => Friends.QuerySendPlayerProfileSearch("b", EPlayerProfileSortCategory.NAME, true, 0, 25, _ => yes(), () => no("Not today."))),
        ["friendsListGetFriends"] = ("[]", null, (yes, no) => Friends.QuerySendGetFriends(_ => yes(), () => no("Not today."))),
        ["friendsListGetSentRequests"] = ("[]", null, (yes, no) => Friends.QuerySendGetSentRequests(_ => yes(), () => no("Not today."))),
        ["friendsListGetReceivedRequests"] = ("[]", null, (yes, no) => Friends.QuerySendGetReceivedRequests(_ => yes(), () => no("Not today."))),
        ["friendsListSendRequest"] = ("true", "false", (yes, no) => Friends.MutationSendFriendRequest("Ben", yes, () => no("Not today."))),
        ["friendsListCancelRequest"] = ("true", "false", (yes, no) => Friends.MutationCancelFriendRequest("Ben", yes, () => no("Not today."))),
        ["friendsListAcceptRequest"] = ("true", "false", (yes, no) => Friends.MutationAcceptFriendRequest("Ben", yes, () => no("Not today."))),
        ["friendsListRejectRequest"] = ("true", "false", (yes, no) => Friends.MutationRejectFriendRequest("Ben", yes, () => no("Not today."))),
        ["friendsListRemoveFriend"] = ("true", "false", (yes, no) => Friends.MutationRemoveFriend("Ben", yes, () => no("Not today."))),
    };

    /// <summary>
    /// Only names are handed to the theory, as the delegates in the table can't be shown as test
    /// data; each test looks its row up again.
    /// </summary>
    public static TheoryData<string> Operations => [.. s_Operations.Keys];

    [Theory]
    [MemberData(nameof(Operations))]
    public void Success_refusal_and_a_lost_answer_each_call_back_once(string operation)
    {
        var (yes, no, ask) = s_Operations[operation];
        // An operation without an answer that means no gets a second lost one instead. Lost
        // answers may carry any words, so just "no" is required, while a refusal must bring the
        // server's own. The friend callbacks get no words, so their lambdas supply the same text.
        // Success comes last, so nothing more is asked once authLogout has worked.
        foreach (var (answer, heard) in new[] { (FakeServices.c_Lost, "no"), (no ?? FakeServices.c_Lost, "no"), (FakeServices.c_Refused, "no: Not today."), (yes, "yes") })
        {
            m_Services.Answer(operation, answer);
            ask(() => m_Heard.Add("yes"), words => m_Heard.Add("no: " + words));
            m_Content.Game.Until(() => m_Heard.Count > 0);
            // A second callback would arrive in these frames and make Assert.Single fail.
            m_Content.Game.Frames(5);
            Assert.StartsWith(heard, Assert.Single(m_Heard));
            // Without this, the next round's wait would end at once on the old entry.
            m_Heard.Clear();
        }
        // The registration sends a password that begins with these letters, and no logged error
        // may repeat it.
        Assert.All(m_Content.Game.TakeErrors(), error => Assert.DoesNotContain("Pebbles", error));
    }

    [Fact]
    public void A_guest_becomes_an_account_in_two_steps_and_stays_who_he_is()
    {
        // There is no account to bind yet, so this has to fail before any authBind answer is
        // prepared.
        Module.BindAccount((_, _) => m_Heard.Add("bound"), _ => m_Heard.Add("too early"));
        m_Services.Answer("authLogin", FakeServices.Login("account"));
        // The first attempt is lost; the second answer stays in the queue and serves the retry.
        m_Services.Answer("authBind", FakeServices.c_Lost, """{"username":"Wren"}""");
        Module.AuthenticateTarvoForBinding(_ => m_Heard.Add("shown"), null);
        m_Content.Game.Until(() => m_Heard.Count == 2);
        for (int i = 0; i < 2; i++)
        {
            // Each round waits for one more entry, whether it tells of success or loss, so the
            // first failure leads on to the retry.
            int heard = m_Heard.Count;
            Module.BindAccount((ticket, _) => m_Heard.Add("bound " + ticket), _ => m_Heard.Add("lost"));
            m_Content.Game.Until(() => m_Heard.Count > heard);
        }
        // The bound ticket is still the guest's own: his id stays Ada and just the display name
        // changes to Wren.
        Assert.Equal(["too early", "shown", "lost", "bound ticket of Ada"], m_Heard);
        Assert.Equal(("Ada", "Wren"), (Module.PlayFabId, ClientPlayFabManager.PlayerProfile.DisplayName));
        // The retry still carries the account's ticket from the first step, so the lost attempt
        // has not used it up.
        Assert.Equal("ticket of account", m_Services.Asked("authBind")[^1]["input"]!["loggedInAccountSessionTicket"]!.ToString());
        m_Content.Game.TakeErrors();
    }

    [Fact]
    public void Long_searches_come_in_pages_of_ten()
    {
        string full = "{\"profiles\":[" + string.Join(",", Enumerable.Repeat("{\"playFabId\":\"x\"}", 10)) + "]}";
        // A full page of ten calls for another; the single profile on the second ends the search,
        // although 25 were wanted. From offset 5 the requests start at 5 and 15, and 10 + 1 gives
        // 11. A third request would get the last answer again and raise the count to 12.
        m_Services.Answer("playerProfileSearch", full, """{"profiles":[{"playFabId":"y"}]}""");
        Friends.QuerySendPlayerProfileSearch("", EPlayerProfileSortCategory.NAME, true, 5, 25, result => m_Heard.Add(result.Profiles!.Count.ToString(CultureInfo.InvariantCulture)), null);
        m_Content.Game.Until(() => m_Heard.Count > 0);
        Assert.Equal("11", m_Heard[0]);
        Assert.Equal(["5", "15"], m_Services.Asked("playerProfileSearch").Select(request => request["offset"]!.ToString()));
    }

    [Fact]
    public void Friends_and_those_who_were_asked_cannot_be_asked_again()
    {
        // Before the lists have arrived even the player's own id passes; afterwards it is refused.
        Assert.True(Friends.CanAddFriend("Ada"));
        m_Services.Answer("friendsListGetFriends", """[{"playFabId":"Ben"}]""");
        m_Services.Answer("friendsListGetSentRequests", """[{"playFabId":"Cy"}]""");
        Friends.QuerySendGetFriends(_ => m_Heard.Add(""), null);
        Friends.QuerySendGetSentRequests(_ => m_Heard.Add(""), null);
        m_Content.Game.Until(() => m_Heard.Count == 2);
        // Ada is the player himself, Ben a friend, Cy already asked and Di a stranger.
        Assert.Equal([false, false, false, true], new[] { "Ada", "Ben", "Cy", "Di" }.Select(Friends.CanAddFriend));
        // No answer is set for this operation, so it gets the default "true". Cy is free again
        // without a new query for the sent requests.
        Friends.MutationCancelFriendRequest("Cy", () => m_Heard.Add(""), null);
        m_Content.Game.Until(() => m_Heard.Count == 3);
        Assert.True(Friends.CanAddFriend("Cy"));
    }

    /// <summary>
    /// The first row has the same words under two fields and must still give one line. Known
    /// details become a key, others such as "Too simple." come through as they are, and without
    /// details the error's message is used.
    /// </summary>
    public static TheoryData<PlayFabError, string> Errors => new()
    {
        { Fields(("Email", "Email address is not valid."), ("Login", "Email address is not valid.")), "PlayFabError_InvalidEmailAddress" },
        { Fields(("DisplayName", "Length 30 is outside of allowed length.")), "PlayFabError_InvalidDisplayNameLength" },
        { Fields(("Password", "Too simple.")), "Too simple." },
        { new(EPlayFabError.InvalidParams, "Not today."), "Not today." },
        { new(EPlayFabError.ConnectionError, "Request timeout"), "PlayFabError_" },
    };

    [Theory]
    [MemberData(nameof(Errors))]
    public void Players_read_errors_in_their_own_language(PlayFabError error, string line)
    {
        Localization.LoadLanguage(ESystemLanguage.English);
        Assert.Equal(line, Assert.Single(PlayFabErrorHelper.GetLocalizationErrorKeys(error)).Text);
    }

    /// <summary>
    /// Each detail becomes an array of one. A field given twice would throw in ToDictionary.
    /// </summary>
    static PlayFabError Fields(params (string Field, string Detail)[] details) =>
        new(EPlayFabError.InvalidParams, "Invalid input", ErrorDetails: details.ToDictionary(detail => detail.Field, detail => new[] { detail.Detail }));
}
