using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using PawBrawl.Harness;
using PawBrawl.Netplay;

namespace PawBrawl.Benchmarks.Fights;

/// <summary>A thousand times somebody presses whatever there is, on a line that loses packets: afterwards everything works, and no key is lost. The environment's FROM leaves out the first runs.</summary>
public sealed class PressesBenchmark : Benchmark
{
    const int c_Runs = 1000, c_Players = 6, c_Presses = 50;

    /// <summary>Seconds in which every ultimate has wound up.</summary>
    const double c_WindUp = 1.8;

    static readonly string[] s_Keys = ["Alpha1", "Alpha2", "Alpha3", "Q", "E", "T", "W"], s_Orders = ["Alpha1", "Alpha2", "Alpha3", "Q"], s_Ultimates = ["MeateorCreator", "Aegis", "CounterStrike"];

    public override IEnumerable<Figure> Measure()
    {
        ConcurrentBag<string> dead = [], lost = [];
        int from = int.Parse(Environment.GetEnvironmentVariable("FROM") ?? "0", CultureInfo.InvariantCulture), done = 0;
        Task.WaitAll([.. Enumerable.Range(0, c_Players).Select(first => Task.Factory.StartNew(() =>
        {
            using var fight = new Fight(first);
            for (int seed = from + first; seed < c_Runs; seed += c_Players)
            {
                var random = new Random(seed);
                fight.PressAnything(random);
                Note(dead, seed, fight.FindDead());
                Note(lost, seed, fight.PressTwo(random));
                if (Interlocked.Increment(ref done) % 100 == 0) Console.WriteLine($"{done} runs");
            }
        }, TaskCreationOptions.LongRunning))]);
        yield return new("runs of random presses", c_Runs - from, "");
        yield return new("runs that leave a dead button", dead.Count, "", 0);
        yield return new("runs that lose one of two overlapping keys", lost.Count, "", 0);
    }

    /// <summary>Written at once, as all runs take minutes.</summary>
    static void Note(ConcurrentBag<string> faults, int seed, string fault)
    {
        if (fault.Length == 0) return;
        faults.Add(fault);
        Console.WriteLine($"{seed}: {fault}");
    }

    sealed class Fight : IDisposable
    {
        readonly SimulatedLine m_Line;
        readonly SeparateProgram m_Server = new(typeof(PressingPlayer)), m_Player = new(typeof(PressingPlayer));
        double m_Now;

        public Fight(int seed)
        {
            m_Line = new(seed) { Loss = 0.01 };
            var sessions = new ConcurrentDictionary<string, string>();
            Func<string, Action<string, byte[]>, Action<string, byte[]>> open = new SimulatedNetwork(m_Line).Open;
            foreach (var (program, mode) in new[] { (m_Server, EGameMode.Server), (m_Player, EGameMode.Client) })
            {
                program.Call("Start", (int)mode, sessions, open);
                for (int i = 0; i < 600 && !program.Call<bool>("IsReady"); i++) Run(TestGame.c_Frame);
            }
            m_Player.Call("OpenScreen");
            m_Server.Call("AddPlayers");
            Run(1);
            foreach (var program in new[] { m_Server, m_Player }) program.Call("TakeTeam", "Duzod Vuzizo Reduruza");
            Run(1);
        }

