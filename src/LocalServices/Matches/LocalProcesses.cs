using System.Diagnostics;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay.Transport;

namespace PawBrawl.LocalServices.Matches;

/// <summary>Match servers as processes of this machine.</summary>
/// <param name="program">The server's assembly.</param>
/// <param name="address">The name or number by which players reach this machine. None where they reach the services: one in the same house comes by another one than those outside.</param>
/// <param name="ports">Where those begin on which the servers listen.</param>
/// <param name="data">The services' data folder. What a server could not report before its end waits there for the next one.</param>
public sealed class LocalProcesses(string program, string? address, string data, UdpPorts ports = default) : IServerLauncher
{
    const string c_Program = "PawBrawl.Server.dll", c_Folder = "pawbrawl-server-", c_Battles = "Battles";

    /// <summary>
    /// Bytes that a server makes before .NET collects them: more than one match comes to, so that none is interrupted. By itself .NET
    /// stops a server for 5 to 20 ms after every 6 MB, mostly while its players come in.
    /// </summary>
    const int c_Garbage = 96 * 1024 * 1024;

    /// <summary>No server runs for so long.</summary>
    static readonly TimeSpan s_Abandoned = TimeSpan.FromDays(1);

    /// <summary>With the server's program that was built together with this one; none when there is none.</summary>
    public static LocalProcesses? Beside(string? address, string data, UdpPorts ports = default) =>
        Path.Combine(AppContext.BaseDirectory, c_Program) is var program && File.Exists(program) ? new(program, address, data, ports) : null;

    public async Task Run(ServerTerms terms, CancellationToken stop)
    {
        DeleteAbandoned();
        string folder = Directory.CreateTempSubdirectory(c_Folder).FullName;
        string[] place = [.. Option("--address", address), .. Option("--port", ports.First > 0 ? $"{ports.First}" : null)];
        var start = ServerWith(["--on-call", "--services", terms.ServicesHere.ToString(), "--data", folder, .. place]);
        start.RedirectStandardOutput = start.RedirectStandardError = start.RedirectStandardInput = start.CreateNoWindow = true;
        start.Environment[ServerVariables.c_Token] = terms.Token;
        start.Environment["DOTNET_GCgen0size"] = c_Garbage.ToString("x");
        // One that is ended at once would leave behind what debuggers find it by.
        start.Environment["DOTNET_EnableDiagnostics"] = "0";
        start.Environment[ServerVariables.c_TicketKey] = Convert.ToBase64String(terms.TicketKey);
        start.Environment[ServerVariables.c_Battles] = Path.GetFullPath(Path.Combine(data, c_Battles));
        try
        {
            using var process = Process.Start(start)!;
            process.OutputDataReceived += static (_, _) => { };
            process.ErrorDataReceived += (_, line) => { if (line.Data is { Length: > 0 } text) Console.Error.WriteLine($"{DateTime.Now:yyyy-MM-dd HH:mm:ss} Match server {terms.Id[..8]}: {text}"); };
            process.BeginOutputReadLine();
            process.BeginErrorReadLine();
            try { await process.WaitForExitAsync(stop); }
            catch (OperationCanceledException) { process.Kill(entireProcessTree: true); }
            process.WaitForExit();
            if (!stop.IsCancellationRequested && process.ExitCode != 0) throw new IOException($"Its program ended with {process.ExitCode}.");
        }
        finally { Delete(folder); }
    }

    static string[] Option(string name, string? value) => value != null ? [name, value] : [];

    /// <summary>Services that were killed could not tidy up.</summary>
    static void DeleteAbandoned()
    {
        foreach (var folder in new DirectoryInfo(Path.GetTempPath()).EnumerateDirectories(c_Folder + "*").Where(static folder => DateTime.UtcNow - folder.LastWriteTimeUtc > s_Abandoned))
            Delete(folder.FullName);
    }

    /// <summary>What is gone already, or another's, is no fault.</summary>
    static void Delete(string folder)
    {
        try { Directory.Delete(folder, recursive: true); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { }
    }

    /// <summary>What runs this program runs the server too. One that brings its own .NET has the server's program beside its assembly.</summary>
    ProcessStartInfo ServerWith(params string[] arguments) =>
        Environment.ProcessPath is { } path && Path.GetFileNameWithoutExtension(path) == "dotnet" ? new(path, [program, .. arguments])
        : new(Path.ChangeExtension(program, OperatingSystem.IsWindows() ? ".exe" : null), arguments);
}
