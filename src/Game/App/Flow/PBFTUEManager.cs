namespace PawBrawl.App.Flow;

/// <summary>How far the player is in the tutorial. There is none yet, so nobody is in it.</summary>
public static class PBFTUEManager
{
    public static bool FTUEEnabled => FTUEAvatarCreationEnabled || FTUELevelTutorialEnabled || FTUEBotGameEnabled || FTUELobbyEnabled;
    public static bool FTUEAvatarCreationEnabled => false;
    public static bool FTUELevelTutorialEnabled => false;
    public static bool FTUEBotGameEnabled => false;
    public static bool FTUELobbyEnabled => false;

    /// <summary>The next match is the player's first against bots, with rules of its own.</summary>
    public static bool IsFirstGameVSBot => FTUEBotGameEnabled && CurrentBotGame == 0;

    /// <summary>Matches of the tutorial that were played.</summary>
    public static int CurrentBotGame { get; private set; }

    /// <summary>For developers: the tutorial begins anew.</summary>
    public static void DebugResetFTUEData() => CurrentBotGame = 0;
}
