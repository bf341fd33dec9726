using System.Collections.Concurrent;
using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Netplay.Tests;

/// <summary>This program hosts, and starts itself once more as a client: real processes, real sockets, real time.</summary>
public sealed class TwoProcessTests : IDisposable
{
    /// <summary>Set for the second process: the folder of the content and the host's address.</summary>
    const string c_Role = "NETPLAY_SECOND_PROCESS";

    /// <summary>Seconds without a word from the other process, however busy the machine is.</summary>
    const double c_Patience = 60;

    readonly string m_Content = Directory.CreateTempSubdirectory("lamps").FullName;
    readonly LampProgram m_Host = new();
    readonly ConcurrentDictionary<string, string> m_Sessions = new();
    readonly ConcurrentQueue<string> m_Heard = new();

    [Fact]
    public void An_object_lives_in_both_also_after_a_sleep_until_the_host_leaves()
    {
        Directory.CreateDirectory(Path.Combine(m_Content, "Things"));
        File.WriteAllText(Path.Combine(m_Content, "Things", "Lamp.xml"), "<Object name='Lamp'><Lamp/></Object>");
        m_Host.SetUpSockets(m_Content, m_Sessions);
        m_Host.Start((int)EGameMode.Host, players: 2, "", "");
        int id = m_Host.Spawn(1);

        using var client = StartClient(m_Sessions.Single().Value);
        Hear("joined Ok");
        Hear("spawned 7, 0>7");
        Sleep(client);
        m_Host.SetLight(id, 9);
        Hear("spawned 7, 0>7, 7>9");
        m_Host.Call(id);
        Hear("spawned 7, 0>7, 7>9, any from 0");
        m_Host.Despawn(id);
        Hear("gone");
        m_Host.Leave();
        Hear("+0 +1 end HostLeft");
        Assert.True(client.WaitForExit(TimeSpan.FromSeconds(c_Patience)));
    }

    /// <summary>As a laptop does with all that runs on it, and longer than one of two may be silent.</summary>
    static void Sleep(Process other)
    {
        string both = $"{Environment.ProcessId} {other.Id}";
        using var sleep = Process.Start("sh", ["-c", $"kill -STOP {both}; sleep 9; kill -CONT {both}"]);
        sleep.WaitForExit();
    }

    Process StartClient(string address)
    {
        var start = new ProcessStartInfo("dotnet", [typeof(TwoProcessTests).Assembly.Location]) { RedirectStandardOutput = true };
        start.Environment[c_Role] = $"{m_Content}|{address}";
        var client = Process.Start(start)!;
        client.OutputDataReceived += (_, line) => m_Heard.Enqueue(line.Data ?? "");
        client.BeginOutputReadLine();
        return client;
    }

    /// <summary>Waits for a line. Those after it stay for the next call: the client does not wait for this process.</summary>
    void Hear(string line)
    {
        var clock = Stopwatch.StartNew();
        var heard = new List<string>();
        while (true)
        {
            // What comes after the line is left for the next call.
            while (m_Heard.TryDequeue(out var next))
            {
                if (next == line) return;
                heard.Add(next);
            }
            Assert.True(clock.Elapsed.TotalSeconds < c_Patience, $"Waited for '{line}', heard: {string.Join(" / ", heard)}");
            m_Host.Frame();
            Thread.Sleep(15);
        }
    }

    /// <summary>The second process never gets as far as the tests.</summary>
    [ModuleInitializer]
    internal static void RunAsClient()
    {
        if (Environment.GetEnvironmentVariable(c_Role)?.Split('|') is not [var content, var address]) return;
        using (var program = new LampProgram())
        {
            program.SetUpSockets(content, new ConcurrentDictionary<string, string> { ["/Hall"] = address });
            program.Start((int)EGameMode.Client, players: 2, "", "");
            string said = "";
            for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < c_Patience && !program.Events().Contains("end");)
            {
                program.Frame();
                Thread.Sleep(15);
                string now = program.Started() == "" ? "" : said == "" ? $"joined {program.Started()}" : program.Log(1) is { Length: > 0 } log ? log : "gone";
                if (now == said) continue;
                Console.WriteLine(said = now);
                clock.Restart();
            }
            Console.WriteLine(program.Events());
        }
        Environment.Exit(0);
    }

    public void Dispose()
    {
        m_Host.Dispose();
        Directory.Delete(m_Content, recursive: true);
    }
}
