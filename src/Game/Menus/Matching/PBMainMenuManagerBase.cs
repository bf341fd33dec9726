using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Hosting;
using PawBrawl.Match.Seats;
using PawBrawl.Menus.Party;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;

namespace PawBrawl.Menus.Matching;

/// <summary>
/// Starts matches from the menus: alone in this program, on a server that is asked for, or in a room that is known.
/// </summary>
public abstract class PBMainMenuManagerBase : TQBehaviour
{
    public const int c_SoloBotCount = 3;
    public const EPawBrawlMap c_DefaultSoloMap = EPawBrawlMap.LD02;

    const string c_RoomCodePrefKey = "PBRoomCode";

    /// <summary>More players than this need the big match.</summary>
    const int c_MostInSmallMatch = 4;

    bool m_IsStartingGame;

    /// <summary>The scene's; none where there are no menus.</summary>
    public static PBMainMenuManagerBase? Instance { get; private set; }

    /// <summary>Of the whole program; known once the scene has started.</summary>
    public SceneObject? UIRootCanvas { get; private set; }
    public PlayFabMatchmaker? PlayFabMatchmaker { get; private set; }
    public PBMatchSettings MatchSettings { get; } = new();

    /// <summary>Seconds that a match lasts.</summary>
    public static int MatchDuration => ClientPlayFabManager.TitleData?.Gameplay?.MatchDuration ?? PBServerGameManager.c_DefaultGameTime;

    /// <summary>Into a room that is open. Only the first call of a scene counts.</summary>
    /// <param name="playFabRegionOverride">Where the room is; empty when the matchmaker knows.</param>
    /// <param name="solo">Nobody else is in it but bots.</param>
    public void StartGame(string roomCode, string playFabRegionOverride, int playerCount, int gameTimeInSeconds, bool addBotsForMissingPlayers, bool isPublic, bool solo, bool ftue)
    {
        MatchmakingData.AddBotsForMissingPlayers = addBotsForMissingPlayers;
        isPublic |= MatchSettings.DebugJoinAsPublic;
        GoToGame(roomCode, playFabRegionOverride, playerCount, gameTimeInSeconds, isPublic, forceReady: isPublic, solo, ftue);
    }

    /// <summary>Against bots, without any server.</summary>
    public void StartSoloGame()
    {
        MatchmakingData.NetworkGameMode = EGameMode.Single;
        GoToGame(Guid.NewGuid().ToString(), "", 1, MatchDuration, isPublic: false, forceReady: false, solo: true, ftue: false);
    }

    /// <summary>Asks for a server. <see cref="PlayFabMatchmaker.OnRequestServerCompleted"/> tells how it ended; the match is then to be started.</summary>
    public void StartDedicatedGame(bool showLoadingScreen)
    {
        if (PlayFabMatchmaker is not { } matchmaker) return;
        if (showLoadingScreen) LoadingScreen.Instance.Show();
        PlayFabMatchmaker.OnRequestServerCompleted += OnCompleted;
        // The leader alone asks; the others hear of his server through the party.
        if (FusionPartyManager.IsActive && !FusionPartyManager.IsLeader) PlayFabMatchmaker.TriggerFalseServerRequest();
        else matchmaker.RequestMultiplayerServer(MatchSettings.BuildAlias is { Length: > 0 } alias ? alias : ClientPlayFabManager.MainBuildAlias,
            FusionPartyManager.IsActive ? [.. FusionPartyManager.CurrentMembers.Values.Select(static member => member.MemberId)] : null);

        void OnCompleted(bool success, string? sessionId)
        {
            PlayFabMatchmaker.OnRequestServerCompleted -= OnCompleted;
            if (showLoadingScreen) LoadingScreen.Instance.Hide();
            // Closed again once a server is there; a failed attempt must not keep friends out.
            if (!success && FusionPartyManager.IsActive && FusionPartyManager.IsLeader) FusionPartyManager.SetOpen(true);
        }
    }

    /// <summary>Into a room that was opened for this player alone.</summary>
    public void StartSoloGameOn(string sessionId)
    {
        MatchmakingData.NetworkGameMode = EGameMode.Client;
        StartGame(sessionId, "", 1, MatchDuration, addBotsForMissingPlayers: true, isPublic: false, solo: true, ftue: false);
    }

    public void SaveRoomCodeInPlayerPrefs() => PlayerPreferences.SetString(c_RoomCodePrefKey, MatchSettings.RoomCode);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Instance.Live() != null)
        {
            Object.Destroy();
            return;
        }
        Instance = this;
        MatchSettings.RoomCode = PlayerPreferences.GetString(c_RoomCodePrefKey, "");
        PlayFabMatchmaker = Object.GetAll<PlayFabMatchmaker>(includeInactive: true).FirstOrDefault();
        PlayFabMatchmaker.IsValid("PBMainMenuManagerBase.m_PlayFabMatchmaker");
    }

    protected override void OnStart()
    {
        base.OnStart();
        UIRootCanvas = Main.Instance.Live()?.Object;
        // A scene that was started by itself has no program around it.
        if (!BaseSceneManager.StandaloneScene) UIRootCanvas.IsValid("PBDebugMenuAppState.m_UIRoot");
        m_IsStartingGame = false;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void GoToGame(string roomCode, string playFabRegionOverride, int playerCount, int gameTimeInSeconds, bool isPublic, bool forceReady, bool solo, bool ftue)
    {
        if (m_IsStartingGame) return;
        m_IsStartingGame = true;
        ServiceDirectory.Use();
        TQLog.Info($"Starting game as {MatchmakingData.NetworkGameMode}, room code: `{roomCode}`, expecting {playerCount} player(s)");
        if (isPublic) MatchmakingData.Map = ServerSettings.ForcedPublicMap;
        else
        {
            (MatchmakingData.TeamId, MatchmakingData.Players) = (null, null);
            MatchmakingData.Map = solo ? c_DefaultSoloMap : MatchSettings.Map;
        }
        MatchmakingData.RoomName = $"{roomCode}@{Revision.CompleteRevision}";
        (MatchmakingData.ForceReady, MatchmakingData.Public, MatchmakingData.IsFTUE, MatchmakingData.IsSoloDedicated) = (forceReady, isPublic, ftue, solo);
        MatchmakingData.IsPrivateGameDedicatedServer = !solo && FusionPartyManager.IsActive && FusionPartyManager.CurrentPartyType == EPartyType.PrivateRoom;
        MatchmakingData.BotCount = solo ? c_SoloBotCount : MatchSettings.BotCount;
        MatchmakingData.BotDifficulty = solo || isPublic ? null : MatchSettings.BotDifficulty;
        MatchmakingData.GameTime = gameTimeInSeconds;
        MatchmakingData.SlotCount = playerCount <= c_MostInSmallMatch ? PBServerGameManager.SmallMatchSlotCount : PBServerGameManager.BigMatchSlotCount;
        if (solo) ServerSettings.ForcedGameMode = EArenaGameMode.TeamVersus;
        if (playFabRegionOverride.Length > 0)
        {
            PlayFabMatchmaker.CurrentRegion = playFabRegionOverride;
            TQLog.Info($"Current region overriden to {playFabRegionOverride}");
        }
        PartyTrip.Depart();
        // Friends may have taken the player along from whatever he was looking at.
        Main.DismissPopUps();
        GameManager.Instance.Live()?.ChangeScene(EGameScene.PBPlay);
    }
}
