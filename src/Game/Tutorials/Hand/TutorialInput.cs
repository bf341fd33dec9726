using System.Collections;
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Tutorials.Hand;

/// <summary>
/// A hand that shows what to do: it taps, drags, or draws eights. Places are in pixels from the window's lower left corner. A hand that
/// does not go on for ever goes when it is done; without an interface there is none, and whoever waits for its end is told at once.
/// </summary>
public sealed partial class TutorialInput : BaseTutorial
{
    public const float c_DefaultDurationBetweenTarget = 0.75f, c_DefaultClickDuration = 0.5f;
    const float c_DirectionReach = 0.3f, c_PointingScale = 0.5f;

    TutorialHand m_Hand = null!;
    TutorialHandTrail m_HandTrail = null!;
    Func<IEnumerator>? m_Movement;

    /// <summary>Where it taps; it stays there wherever that goes.</summary>
    Func<Vector3>? m_Origin;

    static Vector3 ScreenCentre => new(UserInterface.Current!.ScreenSize / 2, 0);

    /// <summary>Taps on a control until it is stopped. It follows the control, and comes from the side where the window has room.</summary>
    /// <param name="above">How far above the control's middle, in units of the interface.</param>
    /// <param name="parent">Hides together with this.</param>
    public static TutorialInput? PointAt(SceneObject target, float above, SceneObject? parent = null)
    {
        if (InstantiateTutorialInput() is not { } hand) return null;
        hand.Object.LocalScale *= c_PointingScale;
        if (parent != null) hand.Object.SetParent(parent);
        hand.StartClickAnim(() => hand.PlaceOn(target, above), 1, c_DefaultClickDuration, ELoopMode.Loop, null, null);
        return hand;
    }

    /// <summary>Drags from one control to another until it is stopped.</summary>
    public static TutorialInput? DragBetween(SceneObject from, SceneObject to, float above)
    {
        if (InstantiateTutorialInput() is not { } hand) return null;
        hand.Object.LocalScale *= c_PointingScale;
        hand.StartDragAnim([() => hand.PlaceOn(from, above), () => hand.PlaceOn(to, above)], c_DefaultDurationBetweenTarget, ELoopMode.Loop, null);
        return hand;
    }

    /// <param name="clickDuration">Seconds that the last tap is held.</param>
    /// <param name="clickDone">At each last tap.</param>
    public static TutorialInput? PlayClickAnim(Vector3 origin, int clickNumber, float clickDuration = c_DefaultClickDuration, ELoopMode loop = ELoopMode.None, Action? clickDone = null, Action? done = null) =>
        Make(done, hand => hand.StartClickAnim(() => origin, clickNumber, clickDuration, loop, clickDone, done));

    /// <summary>In the middle of the window.</summary>
    public static TutorialInput? PlayClickAnim(int clickNumber, float clickDuration = c_DefaultClickDuration, ELoopMode loop = ELoopMode.None, Action? clickDone = null, Action? done = null) =>
        PlayClickAnim(ScreenCentre, clickNumber, clickDuration, loop, clickDone, done);

    public static TutorialInput? PlayDragAnim(Vector3 origin, Vector3 target, float durationForEachTarget = c_DefaultDurationBetweenTarget, ELoopMode loop = ELoopMode.None, Action? done = null) =>
        PlayDragAnim([origin, target], durationForEachTarget, loop, done);

    public static TutorialInput? PlayDragAnim(IReadOnlyList<Vector3> targets, float durationBetweenTarget = c_DefaultDurationBetweenTarget, ELoopMode loop = ELoopMode.None, Action? done = null) =>
        Make(done, hand => hand.StartDragAnim([.. targets.Select(target => (Func<Vector3>)(() => target))], durationBetweenTarget, loop, done));

