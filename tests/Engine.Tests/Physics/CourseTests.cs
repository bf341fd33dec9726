/*
 * Plays the Course scene headless, with its real content, and watches its three walkers. The
 * constructor loads the scene and runs frames until the gate exists, so the tests start with all
 * objects in place. One test follows the walkers for a minute, one looks at a leg, and one starts
 * itself again in a second process to compare the two runs bit by bit.
 */
using System.Diagnostics;
using System.Numerics;
using System.Text;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Programs;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Physics;

/// <summary>The scene of that name: a slope, steps, water, a gate, and three who find their way.</summary>
public sealed class CourseTests : IDisposable
{
    /// <summary>
    /// Names the environment variable that holds the report's path. Its presence tells a process
    /// that it is the second one.
    /// </summary>
    const string c_Report = "PAWBRAWL_COURSE_REPORT";

    readonly TestGame m_Game;
    readonly SceneObject[] m_Walkers;

    public CourseTests()
    {
        m_Game = new TestGame(new GameOptions { Headless = true, ContentFolder = ProgramOptions.FindContent() });
        World.Scenes.Source = m_Game.Loop.Add(new Assets(World.Options.ContentFolder, new ContentTypes(typeof(World).Assembly)));
        World.Scenes.Load("Course");
        m_Game.Until(() => World.Find("Gate") != null);
        m_Walkers = [World.Find("Vuzizo")!, World.Find("Duzod")!, World.Find("Reduruza")!];
    }

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void All_three_get_everywhere_they_want_to_go()
    {
        var gate = World.Find("Gate")!.Add<Feeler>();
        // ToList copies the stops, so striking off those reached leaves the walkers' own routes
        // alone.
        var left = m_Walkers.Select(w => w.Get<Wayfarer>()!.Stops.ToList()).ToArray();
        bool swam = false;
        for (int i = 0; i < 60 * 60; i++)
        {
            m_Game.Frames();
            for (int w = 0; w < m_Walkers.Length; w++)
            {
                var place = m_Walkers[w].Position;
                Assert.InRange(place.Y, -1.3f, 1.3f);
                // A stop counts once its walker has been within 0.5 of it, in whatever order the
                // stops are reached.
                left[w].RemoveAll(stop => Vector3.Distance(stop, place) < 0.5f);
            }
            swam |= m_Walkers[1].Get<Wayfarer>()!.IsSwimming;
        }
        Assert.All(left, Assert.Empty);
        Assert.True(swam);
        Assert.Contains("+Reduruza", gate.Felt);
        Assert.Contains("-Reduruza", gate.Felt);
    }

    [Fact]
    public void Their_legs_move_as_they_walk()
    {
        var leg = m_Walkers[0].Find("legFL")!;
        var turns = new HashSet<int>();
        for (int i = 0; i < 60; i++)
        {
            m_Game.Frames();
            // Whole degrees are collected, so trembling within one degree adds nothing and the leg
            // has to swing through more than 20 of them.
            turns.Add((int)leg.LocalAngles.X);
        }
        Assert.True(turns.Count > 20);
    }

    [Fact]
    public void It_goes_the_same_way_in_every_process()
    {
        var state = new StringBuilder();
        for (int second = 0; second < 30; second++)
        {
            m_Game.Seconds(1);
            foreach (var walker in m_Walkers) state.AppendLine($"{walker.Name} {Bits(walker.Position)} {Bits(walker.Get<CharacterBody>()!.Velocity)}");
        }
        // The second process writes its report and returns here. Without this it would start a
        // third one, and so on.
        if (Environment.GetEnvironmentVariable(c_Report) is { } report)
        {
            File.WriteAllText(report, state.ToString());
            return;
        }

        string file = Path.GetTempFileName();
        string[] arguments = [typeof(CourseTests).Assembly.Location, "-method", $"{typeof(CourseTests).FullName}.{nameof(It_goes_the_same_way_in_every_process)}"];
        string host = Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet" ? Environment.ProcessPath! : "dotnet";
        var start = new ProcessStartInfo(host, arguments) { RedirectStandardOutput = true, Environment = { [c_Report] = file } };
        using (var other = Process.Start(start)!)
        {
            // Reading to the end comes before waiting, because a child that fills the pipe would
            // block while its parent waits for it to exit.
            string said = other.StandardOutput.ReadToEnd();
            other.WaitForExit();
            Assert.True(other.ExitCode == 0, said);
        }
        Assert.Equal(File.ReadAllText(file), state.ToString());
        File.Delete(file);

        // Writes the raw bits as hexadecimal, so that a difference in the last bit shows, which
        // rounded decimals could hide.
        static string Bits(Vector3 v) => $"{BitConverter.SingleToUInt32Bits(v.X):X8} {BitConverter.SingleToUInt32Bits(v.Y):X8} {BitConverter.SingleToUInt32Bits(v.Z):X8}";
    }
}
