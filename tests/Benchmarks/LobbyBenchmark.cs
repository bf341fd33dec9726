using PawBrawl.EndToEnd;
using PawBrawl.Engine;
using PawBrawl.Harness;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks;

/// <summary>Somebody leaves the game open: an hour in the hub, on the game's clock.</summary>
public sealed class LobbyBenchmark : Benchmark
{
    const double c_Minute = 60, c_Hour = 3600;

    /// <summary>The services live by the game's clock: an hour's requests that come within a minute would be more than a player's share.</summary>
    sealed class GameTime : TimeProvider
    {
        readonly DateTimeOffset m_Start = DateTimeOffset.UtcNow;

        public override long TimestampFrequency => TimeSpan.TicksPerSecond;
        public override long GetTimestamp() => (long)(World.Time * TimeSpan.TicksPerSecond);
        public override DateTimeOffset GetUtcNow() => m_Start.AddTicks(GetTimestamp());
    }

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        double before, after, frame;
        using (var services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(folder, "Services"), Clock = new GameTime() }))
        using (var game = new ServedGame(services, folder))
        {
            services.Ready.Wait();
            game.EnterLobby();
            game.Game.Seconds(5 * c_Minute);
            before = Held();
            var clock = System.Diagnostics.Stopwatch.StartNew();
            game.Game.Seconds(c_Hour);
            frame = clock.Elapsed.TotalMilliseconds / (c_Hour / TestGame.c_Frame);
            after = Held();
        }
        Directory.Delete(folder, recursive: true);
        yield return new("lobby: a frame of the game's own work", frame, "ms", 1);
        yield return new("lobby: held after five minutes", before, "MB");
        yield return new("lobby: held more after another hour", after - before, "MB", 1);
    }
}
