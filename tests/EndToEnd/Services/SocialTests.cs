using System.Diagnostics;
using System.Net.Http.Json;
using PawBrawl.Harness;
using PawBrawl.LocalServices;

namespace PawBrawl.EndToEnd;

/// <summary>Players with an account and a device of their own, on the same services, each played by script.</summary>
public sealed class SocialTests : IDisposable
{
    const string c_ToolsKey = "tools";
    const double c_Patience = 120;

    static readonly HttpClient s_Http = new();

    readonly string m_Data = Directory.CreateTempSubdirectory("social").FullName;
    readonly LocalServer m_Services;
    readonly List<SeparateProgram> m_Running = [];

    public SocialTests() => m_Services = LocalServer.Start(new LocalServerOptions { DataFolder = m_Data, ToolsKey = c_ToolsKey });

    [Fact]
    public void Two_players_become_friends_after_every_refusal_and_part_again()
    {
        var (ada, ben) = (Start(), Start());
        string adasName = ada.Call<string>("Name"), bensName = ben.Call<string>("Name");
        // Both are greeted by islanders; those are turned down first.
        const string c_Requests = "wait 30\npress ContactButton\nat FriendList 20s\npress Invites\nwait 40\n";
        Play(ben, c_Requests + "press DeleteButton\nsee \"turned down\"\nwait 30\npress DeleteButton\nsee \"No friend requests right now.\"");

        string search = $"press Search\npress Inputfield\ntype {bensName}\npress SearchButton\nwait 60\npress AddButton\nsee \"Friend request sent to\"\npress Sent\nsee {bensName}";
        Play(ada, "wait 30\npress ContactButton\nat FriendList 20s\n" + search);
        Play(ben, $"press RefreshButton\nsee {adasName}\nwait 30\npress DeleteButton\nsee \"No friend requests right now.\"");
        Play(ada, "see \"No requests are waiting for an answer.\"\n" + search + "\nwait 30\npress DeleteButton\nsee \"You took back your request\"\n" + search);
        Play(ben, $"press RefreshButton\nsee {adasName}\nwait 30\npress AcceptButton\nsee \"You are now friends with\"\nsee 1/50\npress MyFriends\nsee {adasName}\nwait 30\nscreen MainMenuLobby\nat MainMenuLobby 20s\nwait 30\npress ContactButton\nat FriendList 20s\nsee {adasName}");
        Play(ada, $"press MyFriends\nsee {bensName}\nsee 1/50\nwait 30\npress DeleteButton\nsee \"This player will leave\"\npress Cancel\nwait 30\npress DeleteButton\nsee \"This player will leave\"\npress Validate\nsee \"You are no longer friends\"\nsee 0/50");
        Play(ben, "see \"No friends here yet.\"");
    }

    [Fact]
    public void Gifts_of_a_mail_and_of_a_season_are_fetched_once()
    {
        var ada = Start();
        string id = ada.Call<string>("Id");
        Tell("mailboxSendInbox(inboxInput: $input, auth: $auth)", "InboxInput", new { playerId = id, title = "A gift", subTitle = "", paragraph = "", rewardsList = new[] { new { friendlyId = "Crystal", amount = 70 } } });
        // With the gift that awaits everybody. A mail of words alone is read by being opened.
        Play(ada, "wait 30\nscreen Mail\nat Mail 20s\nsee \"A gift\"\nwait 30\npress ClaimAllMailButton\nsee \"Your rewards\"\nwait 60\npress Close\nsee 620");
        Assert.False(ada.Call<bool>("CanPress", "ClaimAllMailButton"));
        Play(ada, "press ClearAllMailButton\npress Cancel\nwait 30\nsee \"A gift\"\npress ClearAllMailButton\npress Validate\nsee \"No mail yet\"");

        Tell("zenithLeagueTestUpdatePlayerStats(zenithLeagueAddPlayerStatsInput: $input, auth: $auth)", "ZenithLeagueAddPlayerStatsInput", new { playerId = id, win = true, totalCrystals = 10 });
        var ends = DateTimeOffset.UtcNow.AddSeconds(5);
        Tell("zenithLeagueCreateSeason(zenithLeagueSeasonInput: $input, auth: $auth) { seasonCounter }", "ZenithLeagueSeasonInput", new { seasonStartDate = ends, seasonEndDate = ends.AddDays(30) });
        SpinWait.SpinUntil(() => DateTimeOffset.UtcNow > ends);
        ada.Call("Return", m_Services.Address);
        Play(ada, "see \"Final Rank\"\nwait 30\npress CloseButton\nat MainMenuLobby 20s\nwait 30\npress MailButton\nat Mail 20s\nsee \"is over\"\nwait 30\npress ClaimMailButton\nsee \"Your rewards\"\nwait 60\npress Close\nsee 720\nsee Claimed");
    }

    public void Dispose()
    {
        foreach (var program in m_Running) program.Dispose();
        m_Services.Dispose();
        TestFolder.Delete(m_Data);
    }

    SeparateProgram Start()
    {
        var program = new SeparateProgram(typeof(PartyProgram));
        m_Running.Add(program);
        program.Call("Start", m_Services.Address);
        return program;
    }

    /// <summary>Lets one of them act, while the others' games go on.</summary>
    void Play(SeparateProgram player, string script)
    {
        player.Call("Play", script);
        for (var time = Stopwatch.StartNew(); player.Call<bool>("IsPlaying");)
        {
            if (time.Elapsed.TotalSeconds > c_Patience) throw new TimeoutException(player.Call<string>("Report"));
            var frame = Stopwatch.StartNew();
            foreach (var program in m_Running) program.Call("Frame");
            if (TimeSpan.FromSeconds(TestGame.c_Frame) - frame.Elapsed is { Ticks: > 0 } rest) Thread.Sleep(rest);
        }
    }

    /// <summary>What operators do.</summary>
    void Tell(string operation, string type, object input)
    {
        var request = new { query = $"mutation($input: {type}!, $auth: ServerAuthInput!) {{ {operation} }}", variables = new { input, auth = new { entityToken = c_ToolsKey } } };
        using var answer = s_Http.PostAsJsonAsync(new Uri(m_Services.Address, "graphql"), request).Result;
        Assert.DoesNotContain("errors", answer.Content.ReadAsStringAsync().Result);
    }
}
