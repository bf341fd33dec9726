using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Bodies.Panels;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;
using PawBrawl.Modes.ActionWorld.Wild;

namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>Catching a wild buddy. A second one is left alone meanwhile.</summary>
public sealed class CaptureSubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Capture)
{
    (IReadOnlyList<ECaptureQTE> Games, EDifficultyQTE Difficulty)? m_Debug;
    Capture? m_Capture;

    static ActionWorldGameUI? Screen => ActionWorldGameManager.Instance.Live()?.ActionWorldGameUI;

    public BuddyManager? BuddyToCapture { get; private set; }

    public void StartCapture(BuddyManager buddy)
    {
        if (BuddyToCapture != null || !VoduzManager.CanRunCapture(buddy)) return;
        BuddyToCapture = buddy;
        ChangeTo(EActionWorldSubState.Capture);
    }

    /// <summary>For developers: with these games only.</summary>
    public void StartCaptureDebug(BuddyManager buddy, IReadOnlyList<ECaptureQTE> games, EDifficultyQTE difficulty)
    {
        if (BuddyToCapture != null || !VoduzManager.CanRunCapture(buddy)) return;
        m_Debug = (games, difficulty);
        VoduzManager.FireCapture(buddy);
    }

    /// <summary>For developers: somebody of this land appears before the player, who catches him by this game.</summary>
    public void CatchBuddiesDebug(ECaptureQTE game, EDifficultyQTE difficulty)
    {
        if (BuddyToCapture == null && VoduzManager.Player.Live() is { StateMachine.TopStateReference: EVoduzState.Controllable } player && WildBuddySpawner.SpawnBefore(player) is { } buddy)
            StartCaptureDebug(buddy, [game], difficulty);
    }

    public void StopCapture() => ChangeTo(EActionWorldSubState.Exploration);

    public override void Enter()
    {
        PlayMusic(EFmodEvent.BackgroundMusic_CaptureMusic1);
        base.Enter();
        if (BuddyToCapture.Live() is not { } buddy)
        {
            TQLog.Error("BuddyToCapture is null, please use CaptureSubState.StartCapture() to start the capture");
            return;
        }
        BuddyStats.OrderUnfocus();
        VoduzManager.Player!.StartCapture();
        RunCapture(buddy);
    }

    public override void Exit()
    {
        PlayMusic(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
        base.Exit();
        m_Capture.Live()?.Object.Destroy();
        (BuddyToCapture, m_Debug, m_Capture) = (null, null, null);
        Screen.Live()?.ShowExplorationScreen();
    }

    void RunCapture(BuddyManager buddy)
    {
        var difficulty = buddy.Stats!.GetQTEDifficulty();
        if (ActionWorldGameManager.Instance is { CaptureQTE: not ECaptureQTE.None and var only }) m_Debug ??= ([only], difficulty);
        bool isImpossible = m_Debug == null && difficulty == EDifficultyQTE.Impossible;
        if (Screen.Live()?.ShowCaptureScreen(isImpossible) is not { } screen)
        {
            TQLog.Error("There is no screen to catch with");
            VoduzManager.FireCaptureEnd();
            return;
        }
        m_Capture = new SceneObject(nameof(Capture)).Add<Capture>();
        if (m_Debug is { } debug) m_Capture.InitializeDebug(buddy, screen, debug.Games, debug.Difficulty);
        else m_Capture.Initialize(buddy, screen, isImpossible);
    }
}
