/*
 * Plays a memory game of swipes. StartEvent draws the row of gestures, the first single tap starts
 * ShowSequence, and its end opens the answers through CanSwipe. OnAction then compares each swipe
 * with the gesture at m_CurrentGestureId: a match runs GoToNextGesture, a mistake runs LoseHp.
 * CanSwipe is the lock between these steps, shut while a result is being shown and opened again by
 * an animation or feedback callback. GameOver is reached after the last right answer or when
 * m_NbHp falls to 0.
 */
using System.Collections;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Motion;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>The creature shows a row of arrows, one after the other; then they are repeated. One mistake is forgiven.</summary>
public sealed class SwipeQTE : QuickTimeEvent
{
    const int c_MaxNbHp = 2;
    const float c_DisplayAnswerTime = 1.2f, c_Confirm = 0.1f;
    const string c_IconScale = "IconScale", c_ImpactEffectAnimation = "ImpactEffect";

    SceneObject m_SwipeIcon = null!, m_Arrow = null!, m_StartIcon = null!, m_QuestionIcon = null!, m_QuestionText = null!, m_QuestionArrow = null!, m_ImpactEffect = null!;
    TQFeedbacks? m_ErrorFeedback;
    FeedbackFill? m_HealthBar;
    EFiringGesture[] m_Gestures = [];
    int m_CurrentGestureId, m_NbHp = c_MaxNbHp;
    bool m_HasDisplayedSequence;
    /// <summary>
    /// Holds whichever coroutine was started last. ShowSequence has already opened the answers when
    /// GoToNextGesture takes its place here.
    /// </summary>
    Routine? m_Showing;

    /// <summary>An answer is waited for.</summary>
    public bool CanSwipe { get; private set; }

    /// <summary>The arrows to repeat, in their order.</summary>
    public IReadOnlyList<EFiringGesture> Gestures => m_Gestures;

    public bool IsPerfect() => m_NbHp == c_MaxNbHp;

