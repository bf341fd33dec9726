/*
 * Runs real Parties over a Store and lets players enter their rooms through PartyGuest connections
 * on the loopback address, to check rank, exclusion, reserved places and limits. Come asks
 * Parties.Open for a room, and Enter connects to it with a signed ticket; Go breaks that
 * connection, while EndMembership ends the membership itself. Parties asks the callback MatchOf
 * who still plays, and it answers from m_Playing, which the tests set. Time for the services
 * passes when a test moves m_Clock, but their work goes on beside the test, so results are awaited
 * with Until. Restart builds Store and Parties anew over the same folder.
 */
using System.Net;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Matches;
using PawBrawl.LocalServices.Storage;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Who leads a party, who may send others away, and who finds his place again. One of its members means no good.</summary>
public sealed class PartyOrderTests : IDisposable
{
    const string c_Code = "6ABCDE";
    /// <summary>
    /// Parties gets the key with which Enter signs the tickets; with two different keys nobody
    /// would be let in.
    /// </summary>
    static readonly byte[] s_Key = [1, 2, 3];

    readonly string m_Folder = Directory.CreateTempSubdirectory("order").FullName;
    readonly ManualClock m_Clock = new();

    /// <summary>In one match.</summary>
    volatile string[] m_Playing = [];
    /// <summary>
    /// Set by MatchOf, which Parties may call from another thread, and cleared by Pass, hence
    /// volatile.
    /// </summary>
    volatile bool m_HasLooked;
    /// <summary>
    /// Sent as PlayerCount with each request to open, so a test that wants a smaller party sets it
    /// before Gather.
    /// </summary>
    int m_Most = 6;
    /// <summary>
    /// The latest connection of each player, or of each party where one player sits in two.
    /// </summary>
    readonly Dictionary<string, PartyGuest> m_Guests = [];
    Store m_Store;
    Parties m_Parties;

    public PartyOrderTests() => (m_Store, m_Parties) = Start();

    public void Dispose()
    {
        foreach (var guest in m_Guests.Values) guest.Dispose();
        m_Parties.Dispose();
        m_Store.Dispose();
        // Comes last, as the database lies in this folder and the store must have let go of it.
        Directory.Delete(m_Folder, recursive: true);
    }

    [Fact]
    public void Only_who_came_first_sends_others_away_until_he_is_gone_for_good()
    {
        // The order is the rank: ada leads, then mal, ben and cleo.
        Gather("ada", "mal", "ben", "cleo");
        Assert.False(SendsAway("mal", "ada"));
        // Neither a stranger's request nor one for an unknown party may throw. SendsAway would
        // swallow the ApiError, so the calls are made directly.
        m_Parties.EndMembership(c_Code, "ada", "a stranger");
        m_Parties.EndMembership("no party", "ada", "a stranger");
        m_Playing = ["ada"];
        Go("ada");
        Until(() => Leads("mal"));
        // While ada plays, mal may close the party but not send anybody away, even after ten
        // minutes. Once her match is over, two minutes are still too few, and after four her right
        // passes to him.
        Pass(minutes: 10);
        Assert.False(SendsAway("mal", "ben"));
        m_Playing = [];
        Pass(minutes: 2);
        Assert.False(SendsAway("mal", "ben"));

        m_Clock.Now += TimeSpan.FromMinutes(2);
        Until(() => SendsAway("mal", "ben"));
        Until(() => m_Guests["ben"].End == EShutdownReason.Disconnected);
        Assert.Throws<ApiError>(() => Come("ben"));
        // Mal sends himself away, which is how a member leaves for good. Ben then returns by
        // invitation, but behind cleo, who can therefore send him away.
        Assert.True(SendsAway("mal", "mal"));
        m_Parties.Invite(c_Code, "ben");
        Assert.NotNull(Come("ben"));
        Assert.True(SendsAway("cleo", "ben"));
    }

    /// <summary>Else guests of whoever was back first from a match could fill it, or he himself throw friends out by looking in.</summary>
    [Fact]
    public void Who_comes_from_the_partys_match_finds_his_place_but_nobody_who_just_went()
    {
        // Three places, so that the party is full with those who gather here.
        m_Most = 3;
        Gather("ada", "mal", "ben");
        m_Playing = ["ada", "ben"];
        foreach (string player in (string[])["ada", "mal", "ben"]) Go(player);
        Until(() => !m_Parties.Awaits(c_Code));
        Pass(minutes: 1);
        m_Playing = [];
        // All five get in at first. Mal, eve and dan take the three places, then ben and ada claim
        // theirs from the match, and the two strangers have to go.
        foreach (string player in (string[])["mal", "eve", "dan", "ben", "ada"]) Assert.True(Come(player)!.IsThere);
        Until(() => (m_Guests["dan"].End, m_Guests["eve"].End) == (EShutdownReason.GameIsFull, EShutdownReason.GameIsFull));
        Go("mal");
        // Tried again and again, since the services may not have noticed yet that mal is gone.
        Until(() => Come("cleo")!.IsThere);
        // The tuple is evaluated from left to right, so cleo is looked at after mal has tried: he
        // has no claim to the place he just left.
        Assert.Equal((EShutdownReason.GameIsFull, null), (Come("mal")!.End, m_Guests["cleo"].End));
    }

