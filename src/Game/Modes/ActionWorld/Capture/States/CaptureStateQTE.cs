/*
 * Runs one quick time event and hands its result to Capture.UpdateState. Enter slows the world,
 * draws a game and starts it; the game's events come back through OnQTESuccess or OnQTEFail to
 * Leave. Exit undoes the slow motion, the hint and the stopped animator. m_Exited ties these
 * together: once it is set, a late event of the game changes nothing.
 */
using PawBrawl.Modes.ActionWorld.Capture.Games;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>A small game, while the world nearly stands still.</summary>
public sealed class CaptureStateQTE(Capture capture) : CaptureState(capture, ECaptureState.QTE)
{
    const float c_CaptureTimeScale = 0.005f, c_DefaultTimeScale = 1, c_MaxSlowMotionTime = 2;
    const string c_Games = "Capture/QuickTimeEvents/";

    /// <summary>
    /// Games not yet drawn in this round. Neither Enter nor Exit empties it, so a round goes on
    /// over several visits.
    /// </summary>
    readonly List<ECaptureQTE> m_QTEList = [];
    ECaptureQTE m_LastLaunchedQTE = ECaptureQTE.None;
    float m_ProgressTime;
    bool m_Exited;

    /// <summary>None once it has left.</summary>
    public QuickTimeEvent? Game { get; private set; }

    public override void Enter()
    {
        base.Enter();
        Capture.SetTimeScale(c_CaptureTimeScale, immediate: false);
        StartMiniGame();
        Play(EFmodEvent.Net_NetSwingPrepare1);
        (m_ProgressTime, m_Exited) = (0, false);
        MicroState = CheckAndStopAnimator;
    }

    public override void Exit()
    {
        base.Exit();
        // Leave has already let go of a game that was played to its end, so this destroys only one
        // that was cut short.
        Game.Live()?.Object.Destroy();
        Game = null;
        m_Exited = true;
        Capture.SetTimeScale(c_DefaultTimeScale, immediate: false);
        Capture.Frame(Capture.EShot.Both);
        Capture.CaptureUI.ShowHint(null);
        Play(EFmodEvent.Net_NetSwing1);
        // CheckAndStopAnimator may have switched it off, and the swing needs it again.
        if (Voduz.Animator.Live() is { } animator) animator.Enabled = true;
    }

    void StartMiniGame()
    {
        var kind = SelectRandomQTE();
        var template = AssetLoader.LoadAsset<SceneObject>(EBundle.ActionWorld, c_Games + kind);
        Game = template.Live()?.Copy(Capture.CaptureUI.Game, keepName: true).Get<QuickTimeEvent>();
        if (!Game.IsValid("CaptureStateQTE.QTE")) return;
        Game.Capture = Capture;
        Game.OnFail += OnQTEFail;
        Game.OnSuccess += OnQTESuccess;
        Game.StartEvent(Capture.Difficulty);
        Capture.CaptureUI.ShowHint(kind);
    }

    /// <summary>Each comes once before any comes again, and never the same twice in a row.</summary>
    ECaptureQTE SelectRandomQTE()
    {
        if (m_QTEList.Count == 0) FillQTEList();
        int drawn = Lehmer.Range(0, m_QTEList.Count);
        m_LastLaunchedQTE = m_QTEList[drawn];
        m_QTEList.RemoveAt(drawn);
        return m_LastLaunchedQTE;
    }

    void FillQTEList()
    {
        var games = Capture.QTEAvailableTab;
        // The last game is left out of the new round, unless it is the only one: leaving it out
        // then would empty the list.
        m_QTEList.AddRange(games.Where(game => games.Count < 2 || game != m_LastLaunchedQTE));
        if (m_QTEList.Count == 0) TQLog.Error("Refilled QTE list dont contain QTE");
    }

    /// <summary>The raised net waits for the end of the game.</summary>
    void CheckAndStopAnimator()
    {
        // Counted in real time: at a scale of 0.005, two seconds of slowed time would last 400
        // real ones.
        if ((m_ProgressTime += RealDelta) <= c_MaxSlowMotionTime) return;
        if (Voduz.Animator.Live() is { } animator) animator.Enabled = false;
        MicroState = null;
    }

    void OnQTESuccess(bool perfect) => Leave(success: true);

    void OnQTEFail()
    {
        // The try is taken off before Leave, so that UpdateState already sees the new count.
        if (!m_Exited) Capture.TryCount--;
        Leave(success: false);
    }

    void Leave(bool success)
    {
        if (m_Exited) return;
        Game = null;
        Capture.UpdateState(success);
    }
}
