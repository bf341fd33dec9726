/*
 * Plays one scripted first evening against local services and reads the frame records that the
 * game and the match server leave behind. Measure starts everything through Play, finds the
 * moments that matter with TimeOf, and has Longest turn the frames between two of them into
 * figures. Which programs record is steered by an environment variable that they inherit, so it
 * must be set or cleared before each start. MeasureLobby then starts a second game without a
 * window and compares processor times instead of frames.
 */
using System.Diagnostics;
using System.Globalization;
using PawBrawl.EndToEnd;
using PawBrawl.Engine.Programs;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.Benchmarks;

/// <summary>
/// Somebody plays for the first time: from the lobby into a served match, to its results, into the shop and to the league. What his program and the
/// match's server, both as players have them, cost at each moment; of the player's without the drawing, which is the graphics card's. Then
/// how soon he is home again, and what the two cost while he stands in the lobby. With a folder in PAWBRAWL_FRAMES, what each frame was spent on is kept there.
/// </summary>
public sealed class StuttersBenchmark : Benchmark
{
    /// <summary>
    /// The first two are limits in milliseconds for one frame; c_Fight is in seconds and is added
    /// to the moment the fight begins. It has to stay below the 30 seconds that the matches here
    /// are made to last.
    /// </summary>
    const double c_LongestTick = 8, c_LongestPicture = 16, c_Fight = 10;
    /// <summary>
    /// Seconds to wait before the lobby is measured, and seconds over which it is measured.
    /// </summary>
    const int c_Settling = 60, c_Rest = 20;

    /// <summary>Seconds: all of the way home, with the two of the last whistle, and the end of it, in which the lobby comes out of the black.</summary>
    const double c_WayHome = 7, c_Appearing = 0.5;

    /// <summary>
    /// Measure cuts the game's record at the order of the match, its beginning and its end, so
    /// these steps have to keep their order. Everything after the end of the match counts towards
    /// the results, lobby, shop and league.
    /// </summary>
    const string c_Match = """
        draw shots
        newcomer
        # The server practises meanwhile.
        wait 900
        press PlayButton
        at WaitingRoom 180s
        press ReadyButton
        at Battlefield 60s
        at MVP 120s
        press GoOn
        at ResultScreen 60s
        press HomeButton
        at MainMenuLobby 60s
        wait 60
        # Says yes to whatever the match has brought.
        newcomer
        press ShopButton
        at EssentialShop 30s
        wait 600
        press OtherShopsButton
        at ShopSelection 30s
        press FashionButton
        at FashionShop 30s
        wait 600
        press BackButton
        at ShopSelection 30s
        press BackButton
        at MainMenuLobby 30s
        press ZenithButton
        at LeagueMenu 30s
        wait 200
        press LeaderBoardButton
        at LeaderBoardMenu 30s
        wait 200
        quit
        """;

    /// <summary>
    /// Waits far longer than the measurement takes; MeasureLobby kills the game when it has its
    /// numbers.
    /// </summary>
    const string c_Lobby = "newcomer\nwait 100000";

    /// <param name="Time">In seconds, on the clock of all programs.</param>
    /// <param name="Work">Milliseconds of the main thread without drawing.</param>
    readonly record struct Frame(double Time, double Work, string Line);

