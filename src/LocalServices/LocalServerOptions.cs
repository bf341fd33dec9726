using PawBrawl.LocalServices.Matches;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices;

/// <summary>Settings of the services. The program that runs alone takes each from its command line or from PAWBRAWL_ variables.</summary>
public sealed class LocalServerOptions
{
    /// <summary>Only this machine reaches it.</summary>
    public const string c_Here = "127.0.0.1";

    /// <summary>Where the database and the letters are; made when missing.</summary>
    public required string DataFolder { get; init; }

    /// <summary>The folder that holds "Catalog" and "Services"; without a setting, "content" beside the program or above it.</summary>
    public string ContentFolder { get; init; } = FindContent();

    /// <summary>The network address to listen on; other machines reach the services only when it is not the loopback address.</summary>
    public string Host { get; init; } = c_Here;

    /// <summary>The name or number by which others reach this machine; without a setting the services find it out.</summary>
    public string? Address { get; init; }

    /// <summary>0 takes any free port.</summary>
    public int Port { get; init; }

    /// <summary>Where the ports for parties and the like begin, when others reach the machine through a firewall.</summary>
    public UdpPorts UdpPorts { get; init; }

    /// <summary>The key of the operators' tools. Without one, their operations refuse everybody.</summary>
    public string? ToolsKey { get; init; }

    /// <summary>Ids of players who may take what is for developers, separated by commas; "*" for all.</summary>
    public string Developers { get; init; } = "";

    /// <summary>Where every known build of the game plays: Development, Staging or Production. None for what builds.json says.</summary>
    public string? Environment { get; init; }

    /// <summary>Whether a new account must open the link in a letter before it can sign in.</summary>
    public bool VerifyEmails { get; init; }

    /// <summary>Parties outlive the services, for players on other machines. A game that plays alone may stand beside a server with the same data, and leaves that one's alone.</summary>
    public bool KeepsParties { get; init; } = true;

    /// <summary>What starts match servers; without it players cannot ask for any.</summary>
    public IServerLauncher? Launcher { get; init; }

    /// <summary>Gets the file of each letter, on any thread: whoever plays on this machine has no other way to it.</summary>
    public Action<string>? LetterWritten { get; init; }

    /// <summary>Gets lines about what went wrong; never anything secret.</summary>
    public Action<string> Log { get; init; } = Console.Error.WriteLine;

    /// <summary>Gets lines about who comes, goes and plays, for the owner of a server.</summary>
    public Action<string>? News { get; init; }

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    static string FindContent()
    {
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
            if (File.Exists(Path.Combine(folder.FullName, "content", "Catalog", "catalog.csv"))) return Path.Combine(folder.FullName, "content");
        return Path.Combine(AppContext.BaseDirectory, "content");
    }
}
