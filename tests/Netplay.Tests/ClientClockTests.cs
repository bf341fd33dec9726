using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Tests;

public class ClientClockTests
{
    /// <summary>Each of its pictures lasts a second and counts for a quarter of one.</summary>
    [Fact]
    public void A_very_slow_window_still_shows_what_happens_now()
    {
        var clock = new ClientClock(1.0 / 60);
        for (int picture = 1; picture <= 60; picture++)
        {
            int tick = picture * 60;
            clock.TakeSnapshot(picture * 0.25, tick, slack: 2, roundTrip: 2);
            Assert.InRange(tick - clock.Shown(picture * 0.25), 0, 40);
        }
    }
}
