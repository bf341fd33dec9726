/*
 * Takes the exploration world's sign-in service through its ways in, its memory of the player and
 * its logout. Three events of the service write into one list, and Next runs the game until
 * exactly one entry has come, so each call is matched with its single outcome. What is remembered
 * is read from MainSave and compared with the requests that FakeServices received.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Online;

/// <summary>The exploration world's own way in.</summary>
public sealed class AuthServiceTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly FakeServices m_Services = new();
    readonly List<string> m_Heard = [];

    public AuthServiceTests()
    {
        new SceneObject("Saves").Add<MainSave>();
        PlayFabAuthService.OnDisplayAuthentication += () => m_Heard.Add("ask");
        PlayFabAuthService.OnLoginSuccess += result => m_Heard.Add("in as " + result.PlayFabId);
        PlayFabAuthService.OnPlayFabError += error => m_Heard.Add(error.Error.ToString());
        // Without these, the four operations would get the default "true", which holds no player.
        foreach (string operation in new[] { "LoginWithDevice", "LoginWithEmail", "RegisterUser", "LoginWithCustomId" }) m_Services.Answer(operation, FakeServices.Login("Ada"));
    }

    static PlayFabAuthService Service => PlayFabAuthService.Instance;

    public void Dispose()
    {
        m_Services.Dispose();
        m_Content.Dispose();
    }

    /// <summary>
    /// Returns the one event that has come since the last call. Two events for one action fail
    /// here, and clearing the list keeps them from leaking into the next step.
    /// </summary>
    string Next()
    {
        m_Content.Game.Until(() => m_Heard.Count > 0);
        string heard = Assert.Single(m_Heard);
        m_Heard.Clear();
        return heard;
    }

    [Fact]
    public void The_first_time_it_asks_and_then_it_remembers()
    {
        Service.Authenticate();
        Assert.Equal("ask", Next());
        // With both fields empty it asks again; an address with an empty password does go to the
        // server, as the last test shows.
        Service.AuthenticateEmailPassword("", "");
        Assert.Equal("ask", Next());
        Service.AuthenticateEmailPassword("ada@example.org", "Pebbles4ever");
        Assert.Equal("in as Ada", Next());
        // The id is saved only after the login event, so it needs a wait of its own. LinkCustomId
        // has no prepared answer and succeeds with the default.
        m_Content.Game.Until(() => MainSave.PlayFabServiceRememberMeId.Length > 0);
        string id = MainSave.PlayFabServiceRememberMeId;
        Assert.Equal(id, m_Services.Asked("LinkCustomId")[0]["customId"]!.ToString());

        // A lost answer leaves the id before in use.
        m_Services.Answer("LinkCustomId", FakeServices.c_Lost);
        Service.Authenticate();
        Assert.Equal("in as Ada", Next());
        Assert.Equal(id, m_Services.Asked("LoginWithCustomId")[0]["customId"]!.ToString());
        // A failed link raises no event, so the log is the only sign that it is over.
        m_Content.Game.Until(() => m_Content.Game.HasLogged("The sign-in is not remembered"));
        // The other remembered id, PlayFabRememberMeId, stays empty: this service keeps to its
        // own.
        Assert.Equal((id, ""), (MainSave.PlayFabServiceRememberMeId, MainSave.PlayFabRememberMeId));

        Service.Logout();
        // Logging out forgets the id and the ticket, yet EntityId keeps its last value, so it
        // can't serve to tell whether somebody is signed in.
        Assert.Equal((false, "entity of Ada", "", ""), (PlayFabAuthService.IsLogged, PlayFabAuthService.EntityId, MainSave.PlayFabServiceRememberMeId, PlayFabCredentials.SessionTicket));
    }

    [Fact]
    public void A_login_answered_after_the_logout_signs_nobody_in()
    {
        m_Services.Hold("LoginWithDevice");
        // Null means that the callback has not come yet, false that it came without a login.
        bool? isIn = null;
        Service.SilentlyAuthenticate(login => isIn = login != null);
        // The logout must fall between request and answer, so the test waits until the server has
        // the request before it goes on.
        m_Content.Game.Until(() => m_Services.Asked("LoginWithDevice").Length > 0);
        Service.Logout();
        m_Services.LetGo("LoginWithDevice");
        m_Content.Game.Until(() => isIn != null);
        Assert.Equal((false, false, ""), (isIn, PlayFabAuthService.IsLogged, PlayFabCredentials.SessionTicket));
    }

    [Fact]
    public void Every_way_in_ends_in_one_event()
    {
        // An empty operation marks the ways that are refused without a prepared answer; they are
        // tried once and skip the rounds of failure.
        var ways = new (string Operation, string Heard, Action Act)[]
        {
            ("LoginWithDevice", "in as Ada", Service.AuthenticateGuest),
            ("LoginWithEmail", "in as Ada", () => Service.AuthenticateEmailPassword("ada@example.org", "")),
            ("RegisterUser", "in as Ada", () => Service.RegisterEmailPassword("ada@example.org", "Pebbles4ever")),
            ("RegisterUser", "in as Ada", Service.AddAccountAndPassword),
            ("", "SocialLoginRefused", Service.AuthenticateGoogle),
            ("", "SocialLoginRefused", Service.AuthenticateApple),
        };
        foreach (var (operation, heard, act) in ways)
        {
            act();
            Assert.Equal(heard, Next());
            if (operation.Length == 0) continue;
            foreach (var (answer, error) in new[] { (FakeServices.c_Lost, "ConnectionError"), (FakeServices.c_Refused, "InvalidParams") })
            {
                m_Services.Answer(operation, answer);
                act();
                Assert.Equal(error, Next());
            }
            // Later ways need this again: AddAccountAndPassword signs in by device before it
            // registers, so a refusal left on LoginWithDevice would stop it.
            m_Services.Answer(operation, FakeServices.Login("Ada"));
        }
        m_Services.Answer("LoginWithDevice", FakeServices.c_Refused);
        Service.AddAccountAndPassword();
        // The failed first step has its own error, unlike the InvalidParams of a refused
        // registration.
        Assert.Equal("DeviceLoginFailed", Next());
        m_Content.Game.TakeErrors();
    }
}
