/*
 * Plays whole synthetic matches over a simulated line that loses, delays or cuts datagrams, and
 * checks what is left once all is quiet. PlayedMatch compares each applied snapshot with the
 * server's state while it plays and throws on a mismatch, so Play is itself a check. Afterwards
 * the tests read its counters: Differences for state, Disorder and Casts for calls. Line and match
 * are seeded, so a failure can be repeated.
 */
using PawBrawl.Harness;
using PawBrawl.Netplay.Synthetic;

namespace PawBrawl.Netplay.Tests;

public class MatchOverLineTests
{
    [Theory]
    [InlineData(0)]
    [InlineData(0.02)]
    [InlineData(0.1)]
    public void Every_call_once_and_in_order_and_every_state_equal(double loss)
    {
        const int Seconds = 180;
        var match = new PlayedMatch(new SimulatedLine(5) { Loss = loss }, Seconds, seed: 5);
        match.Play();

        Assert.Equal(0, match.Differences());
        Assert.Equal(0, match.Disorder);
        // Together with a Disorder of 0 this means that each call arrived exactly once: none was
        // lost at the end, where no later number would reveal the gap.
        Assert.Equal(match.Players.Sum(p => p.CallsMade), match.Casts);
        // Players join one after another and miss the booms before that, but from the first one
        // heard there may be no gap. With 500 booms in all and 480 heard, the numbers must be 21
        // to 500.
        foreach (var player in match.Players)
            Assert.Equal(Enumerable.Range(match.Booms - player.Booms.Count + 1, player.Booms.Count), player.Booms);
        // What a player notices: a slow line that chokes, and his avatar put elsewhere.
        Assert.InRange(match.Server.Figures(0).Bytes / Seconds, 1, 5000);
        // At most 6 corrections in 10000 predictions.
        Assert.InRange(match.Players.Sum(p => p.Corrections.Count), 0, match.Players.Sum(p => p.Predictions) * 0.0006);
        // DefaultIfEmpty supplies a 0 when there was no correction at all, since Max throws on an
        // empty sequence.
        Assert.InRange(match.Players.SelectMany(p => p.Corrections).DefaultIfEmpty().Max(), 0, 0.2);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void A_line_dead_for_five_seconds_heals(bool up, bool down)
    {
        var match = new PlayedMatch(new SimulatedLine(8) { Loss = 0.02 }, seconds: 40, seed: 8)
        {
            // Seat 3 joins after about four seconds, so the cut hits a player who is well into the
            // match.
            IsCut = (seat, isUp, now) => seat == 3 && (isUp ? up : down) && now is > 15 and < 20,
        };
        match.Play();
        Assert.Equal((0, 0, match.Players.Sum(p => p.CallsMade)), (match.Differences(), match.Disorder, match.Casts));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(6)]
    public void Players_find_back_to_a_server_that_hung(double seconds)
    {
        var match = new PlayedMatch(new SimulatedLine(8) { Loss = 0.02 }, seconds: 40, seed: 8);
        int unheard = -1;
        match.Hangs = now =>
        {
            // Taken once, half a second after the hang ends: the calls made by then that the
            // server has not yet carried out. The -1 marks that it is still to be taken.
            if (unheard < 0 && now > 15.5 + seconds) unheard = match.Players.Sum(p => p.CallsMade) - match.Casts;
            return now > 15 && now < 15 + seconds;
        };
        match.Play();
        Assert.InRange(unheard, 0, 5);
        Assert.Equal((0, 0, match.Players.Sum(p => p.CallsMade)), (match.Differences(), match.Disorder, match.Casts));
        Assert.All(Enumerable.Range(0, match.Players.Count).Select(match.Server.Figures), figures =>
        {
            Assert.Equal(0, figures.Strikes);
            // One second of grace on top of the hang, at 60 inputs a second: 120 for a hang of one
            // second, 420 for six.
            Assert.InRange(figures.MissedInputs, 0, (seconds + 1) * 60);
        });
    }

    [Theory]
    [InlineData(0.05, 0)]
    [InlineData(0.2, 0)]
    [InlineData(0.2, 0.1)]
    public void Who_joins_over_a_slow_line_can_move_at_once(double delay, double loss)
    {
        var match = new PlayedMatch(new SimulatedLine(5) { Delay = delay, Loss = loss }, seconds: 12, seed: 5);
        match.Play();
        for (int seat = 0; seat < match.Players.Count; seat++)
        {
            Assert.InRange(match.Server.Figures(seat).MissedInputs, 0, 12);
            // RoundTrip counts ticks, so dividing by 60 gives seconds. A delay of 0.2 each way
            // must be measured as 0.4 to 0.43.
            Assert.InRange(match.Players[seat].Session.RoundTrip / 60, delay * 2, delay * 2 + 0.03);
            if (loss == 0) Assert.Equal(0, match.Players[seat].Clock.Jumps);
        }
    }

    [Fact]
    public void One_seed_gives_one_outcome()
    {
        string Play(int seed)
        {
            var match = new PlayedMatch(new SimulatedLine(seed) { Loss = 0.05 }, seconds: 20, seed);
            match.Play();
            return match.Outcome();
        }
        // Outcome is built on string and HashCode hashes, which differ from one process to the
        // next, so it can be compared within a run but not with a stored value.
        Assert.Equal(Play(1), Play(1));
        Assert.NotEqual(Play(1), Play(2));
    }
}
