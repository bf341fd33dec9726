using PawBrawl.App.Flow;
using PawBrawl.Data.Saves;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>Whoever closes the game in the middle of a match that counts, or loses it with his machine, is told at the next start what became of it.</summary>
public static class UnfinishedMatch
{
    /// <summary>It was left while this program ran: he has seen why.</summary>
    static bool s_IsOfThisRun;

    /// <summary>Before the fight, while all look at who stands against whom: it goes to the disk at once. What he plays alone, and in lessons, counts for nobody.</summary>
    public static void Begin()
    {
        if (PawBrawlGameManager.IsServer || MatchmakingData.NetworkGameMode == EGameMode.Single || MatchmakingData.IsPrivateGame || PBPlayFast.Instance.Live() != null || PBFTUEManager.FTUEBotGameEnabled) return;
        s_IsOfThisRun = true;
        Keep(true);
    }

    public static void End() => Keep(false);

    /// <summary>For the lobby.</summary>
    public static void Tell()
    {
        if (!ProgressionSave.IsInMatch) return;
        Keep(false);
        if (!s_IsOfThisRun) LobbyNotice.RegisterErrorMessage(Localization.GetLocalizedText("LeftMatch"), "the program ended in a match");
    }

    static void Keep(bool isInMatch)
    {
        if (ProgressionSave.IsInMatch == isInMatch) return;
        ProgressionSave.IsInMatch = isInMatch;
        ProgressionSave.ForceSave();
    }
}
