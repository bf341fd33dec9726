using PawBrawl.Netplay;

namespace PawBrawl.Online.Matchmaking;

/// <summary>
/// The match that this program is about to join or host. Whoever starts one fills it in before the arena's scene is loaded;
/// the match reads it.
/// </summary>
public static class MatchmakingData
{
    /// <summary>Somebody has asked for a match; without it the arena's own settings count.</summary>
    public static bool Enabled { get; private set; }

    /// <summary>Name of the session to create or to join.</summary>
    public static string? RoomName { get; set => field = Given(value); }
    public static EPawBrawlMap Map { get; set => field = Given(value); }

    /// <summary>Seats, those of bots included.</summary>
    public static int SlotCount { get; set => field = Given(value); }
    public static int BotCount { get; set => field = Given(value); }

    /// <summary>From 0, the gentlest, to 1; none when bots shall be as good as the players they meet.</summary>
    public static float? BotDifficulty { get; set => field = Given(value); }

    /// <summary>Seconds, until the rules say otherwise.</summary>
    public static int GameTime { get; set => field = Given(value); }

    /// <summary>Begins with the end of the countdown, whoever is not ready.</summary>
    public static bool ForceReady { get; set => field = Given(value); }

    /// <summary>Against whoever searches too.</summary>
    public static bool Public { get; set => field = Given(value); }
    public static string? TeamId { get; set => field = Given(value); }

    /// <summary>How the session is started; none when nobody has chosen.</summary>
    public static EGameMode NetworkGameMode { get; set => field = Given(value); }
    public static bool AddBotsForMissingPlayers { get; set => field = Given(value); }
    public static bool IsPartyDedicatedServer { get; set => field = Given(value); }

    /// <summary>Friends fight each other on a server of their own. To their programs it is public like any other party's match.</summary>
    public static bool IsPrivateGameDedicatedServer { get; set => field = Given(value); }

    /// <summary>Whom matchmaking has brought together, with their teams; none when nobody was matched.</summary>
    public static IReadOnlyList<MatchmakingPlayer>? Players { get; set; }

    /// <summary>On a server that was started for them: ids of the only players who may join; none for everybody.</summary>
    public static IReadOnlyList<string>? PlayersFromSessionConfig { get; set; }

    /// <summary>By which matchmaking knows one of them. Both lists name them in the same order.</summary>
    public static string? FindEntity(string player) =>
        PlayersFromSessionConfig?.Zip(Players ?? []).FirstOrDefault(known => known.First == player).Second?.EntityId;

    /// <summary>A server fights by itself; nobody is let in.</summary>
    public static bool IsPractice => PlayersFromSessionConfig is { Count: 0 };
    public static bool IsFTUE { get; set; }
    public static bool IsSoloDedicated { get; set; }

    /// <summary>Only for friends: it waits for all of them, and counts for nobody.</summary>
    public static bool IsPrivateGame => IsPrivateGameDedicatedServer || !Public && !IsSoloDedicated && !IsFTUE && NetworkGameMode != EGameMode.Single;

    static T Given<T>(T value)
    {
        Enabled = true;
        return value;
    }
}
