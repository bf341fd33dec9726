using System.Globalization;

namespace PawBrawl.Engine.Programs;

/// <summary>What the programs understand on their command line.</summary>
public sealed record ProgramOptions
{
    public const string c_Help = """
        --data DIR        saves and settings there instead of the user's folder
        --headless        no window and no sound
        --script FILE     plays the lines of a file (key, wait, until, quit ...) and ends with the game; errors end non-zero
        --size 1280x720   size of the window
        --gallery [NAME]  for developers: small scenes to look at, all in a list or one at once
        --match [MAP]     into a match against bots at once, on LD02 or LD04
        --team 3          players on each side of it; 1, everybody for himself, without this
        --bots 5          how many of its players are bots; without this all others are
        --join HOST       into a match with others, on the match server of that machine; HOST:PORT if it says so
        --watch           a bot plays for you; Tab watches the next one, F2 to F4 show what it thinks
        --services URL    accounts, mail and leagues of another machine instead of the game's own
        --link URL        goes where a link of the game leads: pawbrawl://shop
        --language German speaks it this time, whatever the settings say; Pseudo shows developers where longer words have no room
        --reports off     nothing is written down of how you play, from now on; "on" takes it back
        --scene NAME      for developers: one scene of the game at once, without signing in
        --cheats          for developers: keys that win, speed up or reload a match while Ctrl is held
        --edit            for developers: content files that are changed show within a second, as they always do in the gallery
        --help            this text
        """;

    public const string c_ServerHelp = """
        Opens matches for others, one after the other. Players come with the game's option --join HOST
        --match [MAP]     on LD02 or LD04 only
        --team 3          players on each side; 1, six who fight for themselves, without this
        --bots 0          seats stay empty; without this bots take those that are free 45 s after the first player has come
        --address HOST    the name or number by which players reach this machine, when it is not the one it finds
        --port 7777       for accounts (TCP) and matches (UDP); parties and more matches take the next 200 (UDP)
        --services URL    accounts of another machine instead of the server's own; its token and the key of the players'
                          tickets then come from PAWBRAWL_SERVER_TOKEN and PAWBRAWL_TICKET_KEY (base64)
        --limits          prints how much it lets one network address and one player do, and ends
        --on-call         runs the one match that the services of --services give it, and ends with it
        --data DIR        its files there instead of the user's folder
        --script FILE     plays the lines of a file and ends with the server
        --help            this text
        """;

    public const int c_Port = 7777;

    public string? Data { get; private set; }
    public bool Headless { get; private set; }
    public string? Script { get; private set; }
    public (int Width, int Height)? Size { get; private set; }

    /// <summary>Empty for the whole gallery, a scene's name for one; null for the game itself.</summary>
    public string? Gallery { get; private set; }

    /// <summary>The map of a match to begin with, empty for any; null for none.</summary>
    public string? Match { get; private set; }
    public int Team { get; private set; } = 1;
    public int? Bots { get; private set; }

    /// <summary>A server, with its port.</summary>
    public string? Join { get; private set; }

    /// <summary>A server's own; none for the one it finds.</summary>
    public string? Address { get; private set; }
    
    /// <summary>None where it was not named: a server then takes <see cref="c_Port"/>, or any when it is on call.</summary>
    public int? Port { get; private set; }

    /// <summary>None for the program's own. Whoever joins a server signs in there.</summary>
    public Uri? Services { get => field ?? (Join != null ? new Uri("http://" + Join) : null); private set; }

    /// <summary>Its English name; none for what the player has chosen.</summary>
    public string Language { get; private set; } = "";

    /// <summary>None for what the player said last.</summary>
    public bool? Reports { get; private set; }

    /// <summary>Bots play for everybody in it.</summary>
    public bool Watch { get; private set; }

    /// <summary>The link that has started the program.</summary>
    public string? Link { get; private set; }

    /// <summary>A scene to start by itself.</summary>
    public string? Scene { get; private set; }

    /// <summary>The developers' cheats are at hand.</summary>
    public bool Cheats { get; private set; }

    /// <summary>Somebody changes content files while he looks at the game.</summary>
    public bool Edit { get; private set; }

    /// <summary>The server is given its match by the services.</summary>
    public bool OnCall { get; private set; }

    /// <summary>The server only tells what it lets others do.</summary>
    public bool Limits { get; private set; }

    public bool Help { get; private set; }

    /// <summary>What could not be understood.</summary>
    public string? Fault { get; private set; }

    /// <summary>The help's text without what a release does not do.</summary>
    public static string Offered(string help) => IsRelease ? string.Join('\n', help.Split('\n').Where(static line => !line.Contains("for developers:"))) : help;

