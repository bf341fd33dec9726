using PawBrawl.App.Scenes;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.App.Flow;

/// <summary>
/// How far the player is in the tutorial: avatar creation, a level, two matches against bots, the buddies' adventure and four steps in
/// the lobby. It is kept with his data; before that is there he counts as new.
/// </summary>
public static class PBFTUEManager
{
    /// <summary>The last step in the lobby has to be unlocked; those before it follow each other.</summary>
    const int c_MaxTutorialUIStep = 4, c_MaxTutorialUIDefaultUnlocked = 3, c_MaxFTUEBotGame = 2, c_StepOfSecondGame = 2;
    const int c_GameBotDuration = 60, c_LevelDuration = 180, c_GameBots = 3;

    /// <summary>Battles.</summary>
    const int c_KnowsTheGame = 10;

    static bool s_FTUEAvatarCreationDone, s_FTUELevelTutorialDone, s_FTUEVivuvevIvovaruvaDone;

    /// <summary>The progress of whoever has just signed in is known.</summary>
    public static event Action? FTUEInitialized;

    /// <summary>The program was started for a match and nothing else.</summary>
    public static bool IsQuickPlay { get; set; }

    /// <summary>A guest asked to play without it.</summary>
    public static bool GuestSkipFTUE { get; set; }

    /// <summary>The match against bots stands still for an instruction.</summary>
    public static bool IsGamePaused { get; set; }

    /// <summary>Matches of the tutorial that were played.</summary>
    public static int CurrentBotGame { get; private set; }

    /// <summary>The next step in the lobby.</summary>
    public static int CurrentStepUI { get; private set; }

    /// <summary>A part that was unlocked and has not ended.</summary>
    public static FTUEType FTUETypeNotEnded { get; private set; } = FTUEType.None;

    /// <summary>He skipped parts of it: what they give is his, on the next way into the lobby.</summary>
    public static bool HaveToGrantReward => PlayerProgression is { GiftsDue.Count: > 0 };

    public static PlayerProgression? PlayerProgression => ClientPlayFabManager.UserData?.PlayerProgression;

    public static bool FTUEDisabled => IsQuickPlay || BaseSceneManager.StandaloneScene;

    /// <summary>Something of it is left to play, here and now. All that ask for a part of it include this.</summary>
    public static bool FTUEEnabled => IsFTUEEnabled && !GuestSkipFTUE && !FTUEDisabled;
    public static bool IsFTUEEnabled => !AreScenesDone || IsFTUEBotEnabled || IsFTUEUIEnabled;
    public static bool IsFTUECompleted => AreScenesDone && AllGameBotDone && CurrentStepUI >= c_MaxTutorialUIStep;
    public static bool IsFTUEEnded => IsFTUECompleted && !FTUEDisabled;
    public static bool IsFTUEBotEnabled => CurrentBotGame < c_MaxFTUEBotGame;
    public static bool IsFTUEUIEnabled => CurrentStepUI < c_MaxTutorialUIDefaultUnlocked || CurrentStepUI < c_MaxTutorialUIStep && FTUETypeNotEnded == FTUEType.UI;

    public static bool FTUEAvatarCreationEnabled => !s_FTUEAvatarCreationDone && FTUEEnabled;
    public static bool FTUELevelTutorialEnabled => !s_FTUELevelTutorialDone && FTUEEnabled;
    public static bool FTUEBotGameEnabled => IsFTUEBotEnabled && FTUEEnabled;
    public static bool FTUEVivuvevIvovaruvasEnabled => !s_FTUEVivuvevIvovaruvaDone && FTUEEnabled;
    public static bool FTUELobbyEnabled => IsFTUEUIEnabled && FTUEEnabled;

    /// <summary>The way into the lobby leads to a lesson first.</summary>
    public static bool FTUEnterTestScreen => ShouldEnterTestScreen && FTUEEnabled;
    public static bool ShouldEnterTestScreen => !s_FTUEAvatarCreationDone || !s_FTUELevelTutorialDone || CurrentBotGame == 0 || FTUETypeNotEnded != FTUEType.None;

    /// <summary>The next match is the player's first against bots, with rules of its own.</summary>
    public static bool IsFirstGameVSBot => CurrentBotGame == 0 && s_FTUELevelTutorialDone && FTUEEnabled;
    public static bool ShowFTUEMVP => FTUEBotGameEnabled;

