using System.Net;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Sessions;

/// <summary>What a host asks of those who want in.</summary>
sealed record AdmissionRules(string Version, string Session, int MostPlayers, byte[] TicketKey, IReadOnlyList<string>? Admitted = null)
{
    public RelayTerms Shared { get; init; } = new();
}

/// <summary>The deciding side of a session: checks who joins, and serves them all.</summary>
sealed class HostEnd : SessionEnd, ILineOwner
{
    const double c_SnapshotEvery = 1.0 / 30;

    /// <summary>An honest player has none.</summary>
    const int c_MostStrikes = 300;

    /// <summary>In ticks. Whose line lives but who takes nothing in for so long hangs, or wants to fill this host's memory.</summary>
    const int c_LongestSilence = 30 * 60;

    /// <summary>Seconds in which a stranger may lose his place in a shared session to a friend: long enough to see who he is.</summary>
    const double c_JustCome = 60;

    /// <summary>How long the last state is repeated for those who have not got it.</summary>
    const double c_LongestFarewell = 0.6;

    /// <summary>The same for one who has taken no seat in an open match.</summary>
    const double c_TimeToSit = 10;

    sealed record Member(PlayerRef Player, int Seat, int Line, string? UserId, IPAddress Address, double Since);

    readonly AdmissionRules m_Rules;
    readonly ITransport? m_Transport;
    readonly ServerSession m_Session;
    readonly List<Member> m_Members = [];
    readonly Dictionary<PlayerRef, uint> m_Inputs = [];
    readonly HashSet<string> m_Known = [];
    readonly Arrivals m_Arrivals = new();

    /// <summary>In bytes. Friends in a lobby need less.</summary>
    readonly Allowance m_Traffic = new(50_000, 1 / 4000.0);
    readonly string? m_OwnUserId;
    readonly PlayerNumbers m_Numbers;
    double m_Now, m_NextSnapshot, m_LeavesAt = double.MaxValue;

    /// <param name="transport">None for a session without others.</param>
    /// <param name="playsAlong">Whether this peer is itself the first player.</param>
    /// <param name="ownTicket">This peer's own, checked like everybody's.</param>
    public HostEnd(NetworkWorld world, AdmissionRules rules, ITransport? transport, bool playsAlong, string properties, string ownTicket = "") : base(world)
    {
        m_Rules = rules;
        m_Numbers = new(rules.Shared.Order);
        m_OwnUserId = TicketOf(ownTicket)?.UserId;
        m_Transport = transport;
        Properties = properties;
        if (playsAlong) World.LocalPlayer = new PlayerRef(m_Numbers.Take(null, 0));
        m_Session = new ServerSession(world) { Properties = properties };
        if (transport == null) return;
        transport.Owner = this;
        m_Session.Send = (seat, datagram) =>
        {
            if (m_Members.Find(m => m.Seat == seat) is { } member) transport.Send(member.Line, datagram);
        };
    }

    /// <summary>For those who have proved their names, also when they were sent away.</summary>
    public event Action<string>? UserLeft;

    public override int Tick => World.Tick;

    /// <summary>Whether newcomers are taken in. Who has proved his name and been here before may always come back.</summary>
    public bool IsOpen { get; set; } = true;

    public int OtherPlayers => m_Members.Count;

    /// <summary>Who came here first of those who are here, if he has proved his name.</summary>
    public string? FirstUser => m_Members.MinBy(static member => member.Player.PlayerId)?.UserId;

    int Players => m_Members.Count + (World.LocalPlayer.IsNone ? 0 : 1);

    public override void Receive(double now, float tickPhase)
    {
        m_Now = now;
        m_Session.TickPhase = tickPhase;
        m_Transport?.Poll();
        for (int i = m_Members.Count - 1; i >= 0; i--)
        {
            var figures = m_Session.Figures(m_Members[i].Seat);
            if (figures.Silence > c_LongestSilence) Expel(m_Members[i].Player, EShutdownReason.ConnectionTimeout);
            else if (figures.Strikes > c_MostStrikes) Expel(m_Members[i].Player);
        }
    }

    public override void BeginTick(double now, Func<uint> input)
    {
        World.BeginTick();
        foreach (var member in m_Members) m_Inputs[member.Player] = m_Session.NextInput(member.Seat);
        if (!World.LocalPlayer.IsNone) m_Inputs[World.LocalPlayer] = input();
    }

    public override void EndTick()
    {
        World.RunTick();
        World.EndTick();
        m_Session.EndTick();
    }

