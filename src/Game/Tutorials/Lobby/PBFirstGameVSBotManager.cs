using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Screens;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Tutorials.Layer;
using PawBrawl.Tutorials.Level;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Lobby;

/// <summary>
/// The player's first match, against bots: it stands still while he is told what it is about, and once more about his ultimate, if possible when there is a
/// rival for it. A hand points at that until he uses it.
/// </summary>
public sealed class PBFirstGameVSBotManager : TQBehaviour
{
    const string c_FSMMenuReference = "FTUEMenu", c_ReadyButton = "ReadyButton";

    /// <summary>Nobody is shot at from afar before he knows how to get near.</summary>
    const string c_BotWeapon = nameof(EVoduzWeapon.Hammer);

    /// <summary>Seconds in which the waiting room comes out of the black.</summary>
    const float c_DurationFadeInAndEnter = 0.65f;

    /// <summary>Seconds of play before the player hears of his ultimate, which is there from the start: one thing after the other.</summary>
    const float c_FirstSteps = 10;

    /// <summary>He hears of it when a rival is as near as that, in units, or at last after so many seconds of play.</summary>
    const float c_Near = 6, c_LastChance = 25;

    static readonly FTUEInstructionData[] s_GameStart = Tell("GameStartPart1", "GameStartPart2"), s_UltimateUp = Tell("UltimateUpPart1", "UltimateUpPart2");

    PBGameVersusBotMenuState m_PBFTUEMenuState = null!;
    VoduzNetworker? m_UserPlayer;
    WaitingRoomMenuState? m_WaitingRoomMenuState;
    Button? m_StartButton;
    FTUESpeech? m_Speech;
    float m_Played;
    bool m_HasBegun, m_ShouldHighlightUltimate, m_KnowsUltimate;

    static bool IsGameOver => PBPlayAppState.Instance is not { IsGameOver: false };

    protected override void OnCreate()
    {
        base.OnCreate();
        m_PBFTUEMenuState = PBFTUEInstructionMenuState.Begin<PBGameVersusBotMenuState>(this, c_FSMMenuReference);
        m_PBFTUEMenuState.OnOpenSkipFTUEPopup += PauseGame;
        m_PBFTUEMenuState.OnCancelSkipFTUEPopup += GoOn;
        FSM.OnEnterState += OnStateEntered;
        VoduzNetworker.OnNewVoduzSpawn += NewVoduzSpawned;
        PBPlayAppState.OnGameStart += GameStart;
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnEndGame += OnGameEnd;
    }

