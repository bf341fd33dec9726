/*
 * Counts taps against a goal until the time runs out. StartEvent sets the goal and leaves the game
 * waiting; the first gesture calls StartGame, and a single tap lowers TappingLeft. Apart from that
 * count, m_Taps is a fading measure of tapping speed, raised in OnAction and lowered in UpdateUI,
 * which drives the outer circle and the pitch of the tap sound. The result is decided in
 * GameTimeOut, so extra taps can still spoil a flawless score.
 */
using System.Globalization;
using System.Numerics;
using PawBrawl.App.Timing;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>So many taps before the time is up; exactly so many are flawless.</summary>
public sealed class TappingQTE : QuickTimeEvent
{
    const float c_OuterCircleMinScale = 0.5f, c_OuterCircleMaxScale = 1.5f, c_OuterCircleSteps = 0.03f;
    const float c_TapsDecreaseRate = 0.05f, c_TapsDecreaseCoef = 0.9f, c_TapsIncrease = 1.2f, c_TapVelocityPitchCoef = 5;
    const float c_WavesMinScale = 0.2f, c_WavesMaxScale = 3.4f, c_WavesSpeedScale = 1.5f;
    const float c_TapSpreadX = 300, c_TapSpreadY = 100, c_TapTurn = 15;
    const string c_TapPath = "Capture/QuickTimeEvents/Tap", c_TagLeft = "tag-sun", c_TagDone = "tag-leaf", c_TagTooMany = "tag-coral";

    SceneObject m_UITappingLayout = null!, m_UIBuddyImage = null!, m_UIMiniBuddyLayout = null!, m_UISplash = null!, m_UIWaves = null!, m_UIOuterCircle = null!;
    Text m_UITappingCounter = null!;
    Image? m_UICounterTag;
    Slider m_UISlider = null!;
    /// <summary>
    /// Starts at the smallest scale, which is the size that UpdateUI wants when m_Taps is 0.
    /// </summary>
    float m_Taps, m_TapDecreaseTimer = c_TapsDecreaseRate, m_PreviousScale = c_OuterCircleMinScale;