        public void PressAnything(Random random)
        {
            m_Player.Call("Choose", random.Next(2) == 0, random.Next(2) == 0);
            m_Server.Call("Give", s_Ultimates[random.Next(s_Ultimates.Length)]);
            Run(0.2);
            var held = new HashSet<string>();
            bool isDown = false;
            for (int i = 0; i < c_Presses; i++)
            {
                int what = random.Next(100);
                if (what < 60) m_Player.Call("Touch", random.Next(1, 3), random.Next(18), (float)random.Next(1280), (float)random.Next(720), random.Next(2) == 0);
                else if (what < 80)
                {
                    string key = s_Keys[random.Next(s_Keys.Length)];
                    if (!held.Remove(key)) held.Add(key);
                    m_Player.Call("Key", key, held.Contains(key));
                }
                else if (what < 86) m_Server.Call("Fill");
                else if (what < 91) m_Server.Call("Stun");
                else if (what < 95) m_Server.Call((isDown = !isDown) ? "KnockOut" : "Return");
                for (int frames = random.Next(1, 14); frames > 0; frames--)
                {
                    Run(TestGame.c_Frame);
                    m_Player.Call("ShowControls", !m_Player.Call<bool>("IsKilled"));
                }
            }
            m_Player.Call("LiftAll");
            foreach (string key in held) m_Player.Call("Key", key, false);
            Run(0.5);
            if (isDown) m_Server.Call("Return");
            Run(0.3);
            m_Player.Call("ShowControls", true);
            // A wheel that is still open takes the other keys.
            Tap("Escape");
            Run(1);
            Rest();
        }

        /// <summary>The controls that do nothing any more.</summary>
        public string FindDead()
        {
            var dead = new List<string>();
            int blows = m_Player.Call<int>("Blows");
            Tap("E");
            Run(0.8);
            if (m_Player.Call<int>("Blows") == blows) dead.Add("attack");
            if (!Order("Q")) dead.Add("ultimate");
            for (int buddy = 1; buddy <= 3; buddy++)
                if (!Order($"Alpha{buddy}")) dead.Add($"buddy {buddy}");
            return string.Join(", ", dead);
        }

        /// <summary>Two keys of which the second goes down while the first is held; they come up in either order.</summary>
        public string PressTwo(Random random)
        {
            string[] keys = [.. s_Orders.OrderBy(_ => random.Next()).Take(2)];
            m_Server.Call("Fill");
            m_Player.Call("PointAtSelf");
            Run(0.4);
            float charge = m_Server.Call<float>("Charge");
            foreach (string key in keys) Press(key, true);
            foreach (string key in random.Next(2) == 0 ? keys : keys.Reverse()) Press(key, false);
            int wanted = keys.Count(static key => key != "Q");
            uint came = 0;
            for (int i = 0; i < 30 && BitOperations.PopCount(came) < wanted; i++)
            {
                Run(0.1);
                came |= (uint)m_Server.Call<int>("Buddies");
            }
            Run(c_WindUp);
            float left = m_Server.Call<float>("Charge");
            bool isLost = BitOperations.PopCount(came) < wanted || keys.Contains("Q") && left >= charge;
            Rest();
            return isLost ? $"{string.Join(" then ", keys)}: {BitOperations.PopCount(came)} buddies came, {charge:0} charge became {left:0}" : "";

            void Press(string key, bool down)
            {
                m_Player.Call("Key", key, down);
                Run(random.Next(1, 8) * TestGame.c_Frame);
            }
        }

        public void Dispose()
        {
            m_Player.Dispose();
            m_Server.Dispose();
        }

        bool Order(string key)
        {
            m_Server.Call("Fill");
            Run(0.4);
            float charge = m_Server.Call<float>("Charge");
            Tap(key);
            Run(key == "Q" ? c_WindUp : 0.6);
            bool isDone = key == "Q" ? m_Server.Call<float>("Charge") < charge : m_Server.Call<int>("Buddies") > 0;
            Rest();
            return isDone;
        }

        void Tap(string key)
        {
            m_Player.Call("Key", key, true);
            Run(0.05);
            m_Player.Call("Key", key, false);
            Run(0.05);
        }

        void Rest()
        {
            Run(1);
            m_Server.Call("Rest");
            Run(0.2);
            m_Server.Call("Rest");
            Run(0.4);
        }

        void Run(double seconds)
        {
            for (double end = m_Now + seconds - 1e-9; m_Now < end; m_Now += TestGame.c_Frame)
            {
                m_Line.Turn(m_Now);
                m_Server.Call("Frame");
                m_Player.Call("Frame");
            }
        }
    }
}
