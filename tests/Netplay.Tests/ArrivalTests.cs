using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.Netplay.Tests;

/// <summary>Players come to a shared session, go, and come again.</summary>
public sealed class ArrivalTests : ITransport
{
    const string c_Session = "A party";
    static readonly byte[] s_Key = [1, 2, 3];

    int m_Lines;
    double m_Now = 1;

    public ILineOwner Owner { get; set; } = null!;

    /// <summary>Each time all others would hear of it, and his number would soon be one that bots have.</summary>
    [Fact]
    public void Who_comes_too_often_waits_and_keeps_nobody_out()
    {
        using var relay = new SharedRelay(new StartArguments(EGameMode.Shared, c_Session) { PlayerCount = 3 }, "1", s_Key, this);
        int came = Enumerable.Range(0, 1000).Count(_ => Comes("Mal"));
        Assert.InRange(came, 5, 10);
        Assert.True(Comes("Ada"));

        for (; m_Now < 60; m_Now++) relay.Move(m_Now);
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => Comes("Mal")), 1, came);
    }

    /// <summary>The lowest number leads. Whoever left before the others comes last.</summary>
    [Theory]
    [InlineData("Ada Ben Cleo", "Cleo Ada Dan Ben", "Ada Ben Cleo Dan")]
    [InlineData("Ben Cleo", "Cleo Ada Ben", "Ben Cleo Ada")]
    public void Players_who_left_together_come_back_in_their_old_order(string together, string back, string order)
    {
        var numbers = new PlayerNumbers([]);
        var first = new[] { "Ada", "Ben", "Cleo" }.ToDictionary(player => player, player => numbers.Take(player));
        string[] last = together.Split(' ');
        foreach (string player in first.Keys.Except(last)) numbers.GiveBack(player, first[player], 0, isLast: false);
        foreach (string player in last.Reverse()) numbers.GiveBack(player, first[player], 20, isLast: player == last[0]);

        // In a session of its own, as in the same one.
        foreach (var next in new[] { new PlayerNumbers(numbers.Together), numbers }) Assert.Equal(order, Order(next, back));
    }

    [Fact]
    public void Who_comes_back_first_and_goes_again_is_not_before_the_others_by_it()
    {
        var numbers = new PlayerNumbers(["Ada", "Ben", "Cleo"]);
        numbers.GiveBack("Cleo", numbers.Take("Cleo"), 30, isLast: true);
        foreach (var next in new[] { new PlayerNumbers(numbers.Together), numbers }) Assert.Equal("Ada Ben Cleo", Order(next, "Cleo Ben Ada"));
    }

    static string Order(PlayerNumbers numbers, string back) =>
        string.Join(' ', back.Split(' ').Select(player => (player, Number: numbers.Take(player))).OrderBy(static one => one.Number).Select(static one => one.player));

    bool Comes(string player)
    {
        byte[] greeting = new Greeting("1", c_Session, IsShared: true, new SessionTicket(player, c_Session, DateTimeOffset.UtcNow.AddMinutes(5)).Sign(s_Key)).Write();
        if (Owner.Refuse(greeting) != null) return false;
        Owner.Opened(++m_Lines, greeting);
        return true;
    }

    string ITransport.Listen() => "nowhere:1";
    void ITransport.Connect(string address, byte[] greeting) { }
    void ITransport.Poll() { }
    void ITransport.Send(int line, ReadOnlySpan<byte> datagram) { }
    void ITransport.Flush() { }
    void ITransport.Close(int line, byte[] reason) { }
    void IDisposable.Dispose() { }
}
