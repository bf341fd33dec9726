using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Match.Scoring;

/// <summary>What the last match brought the player at this program on the way to his next level: the services are asked before it and after it.</summary>
public static class MatchExperience
{
    static FullProfileData? s_Before, s_After;

    /// <summary>None until the services have booked the match, nor for one that brings none.</summary>
    public static int? Earned => s_Before is { Level: { } level, ProgressForNextLevel: { Progress: { } had, Objective: { } needed } }
        && s_After is { Level: { } reached, ProgressForNextLevel: { Progress: { } has, Objective: { } needs } }
        && (reached == level ? has - had : needed - had + (reached - level - 1) * (needed + needs) / 2 + has) is > 0 and var earned ? earned : null;

    /// <summary>How far the player is now, as soon as that match is booked.</summary>
    public static ProgressForNextLevelData? NextLevel => Earned == null ? null : s_After!.ProgressForNextLevel;

    /// <summary>The player comes into a match that the services know of. Whoever learns before he has signed in earns nothing yet.</summary>
    public static void Begin()
    {
        Forget();
        if (GraphQLManagerPawBrawl.UserAuthInputData != null) MainLobbyGraphQLRequestsManager.QueryGetPlayerLevel(static profile => s_Before = profile);
    }

    public static void Forget() => s_Before = s_After = null;

    /// <param name="onBooked">They have told what it brought.</param>
    public static void Ask(Action? onBooked = null)
    {
        if (s_Before == null) return;
        MainLobbyGraphQLRequestsManager.QueryGetPlayerLevel(profile =>
        {
            s_After = profile;
            if (Earned != null) onBooked?.Invoke();
        });
    }
}
