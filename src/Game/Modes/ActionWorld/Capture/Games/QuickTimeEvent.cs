using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Input;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.UI.Motion;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>
/// Base of the small games by which a creature is caught. The world around nearly stands still, so they run on real time.
/// What is won counts at once; the game leaves when the player has seen the result.
/// </summary>
public abstract class QuickTimeEvent : TQBehaviour
{
    const string c_PathGood = "Capture/Good", c_PathMissed = "Capture/Missed", c_PathPerfect = "Capture/Perfect";
    const string c_PathStarGoodTrail = "Capture/StarGoodTrail", c_PathStarPerfectTrail = "Capture/StarPerfectTrail", c_StarBump = "StarBump";
    const int c_NbPerfectStar = 10, c_NBGoodStar = 5;
    const float c_WaitTimeBetweenGameOverAndRealExit = 0.8f, c_LongestCelebration = 4, c_StarsApart = 0.07f;

    static readonly ClimbingSound s_Star = new(EFmodEvent.Capture_QTE_QTEStar, c_NbPerfectStar);
    static readonly Vector2 s_ResultPlace = new(100, -300);

    bool m_Updated = true, m_GameOver, m_Win;
    float m_AlternatorValue = 1, m_ProgressTimeAfterGameOver, m_Celebrated;

    /// <summary>Raised when it leaves; true for a flawless one.</summary>
    public event Action<bool>? OnSuccess;
    public event Action? OnFail;

    /// <summary>At each end of the session's time.</summary>
    protected event Action? OnTimeOut;

    [NotSetting] public Capture Capture { get; set; } = null!;

    /// <summary>Its clock runs.</summary>
    public bool IsStarted { get; protected set; }

    /// <summary>Nothing that the player does counts any more.</summary>
    public bool IsOver => !m_Updated;

    protected EDifficultyQTE Difficulty { get; private set; }
    protected QuickTimeEventsRSD Rules => QuickTimeEventsRSD.Instance;

    /// <summary>At the end of its time a game begins anew, backwards and forwards, instead of being lost.</summary>
    protected bool IsLooping { get; set; } = true;

    /// <summary>Seconds.</summary>
    protected float SessionTime { get; set; } = 1;
    protected float ProgressTime { get; set; }

    public virtual void StartEvent(EDifficultyQTE difficulty)
    {
        (IsStarted, ProgressTime, Difficulty) = (true, 0, difficulty);
        Capture.CaptureUI.QTEInput.OnAction += OnAction;
        Play(EFmodEvent.Capture_QTE_QTEInit);
    }

    /// <summary>Only the first result counts.</summary>
    /// <param name="perfect">Of a win.</param>
    /// <param name="animation">Played on the target, if both are given.</param>
    public void GameOver(bool win, bool perfect, string animation = "", SceneObject? target = null)
    {
        if (!m_Updated) return;
        (m_Updated, m_Win, IsPerfectWin) = (false, win, win && perfect);
        Capture.CaptureUI.QTEInput.OnAction -= OnAction;
        if (win)
        {
            Capture.AddCapturePointDamage(IsPerfectWin);
            Capture.ActiveLifeBarUIFeedback(IsPerfectWin);
        }
        else EndQTE();
        if (animation.Length > 0 && target != null) AnimActivator.PlayAnimations(target, animation);
        GenerateGameOverInfo();
    }

    /// <summary>The result has been seen; it leaves soon.</summary>
    public void EndQTE() => m_GameOver = true;

    protected bool IsPerfectWin { get; private set; }

    protected virtual void OnAction(EFiringGesture gesture) { }

    /// <summary>Each frame between its start and its result.</summary>
    protected virtual void UpdateEvent(float deltaTime)
    {
        ProgressTime += deltaTime * m_AlternatorValue;
        if (!IsTimeOut()) return;
        OnTimeOut?.Invoke();
        if (IsLooping) m_AlternatorValue = -m_AlternatorValue;
        else GameOver(win: false, perfect: false);
    }

    protected virtual void ExitQTE()
    {
        if (m_Win) OnSuccess?.Invoke(IsPerfectWin);
        else OnFail?.Invoke();
        Object.Destroy();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!QTEInput.IsPlayed) return;
        if (Main.CanCheatGame()) HandleCheatCodes();
        float delta = TimeModule.UnscaledDeltaTime;
        if (IsStarted && m_Updated) UpdateEvent(delta);
        else if (m_GameOver && (m_ProgressTimeAfterGameOver += delta) > c_WaitTimeBetweenGameOverAndRealExit) ExitQTE();
        else if (IsOver && (m_Celebrated += delta) > c_LongestCelebration) EndQTE();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (Capture.Live()?.CaptureUI.Live()?.QTEInput.Live() is { } input) input.OnAction -= OnAction;
    }

    internal static void Play(Guid sound, string? parameterName = null, object? value = null)
    {
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlaySound(sound, parameterName: parameterName, paramValue: value);
    }

    bool IsTimeOut() => m_AlternatorValue > 0 ? ProgressTime > SessionTime : ProgressTime < 0;

    /// <summary>G wins, flawlessly with Shift; with the right Control it loses. The left one is held for every cheat.</summary>
    void HandleCheatCodes()
    {
        var keys = World.Get<InputDevices>();
        if (!keys.WentDown(EKey.G)) return;
        GameOver(!keys.IsHeld(EKey.RightControl), keys.IsHeld(EKey.LeftShift) || keys.IsHeld(EKey.RightShift));
    }

    void GenerateGameOverInfo()
    {
        Capture.CreateFX(!m_Win ? c_PathMissed : IsPerfectWin ? c_PathPerfect : c_PathGood, s_ResultPlace);
        if (m_Win) CreateStarTrailEffect(IsPerfectWin ? c_PathStarPerfectTrail : c_PathStarGoodTrail, IsPerfectWin ? c_NbPerfectStar : c_NBGoodStar);
        Play(!m_Win ? EFmodEvent.Capture_QTE_QTEFailed : IsPerfectWin ? EFmodEvent.Capture_QTE_QTEPerfect : EFmodEvent.Capture_QTE_QTEGood);
    }

    /// <summary>Stars fly to what the win has taken from the creature's strength.</summary>
    void CreateStarTrailEffect(string path, int count)
    {
        for (int i = 0; i < count; i++) CoroutineManager.DelayRealtime(i * c_StarsApart, s_Star.Play);
        CoroutineManager.DelayRealtime(count * c_StarsApart, static () => Play(EFmodEvent.Capture_QTE_QTEVictory));
        var life = Capture.CaptureUI.LifeBar;
        for (int i = 0; i < count; i++)
        {
            if (Capture.CreateFX(path, s_ResultPlace) is not { } star || star.Get<UIMover>() is not { } mover) continue;
            mover.DoMove(life.GetCurrentFillAmountWorldPos(i, count), spreadFirst: true, _ =>
            {
                life.SetColorFactorLastLifeBar(0);
                AnimActivator.PlayAnimations(star, c_StarBump, onEndAnimation: () =>
                {
                    star.Destroy();
                    EndQTE();
                });
            });
        }
    }
}
