using PawBrawl.Harness;
using PawBrawl.Netplay.Synthetic;

namespace PawBrawl.Netplay.Tests;

public class MatchOverLineTests(ITestOutputHelper output)
{
    [Theory]
    [InlineData(0)]
    [InlineData(0.02)]
    [InlineData(0.1)]
    public void Every_call_once_and_in_order_and_every_state_equal(double loss)
    {
        var match = new PlayedMatch(new SimulatedLine(5) { Loss = loss }, seconds: 180, seed: 5);
        match.Play();

        Assert.Equal(0, match.Differences());
        Assert.Equal(0, match.Disorder);
        Assert.Equal(match.Players.Sum(p => p.CallsMade), match.Casts);
        foreach (var player in match.Players)
            Assert.Equal(Enumerable.Range(match.Booms - player.Booms.Count + 1, player.Booms.Count), player.Booms);
        var figures = match.Server.Figures(0);
        output.WriteLine($"{figures.Bytes / 180.0:F0} B/s down, {match.BytesUp / (double)match.PacketsUp:F1} B a packet up, {match.Players.Sum(p => p.Corrections.Count) * 100.0 / match.Players.Sum(p => p.Predictions):F3} % corrected, largest {match.Players.SelectMany(p => p.Corrections).DefaultIfEmpty().Max():F3}, {Enumerable.Range(0, 6).Average(i => match.Server.Figures(i).MissedInputs) / 180 / 60 * 1000:F2} inputs missed a thousand, jumps {match.Players.Sum(p => p.Clock.Jumps)}, cheer late {match.Players.Max(p => p.LatestCheer):F2}");
    }
}
