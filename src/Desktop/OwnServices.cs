using System.ComponentModel;
using System.Diagnostics;
using PawBrawl.Backend.Client;
using PawBrawl.Engine;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Desktop;

/// <summary>
/// Accounts, mail and leagues for a player alone, inside this program. They start on another thread while the window opens,
/// on any free port that only this machine reaches.
/// </summary>
sealed class OwnServices : IDisposable
{
    readonly GameOptions m_Options;
    Task<LocalServer> m_Server;

    public OwnServices(GameOptions options)
    {
        m_Options = options;
        m_Server = Start();
        ServiceAddress.Revive = Revive;
    }

    public void Dispose()
    {
        ServiceAddress.Revive = null;
        if (m_Server.ContinueWith(static s => s.IsCompletedSuccessfully).Result) m_Server.Result.Dispose();
    }

    Task<LocalServer> Start()
    {
        string data = Path.Combine(m_Options.DataFolder, "Services");
        var server = Task.Run(() => LocalServer.Start(new LocalServerOptions
        {
            DataFolder = data, ContentFolder = m_Options.ContentFolder,
            Environment = m_Options.Development ? null : nameof(EBuildVersionEnvironment.Production),
            Developers = m_Options.Development ? "*" : "",
            KeepsParties = false, Launcher = LocalProcesses.Beside(LocalServerOptions.c_Here, data), LetterWritten = m_Options.Headless ? null : Deliver,
        }));
        ServiceAddress.Own = server.ContinueWith(static s => s.Result.Address, TaskContinuationOptions.ExecuteSynchronously);
        return server;
    }

    void Revive()
    {
        if (!m_Server.IsFaulted && !(m_Server.IsCompletedSuccessfully && m_Server.Result.Ready.IsFaulted)) return;
        if (m_Server.IsCompletedSuccessfully) m_Server.Result.Dispose();
        m_Server = Start();
    }

    /// <summary>No mail leaves this machine, so the letter is opened where the player sits.</summary>
    static void Deliver(string letter)
    {
        try { Process.Start(new ProcessStartInfo(letter) { UseShellExecute = true })?.Dispose(); }
        catch (Win32Exception e) { Log.Warning($"No program opens the letter '{letter}': {e.Message}"); }
    }
}