    /// <summary>
    /// Needs a row from StartEvent; until then m_Gestures is empty and the index throws.
    /// </summary>
    public bool CheckSolution(EFiringGesture gesture) => m_Gestures[m_CurrentGestureId] == gesture;

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        base.StartEvent(difficulty);
        SessionTime = Rules.Swipe_SessionsTimes[(int)difficulty];
        m_Gestures = InitializeRandomGestures(Rules.Swipe_SwipesCounts[(int)difficulty]);
        foreach (var face in Object.FindAll("BuddyIcon")) Capture.ShowBuddy(face.Get<Area>());
        Capture.Frame(Capture.EShot.Sides);
    }

    /// <summary>None follows on itself.</summary>
    public static EFiringGesture[] InitializeRandomGestures(int length)
    {
        var gestures = new EFiringGesture[length];
        for (int i = 0; i < length; i++)
        {
            // The + 1 on the upper bound lets DownMove be drawn as well.
            gestures[i] = (EFiringGesture)Lehmer.Range((int)EFiringGesture.LeftMove, (int)EFiringGesture.DownMove + 1);
            // A repeat moves on to the next direction and wraps at the end. With LeftMove as 1 and
            // DownMove as 4, a second 2 becomes 2 % 4 + 1 = 3 and a second 4 becomes 4 % 4 + 1 =
            // 1. Two equal neighbours would turn the arrow to the same angle, and the change would
            // be hard to see.
            if (i > 0 && gestures[i] == gestures[i - 1]) gestures[i] = (EFiringGesture)((int)gestures[i] % (int)EFiringGesture.DownMove + 1);
        }
        return gestures;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_SwipeIcon, "SwipeIconTemplate", setActive: false);
        // Searched for below m_SwipeIcon, so that one has to be found first.
        FindGameObject(out m_Arrow, "Arrow", root: m_SwipeIcon);
        FindGameObject(out m_StartIcon, "StartIconTemplate", setActive: true);
        FindGameObject(out m_QuestionIcon, "QuestionIconTemplate", setActive: false);
        FindGameObject(out m_QuestionText, "QuestionText");
        FindGameObject(out m_QuestionArrow, "QuestionArrow", setActive: false);
        FindGameObject(out m_ImpactEffect, "ImpactEffect", setActive: false);
        m_ErrorFeedback = m_QuestionIcon.Live()?.Get<TQFeedbacks>();
        m_HealthBar = m_QuestionIcon.Live()?.Get<FeedbackFill>();
        // After a mistake the lock opens when the feedback has played out. Without a feedback
        // component LoseHp leaves it open.
        if (m_ErrorFeedback != null) m_ErrorFeedback.OnTotalComplete += () => CanSwipe = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The coroutines work on scene objects of this game, so they must not outlive it.
        CoroutineManager.StopCoroutine(m_Showing);
    }

    protected override void OnAction(EFiringGesture gesture)
    {
        // m_HasDisplayedSequence lets the row be shown once; later taps fall through and do
        // nothing.
        if (gesture == EFiringGesture.SingleTap && !m_HasDisplayedSequence)
        {
            m_HasDisplayedSequence = true;
            m_Showing = CoroutineManager.StartCoroutine(ShowSequence(), owner: this);
        }
        else if (gesture is >= EFiringGesture.LeftMove and <= EFiringGesture.DownMove && CanSwipe)
        {
            // The swipe is judged before the index moves, so GoToNextGesture still finds the
            // answered gesture at m_CurrentGestureId.
            if (CheckSolution(gesture)) m_Showing = CoroutineManager.StartCoroutine(GoToNextGesture(), owner: this);
            else LoseHp();
        }
    }

    IEnumerator ShowSequence()
    {
        m_StartIcon.SetActive(false);
        m_SwipeIcon.SetActive(true);
        foreach (var gesture in m_Gestures)
        {
            m_Arrow.LocalAngles = new(0, 0, GetZEulerAngle(gesture));
            Play(EFmodEvent.Capture_QTE_QTEBlip);
            AnimActivator.PlayAnimations(m_SwipeIcon, c_IconScale);
            // Each call counts down its own copy of the seconds, so every arrow gets the full 1.2:
            // a row of 4 takes about 4.8 seconds of play.
            yield return Seen(c_DisplayAnswerTime);
        }
        m_SwipeIcon.SetActive(false);
        m_QuestionIcon.SetActive(true);
        CanSwipe = true;
    }

    /// <summary>So many seconds, not counting those in which a pop-up lies over it.</summary>
    static Wait Seen(float seconds) => Wait.Until(() => QTEInput.IsPlayed && (seconds -= TimeModule.UnscaledDeltaTime) <= 0);

    IEnumerator GoToNextGesture()
    {
        // Shut first, so that a quick second swipe isn't judged against the gesture just answered.
        CanSwipe = false;
        m_QuestionArrow.LocalAngles = new(0, 0, GetZEulerAngle(m_Gestures[m_CurrentGestureId]));
        ShowAnswer(true);
        m_ImpactEffect.SetActive(true);
        Play(EFmodEvent.Capture_QTE_QTECorrectAnswer);
        AnimActivator.PlayAnimations(m_ImpactEffect, c_ImpactEffectAnimation);
        yield return Wait.RealSeconds(c_Confirm);
        // With 3 gestures the indices run from 0 to 2, so the right answer at 2 wins. Leaving here
        // keeps the index inside the array and CanSwipe false.
        if (m_CurrentGestureId == m_Gestures.Length - 1)
        {
            AnimActivator.PlayAnimations(m_QuestionIcon, c_IconScale, mirrored: true);
            GameOver(win: true, IsPerfect());
            yield break;
        }
        ShowAnswer(false);
        m_CurrentGestureId++;
        // Opens the answers when the icon has finished its animation, by which time the index
        // already points to the next gesture.
        AnimActivator.PlayAnimations(m_QuestionIcon, c_IconScale, onEndAnimation: () => CanSwipe = true);
    }

    void ShowAnswer(bool show)
    {
        m_QuestionText.SetActive(!show);
        m_QuestionArrow.SetActive(show);
    }

    /// <summary>The same arrow is asked for again.</summary>
    void LoseHp()
    {
        m_NbHp--;
        // m_CurrentGestureId stays as it is, which is why the same arrow is due again.
        CanSwipe = m_ErrorFeedback == null;
        // The cast prevents an integer division: after one mistake 1 / 2 gives 0.5, not 0.
        if (m_HealthBar != null) m_HealthBar.Destination = (float)m_NbHp / c_MaxNbHp;
        Play(EFmodEvent.Capture_QTE_QTEWrongAnswer);
        m_ErrorFeedback.Live()?.PlayFeedbacks();
        if (m_NbHp < 1) GameOver(win: false, perfect: false);
    }

    /// <summary>Of an arrow that points to the left.</summary>
    static float GetZEulerAngle(EFiringGesture gesture) => gesture switch
    {
        EFiringGesture.LeftMove => 0,
        EFiringGesture.RightMove => 180,
        EFiringGesture.UpMove => 270,
        EFiringGesture.DownMove => 90,
        _ => -1,
    };
}
