using PawBrawl.Backend.Client;
using PawBrawl.Engine;
using PawBrawl.LocalServices;
using PawBrawl.LocalServices.Matches;

namespace PawBrawl.Desktop;

/// <summary>
/// Accounts, mail and leagues for a player alone, inside this program. They start on another thread while the window opens,
/// on any free port that only this machine reaches.
/// </summary>
sealed class OwnServices : IDisposable
{
    readonly Task<LocalServer> m_Server;

    public OwnServices(GameOptions options)
    {
        m_Server = Task.Run(() => LocalServer.Start(new LocalServerOptions
        {
            DataFolder = Path.Combine(options.DataFolder, "Services"), ContentFolder = options.ContentFolder,
            Launcher = LocalProcesses.Beside("127.0.0.1"),
        }));
        ServiceAddress.Own = m_Server.ContinueWith(static s => s.Result.Address, TaskContinuationOptions.ExecuteSynchronously);
    }

    public void Dispose()
    {
        if (m_Server.ContinueWith(static s => s.IsCompletedSuccessfully).Result) m_Server.Result.Dispose();
    }
}