    /// <summary>Through a point, the middle of the window by default.</summary>
    /// <param name="dir">Of length 1.</param>
    public static TutorialInput? PlayDragAnimDir(Vector3 dir, Vector3? center = null, float durationForEachTarget = c_DefaultDurationBetweenTarget, ELoopMode loop = ELoopMode.None, Action? done = null)
    {
        var size = UserInterface.Current!.ScreenSize;
        var (middle, reach) = (center ?? ScreenCentre, dir * c_DirectionReach * MathF.Min(size.X, size.Y));
        return PlayDragAnim(middle - reach, middle + reach, durationForEachTarget, loop, done);
    }

    /// <summary>Eights around a point: drag wherever you like.</summary>
    /// <param name="magnitude">Half the width of each loop, in pixels of a window 720 high.</param>
    /// <param name="cycleDuration">Seconds for each of the two loops.</param>
    /// <param name="loopDone">After each eight.</param>
    public static TutorialInput? PlayFreeDragAnim(Vector3 origin, float magnitude, float cycleDuration, ELoopMode loop = ELoopMode.None, Action? loopDone = null, Action? done = null) =>
        Make(done, hand => hand.StartFreeDragAnim(origin, magnitude, cycleDuration, loop, loopDone, done));

    public static TutorialInput? PlayFreeDragAnim(float magnitude, float cycleDuration, ELoopMode loop = ELoopMode.None, Action? loopDone = null, Action? done = null) =>
        PlayFreeDragAnim(ScreenCentre, magnitude, cycleDuration, loop, loopDone, done);

    /// <summary>A hand that does nothing yet.</summary>
    public static TutorialInput? InstantiateTutorialInput() => InstantiateTutorial<TutorialInput>("InputTutorial");

    /// <summary>Eights around where it is, until it is stopped.</summary>
    public void PlayFreeDragAnim(float magnitude, float cycleDuration, Action? loopDone = null, Action? done = null) =>
        StartFreeDragAnim(CanvasUtility.WorldToScreenPoint(Object.Position), magnitude, cycleDuration, ELoopMode.Loop, loopDone, done);

    public override void StopAndDestroy()
    {
        if (this == null) return;
        base.StopAndDestroy();
        (m_Movement, m_Origin) = (null, null);
        World.Routines.StopAll(this);
        m_HandTrail.Live()?.Object.SetActive(false);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Hand = Object.GetBelow<TutorialHand>(includeInactive: true)!;
        m_HandTrail = Object.GetBelow<TutorialHandTrail>(includeInactive: true)!;
        if (m_Hand.IsValid("TutorialInput.Hand") && m_HandTrail.IsValid("TutorialInput.Trail")) m_HandTrail.Object.SetActive(false);
    }

    /// <summary>Being hidden ends what it did.</summary>
    protected override void OnEnabled()
    {
        if (m_Movement != null) StartRoutine(m_Movement());
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (m_Origin != null) Put(m_Origin());
    }

    static TutorialInput? Make(Action? done, Action<TutorialInput> start)
    {
        var hand = InstantiateTutorialInput();
        if (hand != null) start(hand);
        else done?.Invoke();
        return hand;
    }

    /// <summary>The middle of a control on the screen. Near the upper or the right edge the hand turns round, or it would be cut off there.</summary>
    Vector3 PlaceOn(SceneObject target, float above)
    {
        if (target == null) return CanvasUtility.WorldToScreenPoint(Object.Position);
        var middle = target.Get<Area>() is { } area ? new Vector3(area.WorldRect().Center, target.Position.Z) : target.Position;
        var place = CanvasUtility.WorldToScreenPoint(middle);
        var size = UserInterface.Current!.ScreenSize;
        float unit = CanvasUtility.GameCanvas.Live()?.ScaleFactor ?? 1;
        bool isHigh = place.Y > size.Y - c_Reach.Y * unit, isRight = place.X > size.X - c_Reach.X * unit;
        m_Hand.Object.LocalScale = new(isRight ? -1 : 1, isHigh ? -1 : 1, 1);
        return place + new Vector3(0, (isHigh ? -above : above) * unit, 0);
    }

    void Put(Vector3 screenPoint) => Object.Position = CanvasUtility.ScreenToWorldPoint(screenPoint);
}
