namespace PawBrawl.LocalServices.Matches;

/// <summary>Starts match servers: <see cref="LocalProcesses"/> on this machine, or whatever a larger host has.</summary>
public interface IServerLauncher
{
    /// <summary>Runs the server's program until it ends by itself or is no longer wanted.</summary>
    Task Run(ServerTerms terms, CancellationToken stop);
}

/// <summary>All that a match server is told at its start; it asks the services for the rest.</summary>
/// <param name="Services">Where the services are, from any machine.</param>
/// <param name="ServicesHere">The same from their own, which may not know itself by the name that others use.</param>
/// <param name="Token">Opens the services to it. Like the key it never stands on a command line, which others can read.</param>
/// <param name="TicketKey">Proves who its players are.</param>
public sealed record ServerTerms(string Id, string Region, Uri Services, Uri ServicesHere, string Token, byte[] TicketKey);