    [Fact]
    public void Who_closes_a_party_keeps_it_closed_until_somebody_is_back_who_leads_him()
    {
        Gather("ada", "mal");
        m_Playing = ["ada"];
        m_Parties.SetOpen(c_Code, isOpen: false, "ada");
        Go("ada");
        Until(() =>
        {
            // Time moves with each try, until the services look after the absent ada.
            m_Clock.Now += TimeSpan.FromSeconds(1);
            return m_HasLooked;
        });
        Assert.Equal(EShutdownReason.GameClosed, Come("ben")!.End);
        // Opening and closing it again makes the closing mal's own. It then ends with the return
        // of ada, who leads him, though nobody opens the party.
        m_Parties.SetOpen(c_Code, isOpen: true, "mal");
        m_Parties.SetOpen(c_Code, isOpen: false, "mal");
        Assert.Equal(EShutdownReason.GameClosed, Come("ben")!.End);
        Assert.True(Come("ada")!.IsThere);
        Until(() => Come("ben")!.IsThere);
    }

    [Fact]
    public void After_a_restart_it_is_as_it_was()
    {
        Gather("ada", "ben", "mal", "eve");
        Assert.True(SendsAway("ada", "mal"));
        Restart();

        Assert.Throws<ApiError>(() => Come("mal", isNew: true));
        Assert.Throws<ApiError>(() => Come("mal"));
        // They return in reverse order, yet ada still leads and ben does not: rank comes from the
        // store and not from who is back first.
        foreach (string friend in (string[])["eve", "ben", "ada"]) Assert.NotNull(Come(friend));
        Assert.Equal((false, true), (SendsAway("ben", "eve"), SendsAway("ada", "eve")));
    }

    /// <summary>Whoever filled all ports before it would else keep everybody out after it.</summary>
    [Fact]
    public void After_a_restart_parties_still_count_for_where_their_members_are()
    {
        string[] guests = [.. Enumerable.Range(0, Limits.OfAddress.Parties).Select(static i => $"eve {i}")];
        foreach (string guest in guests) Assert.True(Opens(guest, isNew: true));
        Restart();
        foreach (string guest in guests) Assert.True(Opens(guest));
        Assert.True(Opens("eve", isNew: true));
        // One party more than the address may have costs exactly one of the old ones. Had the
        // restart forgotten where they belong, all would still open and this would fail.
        Assert.Single(guests, guest => !Opens(guest));

        bool Opens(string guest, bool isNew = false) => m_Parties.Open(new StartArguments(EGameMode.Shared, guest) { PlayerCount = m_Most }, isNew, "1", new(guest, "eve's", 0)) != null;
    }

    /// <summary>Neither may a program fill their address with parties nor end theirs, to begin one more, while they fight.</summary>
    [Fact]
    public void Whoever_begins_hundreds_of_parties_costs_his_neighbours_none()
    {
        for (int i = 0; i < Limits.OfAddress.Parties; i++)
        {
            string eve = $"eve {i}";
            Assert.NotNull(Open(eve, eve, battles: 9, isNew: true));
            // Disposed at the end of each round, so the party has had a second member but stands
            // empty afterwards.
            using var guest = Enter(Open(eve, "mal", battles: 9)!, "mal");
            Until(() => guest.IsThere);
        }
        Until(() => !Enumerable.Range(0, Limits.OfAddress.Parties).Any(i => m_Parties.Awaits($"eve {i}")));
        // At the full address nine battles are not enough for one more party, while ten are, and
        // neither request costs any eve hers.
        Assert.Throws<ApiError>(() => Open("mal", "mal", battles: 9, isNew: true));
        Assert.NotNull(Open("ada", "ada", battles: 10, isNew: true));
        Assert.All(Enumerable.Range(0, Limits.OfAddress.Parties), i => Assert.True(m_Parties.Has($"eve {i}", $"eve {i}")));

        Room? Open(string name, string player, int battles, bool isNew = false) => m_Parties.Open(new StartArguments(EGameMode.Shared, name) { PlayerCount = m_Most }, isNew, "1", new(player, "a school's", battles));
    }

