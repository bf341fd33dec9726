using System.Collections.Concurrent;
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Microsoft.Data.Sqlite;
using PawBrawl.LocalServices;

namespace PawBrawl.Benchmarks.Services;

/// <summary>Services that a hundred thousand players have signed up with: the morning's first sign-ins, newcomers, a search, and the end of a season.</summary>
public sealed class AccountsBenchmark : Benchmark
{
    const int c_Accounts = 100_000, c_SignIns = 600, c_AtOnce = 8, c_Searches = 20, c_Online = 40;

    static readonly TimeSpan s_BeforeEnd = TimeSpan.FromSeconds(2), s_AfterEnd = TimeSpan.FromSeconds(6);

    sealed class Ahead : TimeProvider
    {
        public TimeSpan By { get; set; }
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + By;
    }

    public override IEnumerable<Figure> Measure()
    {
        string folder = Directory.CreateTempSubdirectory("bench").FullName;
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder })) server.Ready.Wait();
        var making = Stopwatch.StartNew();
        var seasonEnds = Fill(Path.Combine(folder, "services.db"));
        yield return new($"accounts: making {c_Accounts} of them", making.Elapsed.TotalSeconds, "s");

        var clock = new Ahead();
        using (var server = LocalServer.Start(new LocalServerOptions { DataFolder = folder, Clock = clock }))
        {
            server.Ready.Wait();
            // Each start copies the data beside it; that is not what is measured.
            while (!File.Exists(Path.Combine(folder, "services.db.copy")) || File.Exists(Path.Combine(folder, "services.db.copy.new"))) Thread.Sleep(100);

            var known = Guests(server, "device").Take(c_SignIns).ToArray();
            yield return Rate("first sign-ins of the day", known, static guest => guest.SignIn());
            yield return Rate("new guests", [.. Guests(server, "new").Take(c_SignIns)], static guest => guest.SignIn());
            // A player's share is 15 searches at once, so each time it is somebody else.
            int asker = 0;
            foreach (var (search, category, most) in ((string, string, double?)[])[("Wren 4711", "NAME", 40), ("wren", "NAME", 40), ("", "NAME", 40), ("7", "USERNAME", null), ("7", "RANK", null), ("7", "LEVEL", null), ("7", "LAST_LOGIN", null)])
                yield return new($"accounts: search for '{search}' by {category}", Time(() => known[asker++ % known.Length].Query(
                    $$"""{ playerProfileSearch (AUTH, search: "{{search}}", category: {{category}}, offset: 0, limit: 10, ascending: true) { profiles { playFabId } } }""").Wait(), c_Searches), "ms", most);

            yield return new($"accounts: longest wait of {c_Online} players on any day", LongestWait(known), "ms");
            clock.By = seasonEnds - DateTimeOffset.UtcNow - s_BeforeEnd;
            yield return new($"accounts: longest wait of {c_Online} players while a season ends", LongestWait(known), "ms", 200);
        }
        Directory.Delete(folder, recursive: true);
    }

    static IEnumerable<Guest> Guests(LocalServer server, string name) => Enumerable.Range(0, int.MaxValue).Select(i => new Guest(server.Address, i % 200, $"{name} {i}"));

    static Figure Rate(string what, Guest[] guests, Func<Guest, Task> work)
    {
        var clock = Stopwatch.StartNew();
        Parallel.ForEachAsync(guests, new ParallelOptions { MaxDegreeOfParallelism = c_AtOnce }, async (guest, _) => await work(guest)).Wait();
        // More is better: the budget is the time of one.
        return new($"accounts: {what}, {guests.Length / clock.Elapsed.TotalSeconds:0} a second, each", clock.Elapsed.TotalMilliseconds / guests.Length, "ms", 1000 / 130.0);
    }

    static double LongestWait(Guest[] players)
    {
        var waits = new ConcurrentBag<double>();
        using var stop = new CancellationTokenSource(s_BeforeEnd + s_AfterEnd);
        Task.WhenAll(players.Take(c_Online).Select((guest, i) => Task.Run(() => Play(guest, i, waits, stop.Token)))).Wait();
        return waits.Max();
    }

    /// <summary>He saves, looks at his mails and at the league, over and over.</summary>
    static async Task Play(Guest guest, int number, ConcurrentBag<double> waits, CancellationToken stop)
    {
        Func<Task>[] doings =
        [
            () => guest.Ask("UpdateUserData", new { data = new Dictionary<string, string> { ["SeasonEnds"] = "{}" } }),
            () => guest.Query("{ mailboxInbox (AUTH) { title } }"),
            () => guest.Query("{ zenithLeague (AUTH) { name playerProfile { rankPosition } } }"),
            () => guest.SignIn(),
        ];
        for (int i = number; !stop.IsCancellationRequested; i++)
        {
            var clock = Stopwatch.StartNew();
            await doings[i % doings.Length]();
            waits.Add(clock.Elapsed.TotalMilliseconds);
            await Task.Delay(500, CancellationToken.None);
        }
    }

    /// <summary>Half are guests. Most have fought in this season, and were here yesterday for the last time.</summary>
    /// <returns>When the season ends.</returns>
    static DateTimeOffset Fill(string file)
    {
        using var data = new SqliteConnection($"Data Source={file};Pooling=False");
        data.Open();
        data.CreateFunction("digest", static (string text) => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text))));
        data.CreateFunction("look_of", static (string name) => name);
        string yesterday = DateTimeOffset.UtcNow.AddDays(-1).ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture), look = new('x', 600);
        Run($"""
            PRAGMA synchronous = OFF;
            BEGIN;
            CREATE TEMP TABLE numbers AS WITH RECURSIVE n(i) AS (SELECT 0 UNION ALL SELECT i + 1 FROM n WHERE i < {c_Accounts - 1}) SELECT i, printf('P%015X', i * 7919 % {c_Accounts}) AS id FROM n ORDER BY id;
            INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating, battles, experience)
              SELECT id, 'E' || id, 'Wren ' || i, {yesterday}, {yesterday}, {yesterday}, 0, 5, i % 5000 FROM numbers;
            INSERT INTO guests (device, player) SELECT digest('device ' || i), id FROM numbers WHERE i % 2 = 0 OR i < {c_SignIns};
            INSERT INTO accounts (id, email, username, password, verified, player, referral_code, terms_version, privacy_version, created)
              SELECT 'A' || id, i || '@example.org', 'wren_' || i, 'x', 1, id, 'r' || i, 1, 1, {yesterday} FROM numbers WHERE i % 2 = 1 AND i >= {c_SignIns};
            INSERT INTO season_players (season, player, points, best_points, crystals, battles, wins)
              SELECT (SELECT MAX(counter) FROM seasons), id, i % 2000, i % 2000, 900, i % 10, 2 FROM numbers;
            INSERT INTO sessions (ticket, entity_token, player, device, created) SELECT hex(randomblob(32)), hex(randomblob(32)), id, digest('device ' || i), {yesterday} FROM numbers;
            INSERT INTO player_data (player, key, value, public, updated) SELECT id, 'FashionLoadout2', '{look}', 0, {yesterday} FROM numbers;
            INSERT INTO mails (id, player, source, title, subtitle, paragraph, rewards, received) SELECT 'M' || id, id, 'FirstSteps', 't', 's', 'p', '[]', {yesterday} FROM numbers;
            COMMIT;
            """);
        using var ends = new SqliteCommand("SELECT MAX(ends) FROM seasons", data);
        return DateTimeOffset.FromUnixTimeMilliseconds((long)ends.ExecuteScalar()!);

        void Run(string script)
        {
            using var command = new SqliteCommand(script, data);
            command.ExecuteNonQuery();
        }
    }
}
