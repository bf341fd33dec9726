namespace PawBrawl.Match.Rules;

/// <summary>How far the match at this program is. Its stages tell; all who stand below them ask here.</summary>
public static class MatchCourse
{
    /// <summary>On every peer: the fight begins.</summary>
    public static event Action? OnGameStart;

    /// <summary>None outside of a match.</summary>
    public static IMatchCourse? Current { get; set; }

    public static bool IsGameStarted => Current is { IsGameStarted: true };
    public static bool IsGameOver => Current is { IsGameOver: true };

    /// <summary>Time is up or the goal is reached; the host may not have said so yet.</summary>
    public static bool IsDecided => Current is { IsDecided: true };

    internal static void TellGameStart() => OnGameStart?.Invoke();
}

public interface IMatchCourse
{
    bool IsGameStarted { get; }
    bool IsGameOver { get; }
    bool IsDecided { get; }

    /// <summary>Connected now.</summary>
    int PlayerCount { get; }
}
