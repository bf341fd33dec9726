/*
 * Checks the database file itself: upgrading old tables, surviving restarts, many users at once, a
 * full disk, damage, copies and file permissions. A test usually starts a TestServer or a Store on
 * a folder, ends it, changes the file if needed, and starts again on the same folder. Ending the
 * first before touching the file matters, since open connections hold and change it. Some tests
 * use Store or SafeCopy alone, where a whole server would only hide the effect.
 */
using Microsoft.Data.Sqlite;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Tests;

/// <summary>What happens to players' data between two starts of the services.</summary>
public sealed class StoredDataTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no two tests share this folder.
    /// </summary>
    readonly string m_Folder = Directory.CreateTempSubdirectory("services").FullName;

    string DatabaseFile => Path.Combine(m_Folder, "services.db");

    /// <summary>
    /// Runs after the test method, when its using declarations have already closed the database.
    /// The folder goes with whatever copies and logs lie in it.
    /// </summary>
    public void Dispose() => Directory.Delete(m_Folder, recursive: true);

    [Fact]
    public async Task Data_of_the_first_version_opens_with_its_players()
    {
        using (var old = new Database(DatabaseFile))
        {
            // The first script is read from the services' own assembly, so the old file gets the
            // very tables it would have had.
            using var tables = new StreamReader(typeof(Store).Assembly.GetManifestResourceStream("01 first tables.sql")!);
            old.RunScript(tables.ReadToEnd());
            old.Run("INSERT INTO players (id, entity_id, name, created, last_login, last_seen, rating, experience) VALUES ('P1', 'E1', 'Wren', 1, 1, 1, 0, 900)");
            // The device is stored as a digest; only with the same digest does the later sign-in
            // from phone find P1.
            old.Run("INSERT INTO guests (device, player) VALUES (?1, 'P1')", Secrets.Digest("phone"));
            // Marks the file as having only the first script's tables, so that the next start
            // knows where to go on.
            old.RunScript("PRAGMA user_version = 1");
        }
        using var server = new TestServer(m_Folder);
        Assert.Equal("P1", (await server.NewGuest("phone")).Id);
        Assert.NotEqual("P1", (await server.NewGuest("tablet")).Id);
    }

    [Fact]
    public async Task When_somebody_was_last_seen_outlives_the_services()
    {
        string id, seen;
        using (var server = new TestServer(m_Folder))
        {
            var player = await server.NewGuest();
            // Ten minutes lie between sign-up and heartbeat, so the time compared is not simply
            // that of creation.
            server.Clock.Now += TimeSpan.FromMinutes(10);
            await player.Ask("playerProfileHeartbeat");
            id = player.Id;
            seen = await LastSeen(server, id);
        }
        using (var server = new TestServer(m_Folder)) Assert.Equal(seen, await LastSeen(server, id));

        // A new guest asks for the profile, so that looking does not itself count as a sign of
        // life from the player.
        static async Task<string> LastSeen(TestServer server, string id) =>
            (await (await server.NewGuest()).Ask("playerProfileGetPublicProfiles", new { ids = new[] { id } }))[0]!["lastSeenAt"]!.ToString();
    }

    /// <summary>The board was read after its transaction had ended, in the midst of somebody else's: he lost what he was being paid.</summary>
    [Fact]
    public async Task Who_looks_at_his_board_disturbs_nobody_who_is_paid()
    {
        using var server = new TestServer(m_Folder);
        var players = await Task.WhenAll(Enumerable.Range(0, 40).Select(_ => server.NewGuest()));
        // Half the players read their board while the other half claim mails, 1200 calls in all.
        // There is nothing to compare at the end: the test passes if none of them throws.
        await Task.WhenAll(players.Select(async (player, i) =>
        {
            for (int time = 0; time < 30; time++) await player.Ask(i % 2 == 0 ? "adventureGetAllCycleRewards" : "mailboxInboxClaimAll");
        }));
    }

    [Fact]
    public async Task Only_the_last_thousands_of_battles_are_kept()
    {
        using var server = new TestServer(m_Folder);
        server.Server.Backend.Store.Write(static data =>
        {
            // The start time rises with the number, so the rows have a clear age from 0 to 11999.
            for (int i = 0; i < 12_000; i++) data.Run("INSERT INTO battles (id, server, players, started) VALUES (?1, '', '[]', ?2)", $"{i}", i);
        });
        await server.Ask("battleSettle", new { auth = new { entityToken = TestServer.ToolsKey }, outcome = new { battleId = "last" } });
        // Settling one more battle trims the table to 10000. With the new one kept, 9999 old ones
        // remain, 2001 to 11999, so 2000 is the youngest that had to go.
        Assert.Equal((10_000, 0, 1), (Count("id <> ''"), Count("id = '2000'"), Count("id = 'last'")));

        int Count(string which) => server.Server.Backend.Store.Read(data => data.Count($"SELECT COUNT(*) FROM battles WHERE {which}"));
    }

    [Fact]
    public async Task Whoever_saves_while_others_always_read_does_not_fill_the_disk()
    {
        // Assert.Fail takes the store's messages, so any complaint from it counts as a failure.
        using var store = new Store(DatabaseFile, static data => data.RunScript("CREATE TABLE notes (text BLOB); INSERT INTO notes VALUES ('')"), Assert.Fail);
        bool isOver = false;
        // Eight readers each hold a read open for 40 milliseconds and overlap. SQLite cannot start
        // its write-ahead log afresh while a reader still uses it, so without care the log would
        // only grow.
        var readers = Enumerable.Range(0, 8).Select(_ => Task.Run(() =>
        {
            while (!Volatile.Read(ref isOver)) store.Read(static data =>
            {
                int count = data.Count("SELECT COUNT(*) FROM notes");
                Thread.Sleep(40);
                return count;
            });
        })).ToArray();
        for (int i = 0; i < 100; i++) store.Write(data => { data.Run("UPDATE notes SET text = ?1", Enumerable.Repeat((byte)i, 1_000_000).ToArray()); });
        // Measured while the readers still run and the store is open. A hundred writes of a
        // million bytes make about 100 MB, so staying under 50 MB means the log was reused on the
        // way.
        long length = new FileInfo(DatabaseFile + "-wal").Length;
        Volatile.Write(ref isOver, true);
        await Task.WhenAll(readers);
        Assert.InRange(length, 0, 50_000_000);
    }

    [Fact]
    public void Whose_disk_is_full_reads_it_once_and_again_when_there_is_room()
    {
        var told = new List<string>();
        using var store = new Store(DatabaseFile, static data => data.RunScript("CREATE TABLE notes (text BLOB)"), told.Add);
        // SQLite does not go below the present size, so 1 means no further growth, and every
        // larger insert fails as on a full disk.
        store.Write(static data => data.RunScript("PRAGMA max_page_count = 1"));
        for (int i = 0; i < 2; i++) Assert.Throws<SqliteException>(Fill);
        store.Write(static data => data.RunScript("PRAGMA max_page_count = 10000"));
        Fill();
        // Two failures and one success give two lines about the disk: one when it fills, not
        // repeated at the second failure, and one when writing works again.
        Assert.Equal([true, false], told.Where(static line => line.Contains("disk", StringComparison.OrdinalIgnoreCase)).Select(static line => line.StartsWith("THE DISK IS FULL")));

        void Fill() => store.Write(static data => { data.Run("INSERT INTO notes VALUES (zeroblob(1000000))"); });
    }

    /// <summary>A full disk stayed so for the hour until the next one.</summary>
    [Fact]
    public void A_copy_that_fails_leaves_nothing_behind()
    {
        // One start and stop leaves both a database and its copy behind.
        new TestServer(m_Folder).Dispose();
        File.Delete(SafeCopy.CopyOf(DatabaseFile));
        // A folder with something in it now has the copy's name. A file cannot take its place, so
        // saving fails at the end, when the new copy is already written.
        Directory.CreateDirectory(Path.Combine(SafeCopy.CopyOf(DatabaseFile), "in the way"));
        var told = new List<string>();
        SafeCopy.Save(DatabaseFile, told.Add);
        // The failure is told once and does not throw, so it cannot stop the services.
        Assert.Contains("could not be copied", told.Single());
        Assert.Empty(Directory.GetFiles(m_Folder, "*.new"));
    }

    /// <summary>Damage at the file's start, in its middle, or the file is gone.</summary>
    [Theory]
    [InlineData(0.0)]
    [InlineData(0.5)]
    [InlineData(null)]
    public async Task A_damaged_file_is_put_aside_and_the_copy_goes_on(double? place)
    {
        string id;
        using (var server = new TestServer(m_Folder)) id = (await server.NewGuest("phone")).Id;
        new TestServer(m_Folder).Dispose(); // a good start makes the copy
        if (place == null) File.Delete(DatabaseFile);
        else
        {
            using var file = File.OpenWrite(DatabaseFile);
            // Rounds down to the start of a 4096-byte page: half of 100000 is 50000, which becomes
            // 12 * 4096 = 49152. With 0.0 the file's header is overwritten as well.
            file.Position = (long)(place * file.Length) / 4096 * 4096;
            file.Write(new byte[16 * 4096]);
        }

        using (var server = new TestServer(m_Folder))
        {
            Assert.Equal(id, (await server.NewGuest("phone")).Id);
            Assert.Contains(server.TakeLog(), line => line.Contains("go on with the copy"));
        }
        // A damaged file is kept under a new name. When the file was missing there was nothing to
        // keep, so no such name may appear.
        Assert.Equal(place != null, File.Exists(DatabaseFile + ".damaged1"));
    }

    [Fact]
    public void Programs_that_start_at_once_on_the_same_data_do_not_disturb_each_other()
    {
        new TestServer(m_Folder).Dispose();
        // The data already exists, so the twelve starts compete over opening and copying it.
        // Parallel.For passes on an exception from any of them, which would fail the test.
        Parallel.For(0, 12, _ => new TestServer(m_Folder).Dispose());
        Assert.True(File.Exists(SafeCopy.CopyOf(DatabaseFile)));
    }

    [Fact]
    public async Task Other_users_of_the_machine_can_read_nothing()
    {
        // Windows has no such permission bits, and asking for them would throw there.
        if (OperatingSystem.IsWindows()) return;
        // The folder does not exist yet, so the services have to create it, and its permissions
        // are checked along with the files.
        var folder = Path.Combine(m_Folder, "new");
        using (var server = new TestServer(folder))
        {
            await server.Ask("authRegister", new { input = new { email = "wren@example.org", password = "Pebbles4ever", username = "Wren", deviceId = "phone" } });
            await server.Ask("authResetPassword", new { input = new { email = "wren@example.org" } });
        }
        const UnixFileMode others = UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        // The path stands on both sides of the comparison only so that a failure names the file
        // concerned.
        foreach (var path in Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories).Append(folder))
            Assert.Equal((path, UnixFileMode.None), (path, File.GetUnixFileMode(path) & others));
    }
}