    public override IEnumerable<Figure> Measure()
    {
        // With a folder given from outside, the records lie beyond the temporary folder and
        // outlive its deletion. That folder should hold no earlier record of the game, since
        // exactly one is expected below.
        string root = Path.Combine(ProgramOptions.FindContent(), ".."), folder = Directory.CreateTempSubdirectory("bench").FullName, frames = Environment.GetEnvironmentVariable(FrameRecord.c_Variable) ?? Path.Combine(folder, "frames");
        // Keeps the building run from writing a record, which would be a second one of the game.
        Environment.SetEnvironmentVariable(FrameRecord.c_Variable, null);
        // Builds the programs if need be.
        Play(root, folder, "quit", null, null, static game => game.WaitForExit());

        string data = Path.Combine(folder, "Services");
        // Set before the services start, so that they and the match servers they launch inherit it
        // as well as the game.
        Environment.SetEnvironmentVariable(FrameRecord.c_Variable, frames);
        using (var services = LocalServer.Start(new LocalServerOptions
        {
            DataFolder = data, ContentFolder = ShortMatches.MakeContent(folder, seconds: 30),
            Launcher = new LocalProcesses(Path.Combine(root, ".out", "play", "PawBrawl.Server.dll"), "127.0.0.1", data),
        }))
        {
            services.Ready.Wait();
            Play(root, folder, c_Match, services.Address, frames, static game => game.WaitForExit());
        }
        // Cleared again so that the lobby measurement does not pay for recording.
        Environment.SetEnvironmentVariable(FrameRecord.c_Variable, null);

        // There can be several server records, for instance of a server that nobody joined. The
        // one with a JOIN in it is the one that was played on.
        var server = Directory.GetFiles(frames, "PawBrawl.Server*").Select(File.ReadAllLines).First(static lines => lines.Any(static line => line.Contains("JOIN")));
        // The search for the battlefield starts at the join, so an earlier mention of it in the
        // same record is passed over.
        double ordered = TimeOf(server, "A match for"), joined = TimeOf(server, "JOIN"), fight = TimeOf(server, "Match: Battlefield", after: joined);
        foreach (var figure in Longest("served match, from its order to its first player", server, ordered, joined, c_LongestTick)) yield return figure;
        foreach (var figure in Longest("served match, from its first player to the tenth second of fighting", server, joined, fight + c_Fight, c_LongestTick)) yield return figure;

        var game = File.ReadAllLines(Directory.GetFiles(frames, "PawBrawl.Desktop*").Single());
        double pressed = TimeOf(game, "Requesting multiplayer server"), begun = TimeOf(game, "Match: Battlefield"), over = TimeOf(game, "GameOver");
        foreach (var figure in Longest("game, from Play to the fight", game, pressed, begun, c_LongestPicture)) yield return figure;
        foreach (var figure in Longest("game, fight", game, begun, over, c_LongestPicture)) yield return figure;
        foreach (var figure in Longest("game, results, lobby, shop and league", game, over, double.MaxValue, c_LongestPicture)) yield return figure;

        // Takes the first frame after the end of the match whose line names the lobby's state, and
        // adds the time it takes to appear. With the end at 100.0 s and that frame at 104.2 s, the
        // figure is 104.2 + 0.5 - 100.0 = 4.7 s.
        yield return new("last blow to the lobby, for who presses on", game.Where(static line => line.Contains(" MainMenuLobbyMenuState=")).Select(Read).First(frame => frame.Time > over).Time + c_Appearing - over, "s", c_WayHome);

        foreach (var figure in MeasureLobby(root, folder)) yield return figure;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Sorted by falling work, the first frame is the longest, and TakeWhile can stop at the first
    /// one within the limit. Work of 20, 17 and 9 ms against a limit of 16 gives a longest of 20, a
    /// count of 2, and two lines on the error output, where at most five are shown. The span must
    /// contain at least one frame.
    /// </summary>
    static IEnumerable<Figure> Longest(string what, string[] lines, double from, double to, double most)
    {
        var frames = lines.Where(static line => line.StartsWith(FrameRecord.c_Frame)).Select(Read).Where(frame => frame.Time >= from && frame.Time <= to).OrderByDescending(static frame => frame.Work).ToList();
        foreach (var frame in frames.TakeWhile(frame => frame.Work > most).Take(5)) Console.Error.WriteLine($"{what}, {frame.Time - from:0.0} s: {frame.Line}");
        yield return new($"stutters: {what}, longest", frames[0].Work, "ms", most);
        yield return new($"stutters: {what}, of {frames.Count} those over {most} ms", frames.Count(frame => frame.Work > most), "");
    }

    /// <summary>
    /// The second word is the time and the third the whole work; from the sixth on come parts
    /// written as name=milliseconds. Those that draw are added up and taken off: a whole of 9.0
    /// with drawing parts of 3.0 and 2.0 leaves 4.0.
    /// </summary>
    static Frame Read(string line)
    {
        string[] words = line.Split(' ');
        double drawn = words.Skip(5).Where(static part => part.Contains(".Draw=") || part.StartsWith("GameWindow.")).Sum(static part => Number(part[(part.LastIndexOf('=') + 1)..]));
        return new(Number(words[1]), Number(words[2]) - drawn, line);
    }

    /// <summary>
    /// Gives the time of the first fitting log line that is not before "after". It throws if there
    /// is none, so a run that never reached the moment yields no figure.
    /// </summary>
    static double TimeOf(string[] lines, string said, double after = 0) =>
        lines.Where(line => line.StartsWith(FrameRecord.c_Log) && line.Contains(said)).Select(static line => Number(line.Split(' ')[1])).First(time => time >= after);

    /// <summary>
    /// The records write a decimal point, which must be read the same under any regional setting.
    /// </summary>
    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    /// <summary>Without a window, which leaves out all drawing; with the services that each game has in itself.</summary>
    static IEnumerable<Figure> MeasureLobby(string root, string folder)
    {
        // Filled from within the callback, which returns nothing; Play comes back only after it
        // has run.
        double game = 0, server = 0;
        Play(root, Path.Combine(folder, "Resting"), c_Lobby, null, null, process =>
        {
            Thread.Sleep(TimeSpan.FromSeconds(c_Settling));
            // The spare server is found as the first process whose parent is the started one. This
            // needs /proc, and the game must run as the started process itself.
            int spare = Process.GetProcesses().Select(static one => one.Id).First(id => ParentOf(id) == process.Id);
            // Only the difference of two readings counts, which leaves out the start-up. If 0.4
            // seconds of processor time are used within the 20 seconds, that is 2 % of one core.
            var before = (Game: WorkOf(process.Id), Server: WorkOf(spare));
            Thread.Sleep(TimeSpan.FromSeconds(c_Rest));
            (game, server) = ((WorkOf(process.Id) - before.Game) / c_Rest * 100, (WorkOf(spare) - before.Server) / c_Rest * 100);
            process.Kill();
        }, "--headless");
        yield return new("lobby at rest: the game without its drawing", game, "%");
        yield return new("lobby at rest: its spare match server", server, "%");
        yield return new("lobby at rest: both, of one core", game + server, "%", 3);
    }

    /// <summary>
    /// Looks the process up anew for each reading, since a Process object keeps the values it has
    /// once read.
    /// </summary>
    static double WorkOf(int id)
    {
        using var process = Process.GetProcessById(id);
        return process.TotalProcessorTime.TotalSeconds;
    }

    /// <summary>None for one that has just ended.</summary>
    static int ParentOf(int process)
    {
        // The name stands in parentheses and may contain spaces, so the text is split after the
        // last one. From "42 (a b) S 7 ..." remains "S 7 ...", whose second word is the parent, 7.
        try { return int.Parse(File.ReadAllText($"/proc/{process}/stat").Split(") ")[^1].Split(' ')[1]); }
        catch (IOException) { return 0; }
    }

    /// <summary>
    /// Runs the game once with a script and lets "watch" decide how long. "frames" is not handed on
    /// to the game; it only tells that a failed exit must throw, which the killed lobby game must
    /// not do.
    /// </summary>
    static void Play(string root, string folder, string script, Uri? services, string? frames, Action<Process> watch, params string[] more)
    {
        Directory.CreateDirectory(folder);
        string file = Path.Combine(folder, "play.script");
        File.WriteAllText(file, script);
        string[] where = services != null ? ["--services", services.ToString()] : [];
        using var game = Process.Start(new ProcessStartInfo(Path.Combine(root, "play"), ["--size", "640x360", "--data", Path.Combine(folder, "Player"), "--script", file, .. where, .. more]) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        // Both outputs are read while the game runs, because a full pipe would bring it to a halt.
        var (said, faults) = (game.StandardOutput.ReadToEndAsync(), game.StandardError.ReadToEndAsync());
        watch(game);
        game.WaitForExit();
        if (frames != null && game.ExitCode != 0) throw new InvalidOperationException(said.Result + faults.Result);
    }
}