    protected override void OnDestroyed()
    {
        FSM.OnEnterState -= OnStateEntered;
        VoduzNetworker.OnNewVoduzSpawn -= NewVoduzSpawned;
        PBPlayAppState.OnGameStart -= GameStart;
        if (GameplayEventsManager.Instance.Live() is { } events) events.OnEndGame -= OnGameEnd;
        // The lesson may be skipped while it pauses the game; the next match must not begin paused.
        PBFTUEManager.IsGamePaused = false;
        PBLevelFTUEManager.Listen(false);
        base.OnDestroyed();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_HasBegun || m_KnowsUltimate || PBFTUEManager.IsGamePaused || (m_Played += World.Clock.Delta) < c_FirstSteps) return;
        if (m_UserPlayer.Live() is not { Life: > 0, UltimateChargeCost: > 0 } player || player.UltimateCharge < player.UltimateChargeCost) return;
        if (m_Played < c_LastChance && !VoduzNetworker.Players.Any(other => IsRivalNear(player, other))) return;
        m_KnowsUltimate = m_ShouldHighlightUltimate = true;
        Say(s_UltimateUp);
    }

    static bool IsRivalNear(VoduzNetworker player, VoduzNetworker other) =>
        other.Team != player.Team && other.Life > 0 && player.PlayerVisibility.IsVisible(other) && Vector3.Distance(other.Object.Position, player.Object.Position) < c_Near;

    void OnStateEntered(FSMState state)
    {
        if (state is not WaitingRoomMenuState room || PawBrawlGameManager.Instance is { SkipWaitingRoom: true }) return;
        FSM.OnEnterState -= OnStateEntered;
        m_WaitingRoomMenuState = room;
        room.OnExitState += RemoveHighlightStart;
        room.OnExitState += ArmBots;
        CoroutineManager.Delay(c_DurationFadeInAndEnter, () =>
        {
            if (m_WaitingRoomMenuState == null || World.Find(c_ReadyButton)?.Get<Button>() is not { } button) return;
            m_StartButton = button;
            button.Clicked += RemoveHighlightStart;
            CoroutineManager.DelayUntil(() => m_StartButton.Live() is not { IsInteractable: false }, () =>
            {
                if (m_StartButton.Live() is { } ready) m_PBFTUEMenuState.HighLightUIButton(true, ready.Object);
            });
        });
    }

    void RemoveHighlightStart()
    {
        if (m_WaitingRoomMenuState != null) m_WaitingRoomMenuState.OnExitState -= RemoveHighlightStart;
        if (m_StartButton != null) m_StartButton.Clicked -= RemoveHighlightStart;
        (m_WaitingRoomMenuState, m_StartButton) = (null, null);
        m_PBFTUEMenuState.HighLightUIButton(false, null);
    }

    void NewVoduzSpawned(VoduzNetworker avatar)
    {
        if (avatar.ControllerPilot == EPBControllerPilot.InputBot) ChangeBotWeapon(avatar);
        else if (m_UserPlayer == null)
        {
            m_UserPlayer = avatar;
            avatar.OnUltimateUse += UltimateUsed;
            m_PBFTUEMenuState.ClearCorner();
        }
    }

    /// <summary>The screen before the fight shows what his rivals will carry.</summary>
    static void ArmBots()
    {
        foreach (var seat in NetworkPlayerStatus.GetAllNetworkPlayerStatus())
            if (seat.IsBot) seat.Weapon = c_BotWeapon;
    }

    static void ChangeBotWeapon(VoduzNetworker bot)
    {
        bot.Weapon = c_BotWeapon;
        // The results show the weapon of the seat.
        if (bot.NetworkPlayerStatus is { } seat) seat.Weapon = c_BotWeapon;
    }

    void GameStart()
    {
        PBPlayAppState.OnGameStart -= GameStart;
        m_HasBegun = true;
        Say(s_GameStart);
    }

    void UltimateUsed()
    {
        m_KnowsUltimate = true;
        m_ShouldHighlightUltimate = false;
        m_PBFTUEMenuState.HighlightUltimate(false);
    }

    void OnGameEnd()
    {
        m_KnowsUltimate = true;
        m_ShouldHighlightUltimate = false;
        m_PBFTUEMenuState.HighlightUltimate(false);
        if (m_Speech == null) return;
        m_Speech.Stop();
        EndSpeech();
    }

    void PauseGame()
    {
        UnitNetworker.StopAll();
        PBLevelFTUEManager.Listen(true);
        NetworkTimer.Instance.Live()?.PauseTimer(true);
        PBFTUEManager.IsGamePaused = true;
        m_PBFTUEMenuState.HighlightUltimate(false);
    }

    void ResumeGame()
    {
        // Nobody moves any more after the end.
        if (!IsGameOver) UnitNetworker.ResumeAll();
        PBLevelFTUEManager.Listen(false);
        NetworkTimer.Instance.Live()?.PauseTimer(false);
        PBFTUEManager.IsGamePaused = false;
        if (m_ShouldHighlightUltimate) m_PBFTUEMenuState.HighlightUltimate(true);
    }

    /// <summary>The player does not want to skip. What he was being told still comes first.</summary>
    void GoOn()
    {
        if (m_Speech == null) ResumeGame();
    }

    void Say(FTUEInstructionData[] instructions)
    {
        if (m_PBFTUEMenuState.InstructionRenderer == null || IsGameOver) return;
        PauseGame();
        m_PBFTUEMenuState.ShowDarkOverlay();
        m_Speech = new FTUESpeech(m_PBFTUEMenuState, instructions, EndSpeech, hasArrows: false);
        m_Speech.Begin();
    }

    void EndSpeech()
    {
        m_Speech = null;
        m_PBFTUEMenuState.HideDarkOverlay();
        m_PBFTUEMenuState.HideInstruction(ResumeGame);
    }

    static FTUEInstructionData[] Tell(params string[] keys) => [.. keys.Select(static key => new FTUEInstructionData(key, EFTUELocalizationKey.GameVSBot))];
}
