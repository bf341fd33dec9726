using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Markers;

/// <summary>While something is out of sight, a sign on a ring around the middle of the picture points to it.</summary>
public abstract class TargetMarker : TQBehaviour
{
    const float c_BorderViewportMargin = 0.1f, c_OffsetArrowAvatar = 29, c_RecalculateBoundaryRate = 3, c_Nearly0 = 1e-5f;

    /// <summary>Less than this nobody sees; the picture need not be painted anew for it.</summary>
    const float c_Moves = 0.05f, c_Turns = 0.2f;
    const string c_Fade = "FadeMarker";

    /// <summary>Shares of the way that is left, a second.</summary>
    protected const float c_Speed = 12;

    TimeLimiter m_BoundaryCalculateLimiter = null!;
    Area? m_ParentTransform, m_ArrowTransform;
    EntityNetworker? m_NetworkerTarget;
    Vector3 m_InitialArrowSpriteRotation;
    Vector2 m_MinBound, m_MaxBound;
    bool m_IsActive, m_IsFading;
    float m_ShownAngle = float.MaxValue, m_Lift;

    public EntityNetworker? NetworkerTarget => m_NetworkerTarget.Live();
    protected EntityNetworker? TargetOwner { get; private set; }
    protected bool IsShown => m_IsActive || m_IsFading;

    public static bool IsInRange(float value, float min, float max) => value >= min && value <= max;

    public virtual void SetupTargetMarker(EntityNetworker networker, EntityNetworker owner)
    {
        (m_NetworkerTarget, TargetOwner) = (networker, owner);
        networker.IsValid("Target Marker Networker");
        owner.IsValid("Owner Marker Networker");
        m_ParentTransform = Object.Parent.Live()?.Get<Area>();
    }

    public void SelfDestruct() => AnimActivator.PlayAnimations(Object, c_Fade, mirrored: true, onEndAnimation: Object.Destroy);

    public bool IsInViewport(Vector2 point) => IsInRange(point.X, m_MinBound.X - c_BorderViewportMargin, m_MaxBound.X + c_BorderViewportMargin)
        && IsInRange(point.Y, m_MinBound.Y - c_BorderViewportMargin, m_MaxBound.Y + c_BorderViewportMargin);

    /// <param name="angle">Of the way to the target. The arrow keeps to it, wherever the sign stands.</param>
    protected virtual float PlaceOnRing(float angle, float radius) => angle;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_BoundaryCalculateLimiter = new TimeLimiter(RecalculBoundary, c_RecalculateBoundaryRate);
        m_ArrowTransform = Object.Find("ArrowBackground")?.Get<Area>();
        if (m_ArrowTransform != null) m_InitialArrowSpriteRotation = m_ArrowTransform.Object.LocalAngles;
    }

    protected override void OnStart()
    {
        base.OnStart();
        RecalculBoundary();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (NetworkerTarget is not { } target || CameraManager.Camera is not { } camera) return;
        m_BoundaryCalculateLimiter.TryAction();
        var seen = camera.WorldToViewport(target.Object.Position);
        if (IsShown) ComputeUILocalPosition(seen);
        // Whoever lies on the ground goes nowhere.
        SetUIActive(TargetOwner.Live() is not UnitNetworker { Killed: true } && (seen.Z <= 0 || !IsInViewport(seen.XY())));
    }

    void RecalculBoundary()
    {
        if (UserInterface.Current is not { } ui) return;
        float margin = c_BorderViewportMargin * ui.ScreenSize.Y / ui.ScreenSize.X;
        m_MinBound = new(margin + ui.HiddenEdges.X / ui.ScreenSize.X);
        m_MaxBound = new(1 - ui.HiddenEdges.Z / ui.ScreenSize.X - margin);
    }

    /// <summary>From the middle to where the way to it leaves the picture, and from there onto the ring.</summary>
    void ComputeUILocalPosition(Vector3 seen)
    {
        if (m_ParentTransform == null) return;
        // What lies behind the camera is seen mirrored.
        var way = (seen.XY() - new Vector2(0.5f)) * (seen.Z >= 0 ? 1 : -1);
        float length = way.Length();
        float toY = MathF.Abs(((way.Y >= 0 ? m_MaxBound.Y : m_MinBound.Y) - 0.5f) / way.Y) * length;
        float toX = MathF.Abs(((way.X >= 0 ? m_MaxBound.X : m_MinBound.X) - 0.5f) / way.X) * length;
        var edge = new Vector2(0.5f) + (length > c_Nearly0 ? way / length * MathF.Min(toX, toY) : Vector2.Zero);
        ComputeUILocalRotation(edge);
        var rect = m_ParentTransform.Rect;
        float radius = (rect.Height + rect.Y) * 0.5f, angle = PlaceOnRing(MathF.Atan2(rect.Y + edge.Y * rect.Height, rect.X + edge.X * rect.Width), radius);
        var place = new Vector3(radius * MathF.Cos(angle), radius * MathF.Sin(angle), 0);
        m_Lift += (StackedPlate.LiftOverOwn(m_ParentTransform, place.XY(), Get<Area>()!.Rect.Width / 2) - m_Lift) * MathF.Min(1, c_Speed * World.Clock.Delta);
        place.Y += m_Lift;
        if (Vector3.Distance(place, Object.LocalPosition) > c_Moves) Object.LocalPosition = place;
    }

    void ComputeUILocalRotation(Vector2 edge)
    {
        if (m_ArrowTransform == null) return;
        float angle = MathF.Atan2(edge.Y - 0.5f, edge.X - 0.5f) * Angles.ToDegrees;
        if (MathF.Abs(angle - m_ShownAngle) < c_Turns) return;
        m_ShownAngle = angle;
        var (sin, cos) = MathF.SinCos((angle + m_InitialArrowSpriteRotation.Z - 90) * Angles.ToRadians);
        m_ArrowTransform.AnchoredPosition = new Vector2(cos, sin) * c_OffsetArrowAvatar;
        // Its picture points to the right.
        m_ArrowTransform.Object.LocalAngles = new(0, 0, MathF.Atan2(sin, cos) * Angles.ToDegrees);
    }

    /// <summary>Asked again in each frame until the fade is over, which goes on from where it is.</summary>
    void SetUIActive(bool active)
    {
        if (active != m_IsActive && !m_IsFading) Fade(active);
    }

    void Fade(bool active)
    {
        m_IsFading = true;
        AnimActivator.PlayAnimations(Object, c_Fade, mirrored: !active, lookInChildren: false, onEndAnimation: () => (m_IsActive, m_IsFading) = (active, false));
    }
}
