using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Online.Boot;

namespace PawBrawl.Online.Matchmaking;

/// <summary>Finds sessions through the services, which know the open ones by name.</summary>
public sealed class ServiceDirectory : ISessionDirectory
{
    /// <summary>From now on this program meets others through the services.</summary>
    public static void Use()
    {
        Networking.Current.Directory = new ServiceDirectory();
        Networking.Current.Version = Revision.CompleteRevision;
    }

    public async Task<SessionEntry?> Find(string name, string region) =>
        await Try(new FindRoom(name)) is { Room: { } room } ? new SessionEntry(room.Name, room.Region, ServiceAddress.Complete(room.Address)) : null;

    public Task<bool> Announce(SessionEntry session) => World.Options.IsServer
        ? Try(new OpenMatch(session.Name, session.Region, session.Address))
        : Try(new AnnounceRoom(session.Name, session.Region, session.Address));

    /// <summary>The services forget a match server's by themselves.</summary>
    public Task Withdraw(SessionEntry session) => World.Options.IsServer ? Task.CompletedTask : Try(new WithdrawRoom(session.Name));

    static async Task<T?> Try<T>(HostedRequest<T> request)
    {
        try { return await request.Ask(); }
        catch (PlayFabException e)
        {
            TQLog.Error($"{request.GetType().Name}: {e.Error.GenerateErrorReport()}");
            return default;
        }
    }
}