    /// <summary>Otherwise whoever stays in them keeps their founder from beginning another.</summary>
    [Fact]
    public void Parties_count_no_longer_for_who_has_left_them_to_others()
    {
        // Two more than one player may have, so parties that still counted for ada would get in
        // her way.
        for (int i = 0; i < Limits.OfPlayer.Parties + 2; i++)
        {
            Assert.NotNull(Come("ada", isNew: true, $"ADA{i}"));
            Assert.True(Come($"eve {i}", code: $"ADA{i}")!.IsThere);
            // Breaking the connection alone would leave her a member; this hands the party over to
            // its guest.
            m_Parties.EndMembership($"ADA{i}", "ada", "ada");
            Go("ada");
        }
        Assert.All(m_Guests.Values, static guest => Assert.Null(guest.End));
    }

    [Fact]
    public void Who_was_sent_away_ends_no_party_of_his_former_friends_nor_do_they_come_back_into_his()
    {
        Gather("mal", "ada");
        Assert.True(SendsAway("mal", "mal"));
        Assert.NotNull(Come("mal"));
        Assert.True(SendsAway("ada", "mal"));
        Assert.NotNull(Come("mal", isNew: true, "MAL"));
        Assert.Null(m_Guests["ada"].End);

        // Her newest ones end it while nobody is there.
        for (int i = 0; i <= Limits.OfPlayer.Parties; i++)
        {
            // The first round empties the old party, later ones the party of the round before.
            // Those keep an eve inside, so the old one is what gives way.
            Go("ada");
            Assert.NotNull(Come("ada", isNew: true, $"ADA{i}"));
            Assert.True(Come($"eve {i}", code: $"ADA{i}")!.IsThere);
        }
        Assert.False(m_Parties.Has(c_Code, "ada"));
        Assert.NotNull(Come("mal", isNew: true));
        // The code now names mal's party. Who says that he is back from the former one gets no way
        // into it, nor may isNew replace it.
        foreach (bool isNew in (bool[])[false, true])
            Assert.Null(m_Parties.Open(new StartArguments(EGameMode.Shared, c_Code) { PlayerCount = m_Most, IsBack = true }, isNew, "1", new("ada", "ada", 1)));
        Assert.True(m_Parties.Has(c_Code, "mal"));
    }

    /// <summary>Else a program behind their address fills the ports, and another one elsewhere takes them away with their party.</summary>
    [Fact]
    public void Friends_lose_no_party_to_whoever_needs_a_port()
    {
        using var parties = new Parties(IPAddress.Loopback, new UdpPorts(26_000), s_Key, m_Clock, static _ => { });
        for (int i = 0; i < Limits.OfAll.OpenParties; i++)
        {
            string player = i == 0 ? "ada" : $"eve {i}";
            m_Guests[player] = Enter(Open(player, "a school's", i == 0 ? 10 : 0), player);
            Until(() => m_Guests[player].IsThere);
        }
        // Nor the one to which their games are on their way.
        var room = Open("ben", "ben's", 10);
        // These rooms are asked for while ben has one but has not entered it yet, and it must
        // outlast all twenty requests.
        for (int i = 0; i < 20; i++) Open($"mal {i}", "elsewhere", 0);
        using var ben = Enter(room, "ben");
        Until(() => ben.IsThere);
        Assert.Null(m_Guests["ada"].End);
        // A guest may lose his connection when a port is needed, but his party remains known.
        Assert.All(m_Guests.Keys, player => Assert.True(parties.Has(player, player)));
        Assert.InRange(m_Guests.Values.Count(static guest => guest.End != null), 0, Limits.OfPlayer.Parties + 2);
        // Nor do pupils who all begin one at the same moment take them from each other.
        var pupils = Enumerable.Range(0, 10).Select(i => (Name: $"pupil {i}", Room: Open($"pupil {i}", "a club's", 10))).ToList().ConvertAll(pupil => Enter(pupil.Room, pupil.Name));
        // ToList has opened all ten rooms before the first pupil enters, so the first room had to
        // outlast nine further requests.
        Until(() => pupils.TrueForAll(static pupil => pupil.IsThere));
        pupils.ForEach(static pupil => pupil.Dispose());

        Room Open(string player, string address, int battles) => parties.Open(new StartArguments(EGameMode.Shared, player) { PlayerCount = 3 }, isNew: true, "1", new(player, address, battles))!;
    }

