/*
 * Judges one tap against a goal on a bar. StartEvent picks the goal and lays out its zones, and
 * UpdateEvent moves the cursor to GetProgressRatio. The first single tap ends the game, hit or
 * miss, and is judged by that same ratio, so picture and verdict agree.
 */
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>The net sweeps along a bar, faster and faster: tap while it is over the creature.</summary>
public sealed class TimingBar : QuickTimeEvent
{
    const float c_StartGoalPos = 0.4f, c_EndGoalPos = 0.8f, c_PerfectGoalZone = 0.03f;

    Area m_ZoneGoal = null!, m_ZonePerfect = null!, m_Cursor = null!, m_Face = null!;
    float m_GoalTolerence;

    /// <summary>The goal's middle, 0 to 1 along the bar.</summary>
    public float SelectedGoal { get; private set; }

    /// <summary>Where the net is.</summary>
    public float GetProgressRatio() => MathF.Pow(Math.Min(ProgressTime / SessionTime, 1), 3);

    public bool IsSuccess() => IsWithin(m_GoalTolerence);
    /// <summary>
    /// Tested apart from IsSuccess: a perfect tap is sure to be a success as long as the tolerance
    /// is at least 0.03.
    /// </summary>
    public bool IsPerfect() => IsWithin(c_PerfectGoalZone);

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        base.StartEvent(difficulty);
        (SessionTime, m_GoalTolerence) = (Rules.TimingBar_SessionsTimes[(int)difficulty], Rules.TimingBar_GoalsTolerences[(int)difficulty]);
        // The ratio is the cube of the time share, so half the session brings the net to just
        // 0.125. It meets a goal at 0.4 after about 74 percent of the time, and one at 0.8 after
        // about 93 percent.
        SelectedGoal = Lehmer.Range(c_StartGoalPos, c_EndGoalPos);
        Span(m_ZoneGoal, SelectedGoal, m_GoalTolerence);
        Span(m_ZonePerfect, SelectedGoal, c_PerfectGoalZone);
        Span(m_Face, SelectedGoal, 0);
        Capture.ShowBuddy(m_Face);
        // Needs SessionTime, by which the ratio is divided, so it follows the assignment above.
        SetCursorPosition();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_ZoneGoal, "ZoneGoal");
        FindComponent(out m_ZonePerfect, "ZonePerfect");
        FindComponent(out m_Cursor, "Cursor");
        FindComponent(out m_Face, "Face");
    }

    protected override void UpdateEvent(float deltaTime)
    {
        base.UpdateEvent(deltaTime);
        SetCursorPosition();
    }

    protected override void OnAction(EFiringGesture gesture)
    {
        if (gesture == EFiringGesture.SingleTap) GameOver(IsSuccess(), IsPerfect());
    }

    void SetCursorPosition() => Span(m_Cursor, GetProgressRatio(), 0);

    /// <summary>
    /// Both ends count: a goal of 0.6 with a tolerance of 0.1 accepts 0.5 to 0.7.
    /// </summary>
    bool IsWithin(float tolerance) => GetProgressRatio() is var at && at >= SelectedGoal - tolerance && at <= SelectedGoal + tolerance;

    /// <summary>Its height stays.</summary>
    static void Span(Area? area, float middle, float reach)
    {
        // A reach of 0 puts both anchors on one spot, leaving the width to the object itself.
        if (area != null) (area.AnchorMin, area.AnchorMax) = (area.AnchorMin with { X = middle - reach }, area.AnchorMax with { X = middle + reach });
    }
}