    /// <summary>The tour has sent him into his match. One that he played of his own accord would leave a step that never ends.</summary>
    public static bool IsBotGameAsked => CurrentBotGame == 0 || CurrentStepUI == c_StepOfSecondGame;
    public static bool ShowUnlockVivuvevIvovaruva => CurrentBotGame == c_MaxFTUEBotGame;
    public static bool AllGameBotDone => CurrentBotGame >= c_MaxFTUEBotGame;
    public static bool IsFTUEBlockingBuddyPass => FTUELobbyEnabled && CurrentStepUI < 2;

    static bool AreScenesDone => s_FTUEAvatarCreationDone && s_FTUELevelTutorialDone && s_FTUEVivuvevIvovaruvaDone;

    /// <summary>From now on each login brings its player's progress, and each logout takes it away.</summary>
    public static void InitFTUEData()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= GetUserData;
        ClientPlayFabManager.AllDataRequestSuccess += GetUserData;
        ClientPlayFabManager.LogoutSuccess -= UserLogout;
        ClientPlayFabManager.LogoutSuccess += UserLogout;
        if (ClientPlayFabManager.IsUserDataReady) GetUserData();
    }

    /// <summary>The only way to end a part.</summary>
    public static void EndFTUEStep(FTUEType type)
    {
        if (type == FTUEType.AvatarCreation) s_FTUEAvatarCreationDone = true;
        else if (type == FTUEType.Level) s_FTUELevelTutorialDone = true;
        else if (type == FTUEType.BotGame) CurrentBotGame++;
        else if (type == FTUEType.UI) CurrentStepUI++;
        else if (type == FTUEType.VivuvevIvovaruva) s_FTUEVivuvevIvovaruvaDone = true;
        else return;
        FTUETypeNotEnded = FTUEType.None;
        SaveUserData();
        if (type == FTUEType.Level && !BaseSceneManager.StandaloneScene && GameManager.Instance.Live() is { GameScene: EGameScene.PBPlay } arena) arena.ChangeScene(EGameScene.PBMainLobby);
    }

    public static void NewStepUnlocked(FTUEType type)
    {
        if (type == FTUEType.UI) FTUETypeNotEnded = type;
        SaveUserData();
    }

    /// <summary>A match that was asked for is over. It counts for the game only with its results, but whoever closes the program before them need not play it again.</summary>
    public static void KeepBotGame()
    {
        if (!FTUEBotGameEnabled || !IsBotGameAsked || PlayerProgression is not { } progress) return;
        progress.CurrentFTUEBotGame = CurrentBotGame + 1;
        progress.CurrentFTUELobbyStep = CurrentBotGame + 1 == c_MaxFTUEBotGame ? CurrentStepUI + 1 : CurrentStepUI;
        progress.FTUETypeNotEnded = FTUEType.UI;
        ClientPlayFabManager.UserDataModule?.SaveUserData();
    }

    /// <summary>For who skips it: all is done, and what he would still have got will be given.</summary>
    public static void CompleteFTUE()
    {
        (FTUEType Part, bool IsDone)[] parts =
        [
            (FTUEType.AvatarCreation, s_FTUEAvatarCreationDone), (FTUEType.Level, s_FTUELevelTutorialDone), (FTUEType.BotGame, AllGameBotDone),
            (FTUEType.UI, CurrentStepUI >= c_MaxTutorialUIStep), (FTUEType.VivuvevIvovaruva, s_FTUEVivuvevIvovaruvaDone),
        ];
        if (PlayerProgression is { } progress) progress.GiftsDue = [.. progress.GiftsDue.Union(parts.Where(static part => !part.IsDone).Select(static part => part.Part))];
        Set(isDone: true, c_MaxFTUEBotGame, c_MaxTutorialUIStep);
        SaveUserData();
        GuestSkipFTUE = false;
    }

    /// <summary>All gifts that were due were asked for.</summary>
    /// <param name="lost">Parts without an answer: theirs are still due.</param>
    public static void GiftsCame(IReadOnlyCollection<FTUEType> lost)
    {
        PlayerProgression?.GiftsDue.RemoveAll(part => !lost.Contains(part));
        ClientPlayFabManager.UserDataModule?.SaveUserData();
    }

    public static void CompelteFTUEAndSwitchScene()
    {
        CompleteFTUE();
        GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);
    }

    /// <summary>For developers: all but the avatar's creation begins anew, until the next login.</summary>
    public static void DebugResetFTUEData()
    {
        var notEnded = FTUETypeNotEnded;
        Set(isDone: false, 0, 0);
        (s_FTUEAvatarCreationDone, FTUETypeNotEnded) = (true, notEnded);
    }

    /// <summary>Whoever signs in next has nothing of this player's.</summary>
    public static void UserLogout()
    {
        Set(isDone: false, 0, 0);
        GuestSkipFTUE = false;
    }

    /// <summary>Into the next lesson, or on into the lobby.</summary>
    public static void LaunchNextStepFTUE(Action goToAvatarCreation, Action goToMainLobby)
    {
        if (FTUEAvatarCreationEnabled) goToAvatarCreation();
        else if (FTUELevelTutorialEnabled) LaunchTutorialLevel();
        else if (CurrentBotGame != 0) goToMainLobby();
        else LaunchGameVsBot();
    }

    public static void LaunchTutorialLevel() =>
        Launch(EPawBrawlMap.LDFTUE, bots: 0, ClientPlayFabManager.TitleData?.Gameplay is { MatchDuration: > 0 and var duration } ? duration : c_LevelDuration);

    public static void LaunchGameVsBot() => Launch(EPawBrawlMap.LD02, c_GameBots, c_GameBotDuration);

    public static void LaunchVivuvevIvovaruva()
    {
        if (!BaseSceneManager.StandaloneScene) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBVivuvevIvovaruva);
    }

    static void Launch(EPawBrawlMap map, int bots, int seconds)
    {
        (MatchmakingData.NetworkGameMode, MatchmakingData.TeamId, MatchmakingData.Players) = (EGameMode.Single, null, null);
        (MatchmakingData.Map, MatchmakingData.ForceReady, MatchmakingData.Public) = (map, false, false);
        (MatchmakingData.IsFTUE, MatchmakingData.IsSoloDedicated, MatchmakingData.IsPrivateGameDedicatedServer) = (true, false, false);
        (MatchmakingData.BotCount, MatchmakingData.BotDifficulty, MatchmakingData.SlotCount) = (bots, null, bots + 1);
        (MatchmakingData.RoomName, MatchmakingData.GameTime) = ($"{Guid.NewGuid()}@{Revision.CompleteRevision}", seconds);
        TQLog.Info($"Starting game as {EGameMode.Single} on {map}, expecting 1 player(s)");
        GameManager.Instance.Live()?.ChangeScene(EGameScene.PBPlay);
    }

    static void GetUserData()
    {
        if (PlayerProgression is not { } progress) return;
        (s_FTUEAvatarCreationDone, s_FTUELevelTutorialDone, s_FTUEVivuvevIvovaruvaDone) = (progress.AvatarCreated, progress.FTUELevelDone, progress.FTUEVivuvevIvovaruvaDone);
        (CurrentBotGame, CurrentStepUI, FTUETypeNotEnded) = (progress.CurrentFTUEBotGame, progress.CurrentFTUELobbyStep, progress.FTUETypeNotEnded);
        if (CurrentStepUI <= c_StepOfSecondGame) CurrentBotGame = Math.Min(CurrentBotGame, c_MaxFTUEBotGame - 1);
        // Players from before there were tutorials skip them, and get their rewards.
        if (!progress.AvatarCreated && !progress.FTUELevelDone && CurrentBotGame == 0 && ClientPlayFabManager.ReadOnlyUserData?.BattleCount > c_KnowsTheGame) CompleteFTUE();
        FTUEInitialized?.Invoke();
    }

    /// <summary>Without the player's data it stays in memory.</summary>
    static void SaveUserData()
    {
        if (PlayerProgression is not { } progress) return;
        (progress.AvatarCreated, progress.FTUELevelDone, progress.FTUEVivuvevIvovaruvaDone) = (s_FTUEAvatarCreationDone, s_FTUELevelTutorialDone, s_FTUEVivuvevIvovaruvaDone);
        (progress.CurrentFTUEBotGame, progress.CurrentFTUELobbyStep, progress.FTUETypeNotEnded) = (CurrentBotGame, CurrentStepUI, FTUETypeNotEnded);
        ClientPlayFabManager.UserDataModule?.SaveUserData();
    }

    static void Set(bool isDone, int botGames, int lobbyStep)
    {
        s_FTUEAvatarCreationDone = s_FTUELevelTutorialDone = s_FTUEVivuvevIvovaruvaDone = isDone;
        (CurrentBotGame, CurrentStepUI, FTUETypeNotEnded) = (botGames, lobbyStep, FTUEType.None);
    }
}