    /// <summary>With a guest in each, they would keep everybody else from beginning a party.</summary>
    [Fact]
    public void Parties_that_sit_in_two_sessions_give_one_up_when_there_is_no_port_left()
    {
        using var parties = new Parties(IPAddress.Loopback, new UdpPorts(27_000), s_Key, m_Clock, static _ => { });
        for (int i = 0; i < Limits.OfAll.OpenParties; i++)
        {
            // Two rounds make one pair: 0 and 1 give eve 0 the parties EVE0 and EVE0 with the
            // suffix. The guests are kept by party name, as each eve has two connections.
            string eve = $"eve {i / 2}", name = $"EVE{i / 2}{(i % 2 == 0 ? "" : OpenParty.c_AfterMatch)}";
            m_Guests[name] = Enter(Open(name, eve)!, eve);
            Until(() => m_Guests[name].IsThere);
        }
        Assert.NotNull(Open("ADA", "ada"));
        Until(() => m_Guests.Values.Count(static guest => guest.End != null) == 1);

        Room? Open(string name, string player) => parties.Open(new StartArguments(EGameMode.Shared, name) { PlayerCount = 3 }, isNew: true, "1", new(player, player, 10));
    }

    void Restart()
    {
        // The entries stay in the dictionary, so whoever does not come back is disposed again at
        // the end; PartyGuest must bear that.
        foreach (var guest in m_Guests.Values) guest.Dispose();
        m_Parties.Dispose();
        m_Store.Dispose();
        (m_Store, m_Parties) = Start();
    }

    (Store, Parties) Start()
    {
        var store = new Store(Path.Combine(m_Folder, "services.db"), static _ => { }, static _ => { });
        return (store, new Parties(IPAddress.Loopback, default, s_Key, m_Clock, static _ => { }, MatchOf, store));

        MatchOrder? MatchOf(string player)
        {
            // Set before the answer is given, so whoever sees it knows only that a look has begun.
            m_HasLooked = true;
            return m_Playing.Contains(player) ? new("", "", "", [.. m_Playing], IsPaid: true) : null;
        }
    }

    void Gather(params string[] players)
    {
        // Come waits for each before the next one asks, which makes the order of the names the
        // order of rank.
        foreach (string player in players) Assert.NotNull(Come(player, isNew: player == players[0]));
    }

    /// <returns>None when the services know no way for him.</returns>
    PartyGuest? Come(string player, bool isNew = false, string code = c_Code)
    {
        if (m_Parties.Open(new StartArguments(EGameMode.Shared, code) { PlayerCount = m_Most }, isNew, "1", new(player, player, 1)) is not { } room) return null;
        var guest = m_Guests[player] = Enter(room, player);
        // Refusal ends the wait as well, so callers can check either IsThere or End.
        Until(() => guest.IsThere || guest.End != null);
        return guest;
    }

    /// <summary>
    /// The ticket is valid for five minutes of real time, however far m_Clock has been moved.
    /// </summary>
    static PartyGuest Enter(Room room, string player) =>
        new($"127.0.0.1{room.Address}", new Greeting("1", room.Name, IsShared: true, new SessionTicket(player, room.Name, DateTimeOffset.UtcNow.AddMinutes(5)).Sign(s_Key)));

    void Go(string player)
    {
        // Membership remains, unlike after EndMembership.
        m_Guests[player].Dispose();
        m_Guests.Remove(player);
    }

    /// <summary>Only who does can close the party.</summary>
    bool Leads(string player)
    {
        // Works only on a party that is open and awaited, since a closed one would make anybody
        // look like its leader. It is left open.
        m_Parties.SetOpen(c_Code, isOpen: false, player);
        bool leads = !m_Parties.Awaits(c_Code);
        m_Parties.SetOpen(c_Code, isOpen: true, player);
        return leads;
    }

    bool SendsAway(string player, string other)
    {
        // This is no mere question: when it returns true, the other one has already been sent
        // away. Note that EndMembership takes him first and the one who asks second.
        try { m_Parties.EndMembership(c_Code, other, player); }
        catch (ApiError) { return false; }
        return true;
    }

    /// <summary>Until the services have looked who of the absent still plays.</summary>
    void Pass(int minutes)
    {
        // The clock moves before the flag is cleared, so that a look already recorded does not
        // count for the new time.
        m_Clock.Now += TimeSpan.FromMinutes(minutes);
        m_HasLooked = false;
        Until(() => m_HasLooked);
        m_Parties.Awaits(c_Code); // not before they have looked at all
    }

    /// <summary>
    /// Calls the condition repeatedly, so one that acts, such as Come or SendsAway, must bear
    /// repetition until it succeeds. The limit is real time, not m_Clock.
    /// </summary>
    static void Until(Func<bool> holds) => Assert.True(SpinWait.SpinUntil(holds, TimeSpan.FromSeconds(20)));
}