    public override void Send(double now)
    {
        if (m_Transport == null || now < m_NextSnapshot) return;
        m_NextSnapshot = Math.Max(m_NextSnapshot + c_SnapshotEvery, now - c_SnapshotEvery);
        bool hasOwn = m_Traffic.Wait(now) == 0;
        long sent = m_Session.SendSnapshots(isHeldBack: !hasOwn && m_Rules.Shared.Traffic?.Wait(now) > 0);
        (hasOwn ? m_Traffic : m_Rules.Shared.Traffic)?.Spend(now, sent);
        m_Transport.Flush();
    }

    public override uint? InputOf(PlayerRef player) => m_Inputs.TryGetValue(player, out uint input) ? input : null;

    public override float RoundTrip(PlayerRef player) => m_Members.Find(m => m.Player == player) is { } member ? m_Session.Figures(member.Seat).RoundTrip : 0;

    public override string? UserId(PlayerRef player) =>
        !player.IsNone && player == World.LocalPlayer ? m_OwnUserId : m_Members.Find(m => m.Player == player)?.UserId;

    /// <param name="reason">What his program hears, should it still listen: one that stood still hears it when it goes on.</param>
    public void Expel(PlayerRef player, EShutdownReason reason = EShutdownReason.Disconnected)
    {
        if (m_Members.Find(m => m.Player == player) is not { } member) return;
        m_Transport!.Close(member.Line, [(byte)reason]);
        Lose(member);
    }

    /// <summary>Whoever plays in the same household has the same one.</summary>
    public IPAddress? AddressOf(PlayerRef player) => m_Members.Find(m => m.Player == player)?.Address;

    /// <summary>Ends his part in the session. Should he be let in again, he comes after all others.</summary>
    public void PutOut(string userId)
    {
        m_Numbers.Forget(userId);
        if (MemberOf(userId) is { } member) Expel(member.Player);
    }

    /// <summary>By id, if he is there.</summary>
    public bool Has(string userId) => MemberOf(userId) != null;

    /// <summary>
    /// Ids of those who have been there for so many seconds, and have nothing from this template. Games leave out what is built otherwise than the
    /// first that was made.
    /// </summary>
    public List<string> FindWithout(string template, double seconds)
    {
        var kind = World.Layouts.FirstOrDefault(known => known.Source == template);
        return [.. m_Members.Where(member => m_Now - member.Since > seconds && !World.Objects.Any(o => o.InputAuthority == member.Player && o.Layout == kind)).Select(static member => member.UserId).OfType<string>()];
    }

    public override void Leave(double now)
    {
        IsOpen = false;
        // What was written since the last tick goes along: it may be why the host leaves.
        World.BeginTick();
        World.EndTick();
        m_Session.EndTick();
        m_LeavesAt = now + c_LongestFarewell;
    }

    public override bool IsDone(double now)
    {
        if (now < m_LeavesAt && m_Members.Exists(m => !m_Session.IsUpToDate(m.Seat))) return false;
        foreach (var member in m_Members) m_Transport!.Close(member.Line, [(byte)EShutdownReason.HostLeft]);
        m_Members.Clear();
        return true;
    }

    public override void Dispose() => m_Transport?.Dispose();

    bool ILineOwner.HasSecrets => m_Rules.TicketKey.Length > 0;

    byte[] ILineOwner.SecretOf(ReadOnlySpan<byte> greeting) => m_Rules.TicketKey.Length > 0 && Greeting.Read(greeting) is { } said ? SessionTicket.SecretFor(said.Word, said.Ticket, m_Rules.TicketKey) : [];

    byte[]? ILineOwner.Refuse(ReadOnlySpan<byte> greeting, IPAddress from) => Judge(Greeting.Read(greeting), from) is var reason and not EShutdownReason.Ok ? [(byte)reason] : null;

    EShutdownReason Judge(Greeting? greeting, IPAddress from)
    {
        if (greeting is not { } g || g.Version != m_Rules.Version || g.IsShared != World.IsShared) return EShutdownReason.IncompatibleVersion;
        string? userId = TicketOf(g.Ticket, g.Word)?.UserId;
        // Without a ticket nobody hears whether a party has this code: he would soon have gone through all of them.
        if (g.Session != m_Rules.Session || World.IsShared && m_Rules.TicketKey.Length > 0 && userId == null) return EShutdownReason.GameNotFound;
        if (IsUnwanted(userId)) return EShutdownReason.GameClosed;
        if (!IsOpen && (m_LeavesAt < double.MaxValue || userId == null || !IsKnown(userId))) return EShutdownReason.GameClosed;
        if (m_Rules.TicketKey.Length > 0 && userId == null || m_Rules.Admitted?.Contains(userId) == false) return EShutdownReason.InvalidAuthentication;
        if (!m_Arrivals.HasRoom(userId, StrangeAddress(userId, from), m_Now) || World.IsShared && m_Numbers.Next >= PlayerRef.c_FirstBot) return EShutdownReason.ConnectionTimeout;
        return IsFull && MemberOf(userId) == null && WhoMakesRoom(userId, from) == null ? EShutdownReason.GameIsFull : EShutdownReason.Ok;
    }

