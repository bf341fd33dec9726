using PawBrawl.App.Flow;
using PawBrawl.Data.Saves;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Flow;

/// <summary>Whoever closes the game in the middle of a match that counts, or loses it with his machine or his line, is told in the lobby what became of it.</summary>
public static class UnfinishedMatch
{
    /// <summary>The text that tells it. None when he left by himself while this program ran.</summary>
    static string? s_Text = "LeftMatch";

    /// <summary>Before the fight, while all look at who stands against whom: it goes to the disk at once. What he plays alone, and in lessons, counts for nobody.</summary>
    public static void Begin()
    {
        if (PawBrawlGameManager.IsServer || MatchmakingData.NetworkGameMode == EGameMode.Single || MatchmakingData.IsPrivateGame || PBPlayFast.Instance.Live() != null || PBFTUEManager.FTUEBotGameEnabled) return;
        s_Text = null;
        Keep(true);
    }

    /// <summary>The line broke.</summary>
    public static void Lose() => s_Text = "LostMatch";

    public static void End() => Keep(false);

    /// <summary>For the lobby.</summary>
    public static void Tell()
    {
        if (!ProgressionSave.IsInMatch) return;
        Keep(false);
        if (s_Text != null) LobbyNotice.RegisterErrorMessage(Localization.GetLocalizedText(s_Text), "unfinished");
    }

    static void Keep(bool isInMatch)
    {
        if (ProgressionSave.IsInMatch == isInMatch) return;
        ProgressionSave.IsInMatch = isInMatch;
        ProgressionSave.ForceSave();
    }
}
