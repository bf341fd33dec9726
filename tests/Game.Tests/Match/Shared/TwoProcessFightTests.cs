/*
 * Lets two processes fight each other and compares their results. The test starts the server here
 * and then runs this same assembly again with c_Role set; RunAsPlayer sees the variable when the
 * module is loaded, plays the client and exits. The two speak of their progress through the
 * child's output: "joined" lets the test add the avatars, and "seen" with the numbers of State
 * ends the wait. Run drives frames in real time on both sides.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using PawBrawl.Netplay;

namespace PawBrawl.Game.Tests.Match.Shared;

/// <summary>This process is the server; a player's process joins over real sockets, strikes three times and tells what it sees.</summary>
public sealed class TwoProcessFightTests : IDisposable
{
    /// <summary>Set for the second process: the server's address.</summary>
    const string c_Role = "FIGHT_SECOND_PROCESS";
    /// <summary>
    /// Real seconds, counted anew in each call of Run.
    /// </summary>
    const double c_Patience = 90;
    const int c_Blows = 3;
    const float c_Life = 100;

    readonly FightProgram m_Server = new();

    [Fact]
    public void Both_see_the_same_life_and_places()
    {
        var sessions = new ConcurrentDictionary<string, string>();
        m_Server.Start((int)EGameMode.Server, sessions);
        Run(m_Server, m_Server.IsReady);

        // Lines arrive on another thread while this one runs the server's frames.
        var heard = new ConcurrentQueue<string>();
        var start = new ProcessStartInfo("dotnet", [typeof(TwoProcessFightTests).Assembly.Location]) { RedirectStandardOutput = true };
        // Single demands that the ready server has entered exactly one session. The variable is
        // set for the child only, so this process stays the server.
        start.Environment[c_Role] = sessions.Single().Value;
        using var player = Process.Start(start)!;
        player.OutputDataReceived += (_, line) => heard.Enqueue(line.Data ?? "");
        player.BeginOutputReadLine();

        // The server must go on getting frames while it waits, or the player could not join.
        Run(m_Server, () => heard.Contains("joined"));
        m_Server.AddPlayer(0, 0, 0);
        m_Server.AddPartner(1.8f, 0, isPeaceful: true);
        Run(m_Server, () => heard.Any(l => l.StartsWith("seen")));
        // Each blow counted once: three equal parts are gone.
        float lost = c_Life - m_Server.Life(1);
        // Holds only if the loss is a whole multiple of three: 36 gives 3 * 12 = 36, but 35 gives
        // 3 * 12 too and fails.
        Assert.Equal(c_Blows * MathF.Round(lost / c_Blows), lost);
        Assert.InRange(lost, 1, c_Life - 1);
        // The first word is the mark; the others are numbers in the order of State, written and
        // read in the invariant culture so that a local decimal comma does no harm.
        var seen = heard.First(l => l.StartsWith("seen")).Split(' ').Skip(1).Select(w => float.Parse(w, CultureInfo.InvariantCulture));
        foreach (var (there, here) in seen.Zip(State(m_Server))) Assert.Equal(here, there, 0.05f);
    }

    /// <summary>The second process never gets as far as the tests.</summary>
    [ModuleInitializer]
    internal static void RunAsPlayer()
    {
        // Where the variable is not set, as in an ordinary test run, this does nothing.
        if (Environment.GetEnvironmentVariable(c_Role) is not { } address) return;
        using (var program = new FightProgram())
        {
            program.Start((int)EGameMode.Client, new ConcurrentDictionary<string, string> { ["/Match"] = address });
            Run(program, program.IsReady);
            Console.WriteLine("joined");
            Run(program, () => program.Fighters == 2);
            for (int blow = 1; blow <= c_Blows; blow++)
            {
                float life = program.Life(1);
                // Strikes at frame 20 and again every 60 frames (80, 140) until the life changes,
                // so a swing without effect is repeated and the loop counts blows that took life.
                for (int frame = 0; program.Life(1) == life; frame++)
                {
                    if (frame % 60 == 20) program.Attack();
                    Run(program, null);
                }
            }
            // Lets the movement after the last blow come to rest before the places are reported.
            for (int frame = 0; frame < 90; frame++) Run(program, null);
            Console.WriteLine($"seen {string.Join(' ', State(program).Select(v => v.ToString(CultureInfo.InvariantCulture)))}");
            // Stays connected for at least 0.9 s more, so that the server can read the line and
            // compare before the player is gone.
            for (int frame = 0; frame < 60; frame++) Run(program, null);
        }
        // Outside the using block, because Exit would end the process without disposing the
        // program.
        Environment.Exit(0);
    }

    public void Dispose() => m_Server.Dispose();

    static float[] State(FightProgram program) => [program.Life(0), program.Life(1), .. program.Position(0), .. program.Position(1)];

    /// <summary>In real time, one frame or until something holds.</summary>
    static void Run(FightProgram program, Func<bool>? until)
    {
        // One frame runs before the condition is first asked. With null the comparison with false
        // does not hold, so exactly one frame is run.
        var clock = Stopwatch.StartNew();
        do
        {
            program.Frame();
            Thread.Sleep(15);
            if (clock.Elapsed.TotalSeconds > c_Patience) throw new TimeoutException();
        }
        while (until?.Invoke() == false);
    }
}