    bool IsFull => Players >= Math.Min(m_Rules.MostPlayers, ServerSession.c_MostPlayers);

    Member? WhoMakesRoom(string? userId, IPAddress from)
    {
        if (!World.IsShared) return m_Rules.Admitted == null ? WhoOnlyStands(from) : null;
        if (userId == null) return null;
        if (KeepsPlace(userId) && m_Numbers.Of(userId) is { } own && m_Members.MaxBy(static member => member.Player.PlayerId) is { } last && last.Player.PlayerId > own) return last;
        return IsFriend(userId) ? m_Members.FindLast(member => member.UserId is { } other && m_Numbers.HasComeSince(other, m_Now - c_JustCome) && !IsFriend(other) && !KeepsPlace(other)) : null;
    }

    /// <summary>Nobody keeps others out of an open match who does not play in it himself: of those from the address with most, who came first.</summary>
    Member? WhoOnlyStands(IPAddress from) => m_Members.Where(member => member.Since < m_Now - c_TimeToSit && CountFrom(member.Address) > CountFrom(from) && !World.Objects.Any(o => o.InputAuthority == member.Player))
        .OrderByDescending(member => CountFrom(member.Address)).FirstOrDefault();

    int CountFrom(IPAddress address) => m_Members.Count(member => member.Address.Equals(address));

    bool KeepsPlace(string userId) => m_Rules.Shared.KeepsPlace?.Invoke(userId) != false;

    bool IsFriend(string userId) => m_Rules.Shared.IsFriend?.Invoke(userId) == true;

    bool IsKnown(string userId) => m_Rules.Shared.IsKnown?.Invoke(userId) ?? m_Known.Contains(userId);

    bool IsUnwanted(string? userId) => userId != null && m_Rules.Shared.Unwanted.ContainsKey(userId);

    /// <summary>Of a stranger, as all are in a match that is open to everybody: one player can be any number of them.</summary>
    IPAddress? StrangeAddress(string? userId, IPAddress from) => userId != null && (World.IsShared ? IsKnown(userId) || IsFriend(userId) : m_Rules.Admitted != null) ? null : from;

    SessionTicket? TicketOf(string ticket, ReadOnlySpan<byte> word = default) => m_Rules.TicketKey.Length == 0 ? null
        : SessionTicket.Check(ticket, m_Rules.Session, m_Rules.TicketKey, DateTimeOffset.UtcNow, word);

    Member? MemberOf(string? userId) => userId == null ? null : m_Members.Find(m => m.UserId == userId);

    void ILineOwner.Opened(int line, ReadOnlySpan<byte> greeting, IPAddress from)
    {
        string? userId = Greeting.Read(greeting) is { } said ? TicketOf(said.Ticket, said.Word)?.UserId : null;
        // His ticket has ended since he was judged.
        if (m_Rules.TicketKey.Length > 0 && userId == null)
        {
            m_Transport!.Close(line, [(byte)EShutdownReason.InvalidAuthentication]);
            return;
        }
        m_Arrivals.Add(userId, StrangeAddress(userId, from), m_Now);
        if (userId != null && m_Rules.Shared.IsKnown == null) m_Known.Add(userId);
        // Whoever comes back before his lost connection was noticed takes his own place.
        if (MemberOf(userId) is { } old) Expel(old.Player);
        else if (IsFull && WhoMakesRoom(userId, from) is { } last) Expel(last.Player, EShutdownReason.GameIsFull);
        PlayerRef player;
        do player = new(m_Numbers.Take(World.IsShared ? userId : null, m_Now)); while (!World.IsShared && (player == World.LocalPlayer || m_Members.Exists(member => member.Player == player)));
        m_Members.Add(new Member(player, m_Session.Join(player, userId), line, userId, from, m_Now));
        TellJoined(player);
    }

    void ILineOwner.Received(int line, ReadOnlySpan<byte> datagram)
    {
        foreach (var member in m_Members)
            if (member.Line == line)
            {
                m_Session.Receive(member.Seat, datagram);
                return;
            }
    }

    void ILineOwner.Closed(int line, ReadOnlySpan<byte> reason)
    {
        if (m_Members.Find(m => m.Line == line) is { } member) Lose(member);
    }

    void Lose(Member member)
    {
        m_Members.Remove(member);
        m_Inputs.Remove(member.Player);
        m_Session.Leave(member.Seat);
        TellLeft(member.Player);
        if (member.UserId is { } userId) UserLeft?.Invoke(userId);
    }
}
