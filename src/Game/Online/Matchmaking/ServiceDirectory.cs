using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Online.Matchmaking;

/// <summary>Finds sessions through the services, which know the open ones by name.</summary>
public sealed class ServiceDirectory : ISessionDirectory
{
    /// <summary>The property of a party's session that says what kind of party it is.</summary>
    public const string c_PartyType = OpenParty.c_PartyType;

    /// <summary>From now on this program meets others through the services.</summary>
    public static void Use() => Networking.Current.Directory = new ServiceDirectory();

    public async Task<SessionEntry?> Find(string name, string region) =>
        await Try(new FindRoom(name)) is { Room: { } room } found ? Entry(room, found.Ticket) : null;

    public Task<bool> Announce(SessionEntry session) => Try(new AnnounceRoom(session.Name, session.Region, session.Address));
    public Task Withdraw(SessionEntry session) => Try(new WithdrawRoom(session.Name));

    /// <summary>So that a party goes on without whoever began it.</summary>
    public bool HoldsSharedSessions => true;

    public async Task<SessionEntry?> OpenShared(StartArguments arguments, string version)
    {
        var found = await new OpenParty(arguments.SessionName, arguments.Region, version, arguments.PlayerCount, arguments.Properties.GetValueOrDefault(c_PartyType), arguments.IsNew, arguments.IsBack).Ask();
        return found.Room is { } room ? Entry(room, found.Ticket) : null;
    }

    static SessionEntry Entry(Room room, string ticket) => new(room.Name, room.Region, ServiceAddress.Complete(room.Address)) { Ticket = ticket };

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