    /// <summary>Below 0 when there were more than asked for.</summary>
    public int TappingLeft { get; private set; }

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        m_UISplash.SetActive(false);
        base.StartEvent(difficulty);
        // Set after the base call, so that the game waits for StartGame whatever the base has left
        // here.
        IsStarted = false;
        TappingLeft = Rules.Tapping_Goals[(int)difficulty];
        ShowTappingLeft();
        SessionTime = Rules.Tapping_SessionTimes[(int)difficulty];
        Capture.ShowBuddy(m_UIBuddyImage.Get<Area>());
        Capture.ShowBuddy(Object.Find("MiniBuddyLogo").Live()?.Get<Area>());
        Capture.Frame(Capture.EShot.Sides);
        // Each call adds the handler once more, so call StartEvent once per instance.
        OnTimeOut += GameTimeOut;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_UITappingLayout, "ContentLayout");
        FindGameObject(out m_UIBuddyImage, "BuddyLogo", setActive: false);
        FindGameObject(out m_UIMiniBuddyLayout, "MiniBuddyLayout");
        FindGameObject(out m_UISplash, "Splash");
        FindGameObject(out m_UIWaves, "Waves");
        FindGameObject(out m_UIOuterCircle, "OuterCircle");
        // The coloured tag is the image on the counter's parent; without one the number is shown
        // uncoloured.
        if (FindComponent(out m_UITappingCounter, "TappingCounter")) m_UICounterTag = m_UITappingCounter.Object.Parent!.Get<Image>();
        if (FindComponent(out m_UISlider, "TimeLeftSlider")) m_UISlider.SetSilently(1);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Runs from OnUpdate rather than UpdateEvent because the waves belong to the time before
        // StartGame, which hides them.
        AnimateWaves();
    }

    protected override void OnAction(EFiringGesture gesture)
    {
        // Whatever the gesture, it starts the game, but a single tap is needed to count. A single
        // tap that starts the game is counted too.
        if (!IsStarted) StartGame();
        if (gesture != EFiringGesture.SingleTap) return;
        m_UISplash.SetActive(true);
        // The object may be gone when the animation ends, hence Live() in the callback.
        AnimActivator.PlayAnimations(m_UISplash, "SplashEffect", onEndAnimation: () => m_UISplash.Live()?.SetActive(false));
        AnimActivator.PlayAnimations(m_UISplash, "SplashBump");
        AnimActivator.PlayAnimations(m_UITappingLayout, "ContentBump");
        AnimActivator.PlayAnimations(m_UITappingLayout, "OuterCircleBump");
        // Comes before m_Taps is raised, so the sound follows the speed up to this tap: the first
        // one plays with 0 / 5 = 0.
        TapEffect();
        TappingLeft--;
        ShowTappingLeft();
        if (TappingLeft < 0) Play(EFmodEvent.Capture_QTE_QTESquash);
        m_Taps += c_TapsIncrease;
    }

    protected override void UpdateEvent(float deltaTime)
    {
        base.UpdateEvent(deltaTime);
        // The base call may have ended the game; going on would overwrite the slider that
        // GameTimeOut has set to 0.
        if (IsOver) return;
        UpdateUI(deltaTime);
        // Runs from full to empty: 3 of 10 seconds leave 0.7.
        m_UISlider.SetSilently(1 - ProgressTime / SessionTime);
    }

    void StartGame()
    {
        m_UIBuddyImage.SetActive(true);
        m_UIWaves.SetActive(false);
        AnimActivator.PlayAnimations(m_UIMiniBuddyLayout, "MiniBuddyOut", onEndAnimation: () => m_UIMiniBuddyLayout.Live()?.SetActive(false));
        AnimActivator.PlayAnimations(m_UIBuddyImage, "BuddyIn");
        IsStarted = true;
        Play(EFmodEvent.Capture_QTE_QTEBigButton);
    }

    /// <summary>Whoever wants it flawless must see when to stop.</summary>
    void ShowTappingLeft()
    {
        // With a goal of 10, the twelfth tap makes TappingLeft -2, which is shown as "+2".
        m_UITappingCounter.Value = (TappingLeft < 0 ? "+" : "") + Math.Abs(TappingLeft).ToString(CultureInfo.InvariantCulture);
        if (m_UICounterTag != null) m_UICounterTag.Style = TappingLeft > 0 ? c_TagLeft : TappingLeft == 0 ? c_TagDone : c_TagTooMany;
    }

    /// <summary>They run outwards until somebody taps.</summary>
    void AnimateWaves()
    {
        if (m_UIWaves.Live() is not { ActiveInHierarchy: true } waves) return;
        float scale = waves.LocalScale.X;
        // Grows by a share of its size, so the wave speeds up as it widens: from 0.2 to 3.4 takes
        // about 1.9 seconds, then it starts again small.
        waves.LocalScale = scale > c_WavesMaxScale ? new Vector3(c_WavesMinScale) : waves.LocalScale * (1 + c_WavesSpeedScale * TimeModule.UnscaledDeltaTime);
    }

    /// <summary>The circle swells with the taps and shrinks when they slow down.</summary>
    void UpdateUI(float deltaTime)
    {
        // One tap adds 1.2 × 0.03 = 0.036 to the scale. The upper limit is reached when m_Taps is
        // about 33.
        float wanted = Math.Clamp(c_OuterCircleMinScale + c_OuterCircleSteps * m_Taps, c_OuterCircleMinScale, c_OuterCircleMaxScale);
        // The weight belongs to the older scale: in a frame of 0.016 seconds, 98.4 percent of the
        // result is the wanted size.
        m_UIOuterCircle.LocalScale = new(float.Lerp(wanted, m_PreviousScale, Math.Clamp(deltaTime, 0, 1)));
        m_TapDecreaseTimer -= deltaTime;
        // Fades at most once a call, so frames longer than 0.05 seconds make it fade more slowly.
        if (m_TapDecreaseTimer > 0) return;
        m_TapDecreaseTimer = c_TapsDecreaseRate;
        m_PreviousScale = m_UIOuterCircle.LocalScale.X;
        // Multiplying alone would not get to 0, so values up to 1 are dropped: 1.2 goes to 1.08,
        // 0.972 and then 0.
        m_Taps = m_Taps > 1 ? m_Taps * c_TapsDecreaseCoef : 0;
    }

    void TapEffect()
    {
        var tap = Capture.CreateFX(c_TapPath, default, c_TapTurn, c_TapSpreadX, c_TapSpreadY);
        if (tap.Live()?.GetBelow<Text>() is { } text) text.Value = Localization.GetLocalizedText("BuddyTapEffect");
        AnimActivator.PlayAnimations(tap, "Forward");
        Play(EFmodEvent.Capture_QTE_QTEButton, "QTEButtonVelocity", Math.Clamp(m_Taps / c_TapVelocityPitchCoef, 0, 1));
    }

    void GameTimeOut()
    {
        m_UISlider.SetSilently(0);
        // With a goal of 20, 19 taps lose, 20 win flawlessly and 23 win without being flawless.
        bool win = TappingLeft < 1;
        GameOver(win, TappingLeft == 0, win ? "BuddyWin" : "BuddyLose", m_UIBuddyImage);
    }
}