    /// <param name="help">The program's own: an option that it does not name is none.</param>
    public static ProgramOptions Parse(string help, params ReadOnlySpan<string> args)
    {
        bool isGame = help == c_Help;
        help = Offered(help);
        var options = new ProgramOptions();
        for (int i = 0; i < args.Length && options.Fault == null; i++)
        {
            string? next = i + 1 < args.Length && !args[i + 1].StartsWith("--") ? args[i + 1] : null;
            bool takesNext = true;
            string name = args[i];
            string? line = name.StartsWith("--") ? LineOf(help, name) : null;
            switch (line != null ? name : "")
            {
                case "--data" when !string.IsNullOrEmpty(next): (options.Data, options.Fault) = (next, FaultOf(next)); break;
                case "--script" when File.Exists(next): options.Script = next; break;
                case "--script" when next != null: options.Fault = $"There is no file '{next}'."; break;
                case "--size" when TrySize(next, out var size): options.Size = size; break;
                case "--services" when Uri.TryCreate(next, UriKind.Absolute, out var address) && address.Scheme is "http" or "https": options.Services = address; break;
                case "--link" when next != null: options.Link = next; break;
                case "--scene" when next != null: options.Scene = next; break;
                case "--gallery": options.Gallery = next ?? ""; takesNext = next != null; break;
                case "--match" when next is null or "LD02" or "LD04": options.Match = next ?? ""; takesNext = next != null; break;
                case "--team" when next is "1" or "2" or "3": options.Team = next[0] - '0'; break;
                case "--bots" when next is [>= '0' and <= '5']: options.Bots = next[0] - '0'; break;
                case "--join" when TryServer(next, out string server): options.Join = server; break;
                case "--address" when Uri.CheckHostName(next) != UriHostNameType.Unknown: options.Address = next; break;
                case "--port" when ushort.TryParse(next, CultureInfo.InvariantCulture, out ushort port) && port > 0: options.Port = port; break;
                case "--limits": options.Limits = true; takesNext = false; break;
                case "--on-call": options.OnCall = true; takesNext = false; break;
                case "--language" when next != null: options.Language = next; break;
                case "--reports" when next is "on" or "off": options.Reports = next == "on"; break;
                case "--watch": options.Watch = true; takesNext = false; break;
                case "--cheats": options.Cheats = true; takesNext = false; break;
                case "--edit": options.Edit = true; takesNext = false; break;
                case "--headless": options.Headless = true; takesNext = false; break;
                case "--help": options.Help = true; takesNext = false; break;
                default:
                    options.Fault = line == null ? $"'{name}' is unknown; --help lists all options."
                        : next == null ? $"'{name}' misses its value:\n{line}"
                        : $"'{name} {next}' cannot be used:\n{line}";
                    break;
            }
            if (takesNext) i++;
        }
        if (isGame && options is { Fault: null, Match: null } && (options.Watch || options.Team > 1 || options.Bots != null))
            options.Fault = "--team, --bots and --watch go together with --match.";
        return options;
    }

    /// <summary>What the help says of an option, to its last word; none for one that it does not name.</summary>
    static string? LineOf(string help, string name)
    {
        var lines = help.Split('\n').SkipWhile(line => !line.StartsWith(name + " ")).ToArray();
        return lines.Length > 0 ? string.Join('\n', lines.Skip(1).TakeWhile(static line => line.StartsWith(' ')).Prepend(lines[0])) : null;
    }

    /// <summary>The programs that players get are built so; all others are a developer's.</summary>
    static bool IsRelease => AppContext.TryGetSwitch("PawBrawl.Release", out bool isRelease) && isRelease;

    public GameOptions ToGame() => new()
    {
        DataFolder = Data ?? OwnFolder(),
        ContentFolder = FindContent(),
        Headless = Headless,
        Development = !IsRelease,
        Cheats = Cheats,
        ReadsChanges = Edit || Gallery != null,
        FrameRecords = Environment.GetEnvironmentVariable(FrameRecord.c_Variable) ?? "",
        CompiledMethods = Environment.GetEnvironmentVariable(CompiledMethods.c_Variable) ?? "",
        Link = Link ?? "",
        Reports = Reports,
        Language = Language,
    };

    /// <summary>The folder "content" beside the program or above it. One without "Static" is left over from a build.</summary>
    public static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (Directory.Exists(Path.Combine(folder.FullName, "content", "Static"))) return Path.Combine(folder.FullName, "content");
        throw new DirectoryNotFoundException("The folder 'content' is missing beside the program.");
    }

    static string OwnFolder()
    {
        string folder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "PawBrawl");
        return FaultOf(folder) is { } fault ? throw new IOException($"{fault} --data DIR names another one.") : folder;
    }

    static string? FaultOf(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            File.Create(Path.Join(folder, Path.GetRandomFileName()), 1, FileOptions.DeleteOnClose).Dispose(); // it may be there and closed to us
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { return $"The folder '{folder}' cannot be used: {e.Message}"; }
        return null;
    }

    static bool TryServer(string? text, out string server)
    {
        server = text?.Contains(':') == true ? text : $"{text}:{c_Port}";
        return Uri.TryCreate("http://" + server, UriKind.Absolute, out var address) && address.PathAndQuery == "/";
    }

    static bool TrySize(string? text, out (int, int) size)
    {
        size = default;
        if (text?.Split('x') is not [var w, var h]) return false;
        if (!int.TryParse(w, CultureInfo.InvariantCulture, out int width) || !int.TryParse(h, CultureInfo.InvariantCulture, out int height)) return false;
        size = (width, height);
        return width is > 0 and < 16_384 && height is > 0 and < 16_384;
    }
}
