/*
 * Judges one tap by how far a swinging hoop is open. StartEvent derives two nested zones from the
 * tolerance, draws them and places the game over the creature. UpdateEvent then turns m_Timer into
 * CurrentRatio, redraws the hoop and follows the creature on the screen. A single tap ends the
 * game, with IsSuccess and IsPerfect both reading CurrentRatio.
 */
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>A hoop opens and closes around the creature itself: tap when it meets the ring there.</summary>
public sealed class TimingCircle : QuickTimeEvent
{
    const float c_CircleGoalRatio = 0.4f, c_CircleCursorThickness = 0.03f, c_StartMinRatio = 0, c_StartMaxRatio = 0.9f;

    /// <summary>Units from the creature's feet to its middle.</summary>
    const float c_Middle = 0.55f;

    /// <summary>Of the hoop, by how open it is.</summary>
    [Setting] Curve m_ThicknessCurveMultiplicator = Curve.Line(1, 1);

    Ring m_CircleCursorImg = null!, m_CircleGoalImg = null!, m_CircleToleranceOutImg = null!, m_CircleGoalZoneImg = null!;
    Area m_CircleBackground = null!;
    /// <summary>
    /// The speed is in radians a second, as m_Timer is fed to a sine; StartEvent replaces the 2.
    /// </summary>
    float m_CircleGoalZoneRatio, m_CircleToleranceRatio, m_CircleSpeed = 2, m_Timer;

    /// <summary>How far the hoop is open, 0 to 1.</summary>
    public float CurrentRatio { get; private set; }

    /// <summary>Where a tap is best.</summary>
    public float SelectedGoal => (c_CircleGoalRatio + m_CircleGoalZoneRatio) / 2;

    /// <summary>
    /// With a tolerance of 0.05 the outer limit is 0.4 + 2 × 0.05 = 0.5. Widened by the hoop's 0.03
    /// on both sides, 0.37 to 0.53 succeeds.
    /// </summary>
    public bool IsSuccess() => IsInsideCircleRatio(c_CircleGoalRatio, m_CircleToleranceRatio);
    /// <summary>
    /// Shares its lower limit with IsSuccess and ends one tolerance earlier: with 0.05, 0.37 to
    /// 0.48 is perfect.
    /// </summary>
    public bool IsPerfect() => IsInsideCircleRatio(c_CircleGoalRatio, m_CircleGoalZoneRatio);

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        base.StartEvent(difficulty);
        float tolerance = Rules.TimingCircle_GoalsTolerences[(int)difficulty];
        (SessionTime, m_CircleSpeed) = (Rules.TimingCircle_SessionsTimes[(int)difficulty], Rules.TimingCircle_Speed[(int)difficulty]);
        (m_CircleGoalZoneRatio, m_CircleToleranceRatio) = (c_CircleGoalRatio + tolerance, c_CircleGoalRatio + 2 * tolerance);
        // Reads the two ratios set above, so it can't be moved before them.
        InitializeCircles(tolerance);
        Capture.Frame(Capture.EShot.Buddy);
        StandAroundBuddy();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_CircleCursorImg, "CircleCursor");
        FindComponent(out m_CircleGoalImg, "CircleGoal");
        FindComponent(out m_CircleToleranceOutImg, "CircleToleranceOut");
        FindComponent(out m_CircleGoalZoneImg, "CircleGoalZone");
        FindComponent(out m_CircleBackground, "CircleBackground");
    }

    protected override void UpdateEvent(float deltaTime)
    {
        base.UpdateEvent(deltaTime);
        m_Timer += m_CircleSpeed * deltaTime;
        // Brings the sine from -1..1 to 0..1: a timer of 0 gives 0.5, and a quarter turn gives 1.
        // At speed 2 the hoop opens and closes once in about 3.14 seconds.
        CurrentRatio = (MathF.Sin(m_Timer) + 1) / 2;
        // The curve changes the drawn thickness alone; taps are judged with the plain constant.
        SetCircleImage(m_CircleCursorImg, CurrentRatio, m_ThicknessCurveMultiplicator.At(CurrentRatio) * c_CircleCursorThickness);
        // Repeated with each update, since the creature or the camera may have moved.
        StandAroundBuddy();
    }

    protected override void OnAction(EFiringGesture gesture)
    {
        if (gesture == EFiringGesture.SingleTap) GameOver(IsSuccess(), IsPerfect());
    }

    /// <summary>The hoop itself is as wide as this on both sides.</summary>
    bool IsInsideCircleRatio(float min, float max) => CurrentRatio >= min - c_CircleCursorThickness && CurrentRatio <= max + c_CircleCursorThickness;

    void InitializeCircles(float tolerance)
    {
        CurrentRatio = Lehmer.Range(c_StartMinRatio, c_StartMaxRatio);
        SetCircleImage(m_CircleCursorImg, CurrentRatio, c_CircleCursorThickness);
        SetCircleImage(m_CircleGoalImg, c_CircleGoalRatio, c_CircleCursorThickness);
        if (m_CircleBackground != null) m_CircleBackground.Object.LocalScale = new(c_CircleGoalRatio);
        SetCircleImage(m_CircleGoalZoneImg, m_CircleGoalZoneRatio, tolerance);
        SetCircleImage(m_CircleToleranceOutImg, m_CircleToleranceRatio, tolerance);
    }

    static void SetCircleImage(Ring? ring, float ratio, float thickness)
    {
        if (ring != null) (ring.Ratio, ring.Thickness) = (ratio, thickness);
    }

    void StandAroundBuddy()
    {
        // Without a creature, a camera or a parent area the game stays where it is.
        if (Capture.Buddy.Live() is not { } buddy || CameraManager.Camera is not { } camera || Get<Area>() is not { Parent: { } around } area) return;
        var seen = camera.WorldToScreen(buddy.Object.Position + new System.Numerics.Vector3(0, c_Middle, 0));
        // How far it can move from the middle before leaving its parent: 400 wide inside 1000
        // gives 300 to either side.
        var reach = (around.Rect.Size - area.Rect.Size) / 2;
        var place = CanvasUtility.ScreenToCanvasPosition(around, new(seen.X, seen.Y));
        // Abs keeps the lower limit below the upper one when the area is larger than its parent:
        // 1200 inside 1000 gives -100, used as -100 to 100.
        area.AnchoredPosition = System.Numerics.Vector2.Clamp(place, -System.Numerics.Vector2.Abs(reach), System.Numerics.Vector2.Abs(reach));
    }
}
