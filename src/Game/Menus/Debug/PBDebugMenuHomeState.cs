/*
 * Offers every kind of match and keeps the choices in the manager's MatchSettings, which other
 * screens of the menu read later. Enter finds the widgets, fills them and applies the first option
 * of each list; list and toggle changes then write straight to the settings. The game type decides
 * which rows are visible. The start button reads the remaining fields and either starts the game
 * through the manager or moves to the search or server screen. A live PBPlayFast skips all this
 * and launches its own match a frame later.
 */
using System.Globalization;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Menus.Matching;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Debug;

/// <summary>Sets up any kind of match and starts it. What the player brings is chosen in <see cref="DebugLoadout"/>.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuHomeState() : PBBaseDebugMenuState(EPBDebugMenuSubState.Home)
{
    const int c_MostBots = 7, c_PrivatePlayers = 8, c_QuickPlayers = 16, c_QuickDuration = 1000;
    /// <summary>
    /// Serves the quick start, and also the slider while the settings hold no difficulty yet.
    /// </summary>
    const float c_QuickDifficulty = 0.5f;

    /// <summary>
    /// Names of the objects that SetGameType shows for a private match and hides for the other
    /// types.
    /// </summary>
    static readonly string[] s_PrivateOnly =
    [
        "RoomCodeHeader", "RoomCodeInputField", "MapSelectHeader", "MapSelectDropdown", "BotCountHeader", "BotCountInputField", "BotDifficultyHeader", "BotDifficultySlider",
        "JoinAsPublicHeader", "JoinAsPublicToggleContainer", "ArenaModeSelectHeader", "ArenaModeSelectDropdown",
    ];

    static readonly string[] s_Queue = ["QueueSelectHeader", "QueueSelectDropdown"], s_Offline = ["OfflineHeader", "OfflineToggleContainer"], s_Alias = ["AliasSelectionHeader", "AliasSelectionDropdown"];

    Text m_FindMatchButtonText = null!;
    Dropdown m_AliasSelectionDropdown = null!;
    InputField m_RoomCodeInputField = null!, m_BotCountInputField = null!;
    Slider m_BotDifficultySlider = null!;

    /// <summary>
    /// Needs a manager, so Enter stops before its first use when there is none.
    /// </summary>
    PBMatchSettings Settings => m_MainMenuManager!.MatchSettings;

    public override void Enter()
    {
        base.Enter();
        if (m_MainMenuManager.Live() == null) return;
        FindComponent(out m_FindMatchButtonText, "FindMatchButtonText");
        FindComponent(out m_AliasSelectionDropdown, "AliasSelectionDropdown");
        FindComponent(out m_RoomCodeInputField, "RoomCodeInputField");
        FindComponent(out m_BotCountInputField, "BotCountInputField");
        FindComponent(out m_BotDifficultySlider, "BotDifficultySlider");
        // The fields above must be found first: filling the game type list calls SetGameType at
        // once, which writes to the button text and the alias list.
        SetUpMatch();
        AddStateRenderer<DebugLoadout>(m_GuiPrefab!);
        // The frame's delay lets Enter finish before the launch changes state or starts a game.
        if (PBPlayFast.Instance.Live() is { } quick) CoroutineManager.DelayFrames(1, () => LaunchQuickStart(quick));
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (App.Boot.Main.CanCheatUI() && World.Get<InputDevices>().WentDown(EKey.P)) TestNetwork();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        switch (button.Name)
        {
            case "FindMatchButton": OnFindMatchButtonClicked(); break;
            case "GameSettingsButton": GameAppState.ActiveSubFsm?.SetState(EAppState.Settings, FSM.EQueue.Push, FSM.EStack.Push, true); break;
            case "TestNetworkButton": TestNetwork(); break;
            case "MGAdventureButton": GameManager.Instance.Live()?.ChangeScene(EGameScene.PBVivuvevIvovaruva); break;
            case "ExplorationButton": GameAppState.ActiveSubFsm?.SetState(EAppState.MainMenu, FSM.EQueue.Push, FSM.EStack.Push, true); break;
            case "MainLobbyButton": GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby); break;
            default: return false;
        }
        return true;
    }

    void SetUpMatch()
    {
        // Options are listed from 0 to Count - 1, so the chosen position casts straight back to
        // the enum. This holds only while the values run without gaps.
        Choose("GameTypeDropdown", Enumerable.Range(0, (int)EGameTypeOption.Count).Select(static type => Localization.GetLocalizedText($"GameType{(EGameTypeOption)type}")), type => SetGameType((EGameTypeOption)type));
        Choose("MapSelectDropdown", Enumerable.Range(0, (int)EPawBrawlMap.Count).Select(static map => NameOf((EPawBrawlMap)map)), map => Settings.Map = (EPawBrawlMap)map);
        // Room code, bot count and difficulty are carried over from the settings, while all lists
        // and toggles start afresh on each Enter.
        m_RoomCodeInputField.SetSilently(Settings.RoomCode);
        m_BotCountInputField.SetSilently(Settings.BotCount.ToString(CultureInfo.InvariantCulture));
        // The slider runs against the difficulty: 0.8 puts it at 0.2, and the start button turns
        // 0.2 back into 0.8.
        m_BotDifficultySlider.SetSilently(1 - (Settings.BotDifficulty ?? c_QuickDifficulty));
        Switch("JoinAsPublicToggle", on => Settings.DebugJoinAsPublic = on);
        Switch("OfflineToggle", on => Settings.Offline = on);
        // The options keep the order of the sheet, so the position finds the queue again, whatever
        // text is shown.
        Choose("QueueSelectDropdown", PlayFabQueuesRSD.PlayFabQueues.Select(static queue => queue.Name), queue => Settings.PublicQueueName = PlayFabQueuesRSD.PlayFabQueues[queue].Name);
        Choose("ArenaModeSelectDropdown", Enumerable.Range(0, (int)EArenaGameMode.Count).Select(static mode => Localization.GetLocalizedText(((EArenaGameMode)mode).ToString())), static mode => ServerSettings.ForcedGameMode = (EArenaGameMode)mode);
        // Compares a position in the list with an enum value, so the two must agree. An alias that
        // is not known is stored as empty, for which the server screen takes the main one.
        Choose("AliasSelectionDropdown", Enum.GetNames<EBuildAliasOption>(), alias => Settings.BuildAlias = (alias == (int)EBuildAliasOption.Main ? ClientPlayFabManager.MainBuildAlias : ClientPlayFabManager.DebugBuildAlias) ?? "");

        // Each begins with its first option, which counts at once.
        void Choose(string name, IEnumerable<string> options, Action<int> choose)
        {
            // Without the widget its setting is left as it was.
            if (!FindComponent<Dropdown>(out var list, name)) return;
            list.Options = [.. options];
            list.SetSilently(0);
            choose(0);
            list.Changed += choose;
        }

        void Switch(string name, Action<bool> turn)
        {
            if (!FindComponent<Toggle>(out var toggle, name)) return;
            toggle.SetSilently(false);
            turn(false);
            toggle.Changed += turn;
        }
    }

    /// <summary>
    /// A result equal to its key is taken as a missing translation; the plain enum name is then
    /// shown without the Map prefix.
    /// </summary>
    static string NameOf(EPawBrawlMap map) => Localization.GetLocalizedText($"Map{map}") is var name && name != $"Map{map}" ? name : map.ToString();

    /// <summary>
    /// Runs once while the screen is filled and again at each change of the list, so it must set
    /// everything that depends on the type.
    /// </summary>
    void SetGameType(EGameTypeOption type)
    {
        Settings.GameType = type;
        m_FindMatchButtonText.Value = type switch
        {
            EGameTypeOption.Public => Localization.GetLocalizedText("FindMatch"),
            EGameTypeOption.Private => Localization.GetLocalizedText("JoinMatch"),
            EGameTypeOption.Solo or EGameTypeOption.SoloDedicated => Localization.GetLocalizedText("Play"),
            EGameTypeOption.FTUE => "FTUE",
            _ => throw new ArgumentOutOfRangeException("value"),
        };
        Show(s_PrivateOnly, type == EGameTypeOption.Private);
        Show(s_Queue, type == EGameTypeOption.Public);
        if (type != EGameTypeOption.FTUE) Show(s_Offline, type == EGameTypeOption.Private);
        bool hasServer = type is EGameTypeOption.Public or EGameTypeOption.SoloDedicated;
        Show(s_Alias, hasServer);
        if (hasServer) return;
        // Only the types with a hosted server keep a chosen alias. Going from Public with the
        // debug alias to Private puts both the list and the setting back to main, so the hidden
        // choice does not linger.
        m_AliasSelectionDropdown.SetSilently(0);
        Settings.BuildAlias = ClientPlayFabManager.MainBuildAlias ?? "";
    }

    void Show(string[] names, bool show)
    {
        // The search is made only for its side effect of switching the object on or off; what it
        // finds is dropped.
        foreach (string name in names) FindGameObject(out _, name, setActive: show);
    }

    void OnFindMatchButtonClicked()
    {
        var manager = m_MainMenuManager!;
        // These three fields have no change handlers, so their values reach the settings only
        // here, before any branch below uses them.
        Settings.RoomCode = m_RoomCodeInputField.Value.Trim();
        // 12 becomes 7, -3 becomes 0, and text that is no number gives 0 as well.
        Settings.BotCount = int.TryParse(m_BotCountInputField.Value, CultureInfo.InvariantCulture, out int bots) ? Math.Clamp(bots, 0, c_MostBots) : 0;
        Settings.BotDifficulty = 1 - m_BotDifficultySlider.Value;
        manager.SaveRoomCodeInPlayerPrefs();
        switch (Settings.GameType)
        {
            case EGameTypeOption.Public:
                MatchmakingData.NetworkGameMode = EGameMode.Client;
                ForceEndTopStateAndSetState(EPBDebugMenuSubState.FindingMatch);
                break;
            case EGameTypeOption.Private:
                // Offline wins over the other toggle: with both on, the mode is Single. With
                // neither, the player hosts or joins.
                MatchmakingData.NetworkGameMode = Settings.Offline ? EGameMode.Single : Settings.DebugJoinAsPublic ? EGameMode.Client : EGameMode.AutoHostOrClient;
                manager.StartGame(Settings.RoomCode, "", c_PrivatePlayers, PBMainMenuManagerBase.MatchDuration, addBotsForMissingPlayers: false, isPublic: false, solo: false, ftue: false);
                break;
            case EGameTypeOption.Solo: manager.StartSoloGame(); break;
            case EGameTypeOption.SoloDedicated: ForceEndTopStateAndSetState(EPBDebugMenuSubState.RequestingServer); break;
            case EGameTypeOption.FTUE:
                // Starts no match itself: the first-time data is reset, and the main lobby takes
                // over.
                PBFTUEManager.DebugResetFTUEData();
                GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);
                break;
        }
    }

    /// <summary>The developer's match once more, without a press of any button.</summary>
    void LaunchQuickStart(PBPlayFast quick)
    {
        quick.Reset();
        MatchmakingData.NetworkGameMode = quick.Room.Mode;
        (Settings.Map, Settings.BotCount, Settings.BotDifficulty) = (quick.Map, quick.BotCount, c_QuickDifficulty);
        if (!quick.OpenSettings)
        {
            Launch();
            return;
        }
        GameAppState.ActiveSubFsm?.SetState(EAppState.Settings, FSM.EQueue.Push, FSM.EStack.Push, true);
        // Two waits are needed. The settings may not be on top right after SetState, and a single
        // wait for them to be closed could then end at once and launch too early. The first wait
        // sees them open, the second sees them go.
        CoroutineManager.DelayUntil(AreSettingsOpen, () => CoroutineManager.DelayUntil(static () => !AreSettingsOpen(), Launch));

        // Playing together uses the shared room code; otherwise a new Guid keeps the room apart
        // from others. The manager is looked up again, as it may be gone after a long wait.
        void Launch() => m_MainMenuManager.Live()?.StartGame(quick.Room.PlayTogether ? quick.Room.RoomCode : Guid.NewGuid().ToString(), "", c_QuickPlayers, c_QuickDuration,
            addBotsForMissingPlayers: false, isPublic: false, solo: false, ftue: false);
    }

    /// <summary>
    /// Without an active sub-FSM the settings count as closed.
    /// </summary>
    static bool AreSettingsOpen() => GameAppState.ActiveSubFsm?.TopStateReference is EAppState.Settings;

    static void TestNetwork()
    {
        PlayFabQosHelper.ResetRegionLatencies();
        PlayFabQosHelper.TestForBestRegionLatency();
    }
}
