using PawBrawl.Harness;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.EndToEnd;

/// <summary>Scripts that are played through the search and on match servers of their own. Those live in real time, so the game does too, and its matches are short.</summary>
public sealed class ServedRoadTests
{
    /// <summary>Milliseconds.</summary>
    const int c_Frame = 16;

    [Fact]
    public void Three_matches_in_a_row_lead_home_and_into_the_next()
    {
        string data = PlayServed("Served/three matches in a row");
        string[] reports = File.ReadAllLines(Path.Combine(data, "Reports.jsonl"));
        Assert.Equal((3, 3), (reports.Count(line => line.Contains("\"GameStarted\"")), reports.Count(line => line.Contains("\"GameCompleted\""))));
        // What a match brought is kept where the next server finds it, until it is booked.
        Assert.Empty(Directory.GetFiles(Path.Combine(data, "Services", "Battles")));
        TestFolder.Delete(data);
    }

    [Fact]
    public void Services_that_end_in_a_match_hold_nobody() => TestFolder.Delete(PlayServed("Served/services gone in a match"));

    /// <returns>The player's data.</returns>
    static string PlayServed(string road)
    {
        string data = Directory.CreateTempSubdirectory("road").FullName;
        RoadTests.Play(road, data, new LocalServerOptions { DataFolder = Path.Combine(data, "Services"), ContentFolder = ShortMatches.MakeContent(data), Launcher = LocalProcesses.Beside("127.0.0.1", Path.Combine(data, "Services")) }, c_Frame);
        return data;
    }
}
