using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Keeps an object of the scene behind a rectangle of the interface.</summary>
public sealed class ScreenUIToWorldObject : TQBehaviour
{
    /// <summary>Width to height of a screen that shows all at full size. On narrower ones the interface is smaller, and rectangles with it.</summary>
    const float c_Wide = 16 / 9f;

    /// <summary>How high somebody counts who has nobody to be like.</summary>
    const float HeightRef = 3.4f;

    Vector3 m_Placed = new(float.NaN);
    Rect m_LastRect;
    Vector3? m_OwnScale;
    Func<SceneObject?>? m_TargetRef;
    Vector3 m_TargetRefOffset;

    public Area? Target { get; set; }

    /// <summary>Who sees it there. None for the game's camera.</summary>
    public Camera? Eye { get; set; }

    /// <summary>From the camera.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>Its own height in units: it is scaled to reach from the rectangle's pivot to its upper edge. 0 keeps its size, as far as the screen is wide enough.</summary>
    public float ModelHeight
    {
        get;
        set
        {
            if (value != field) m_Placed = new(float.NaN);
            field = value;
        }
    }

    /// <summary>Its height alone decides; otherwise the model has to fit into the width as well.</summary>
    public bool ForceHeightRect { get; set; } = true;

    /// <summary>How it stands towards whoever looks at it. None keeps the way it stands.</summary>
    public Quaternion? Rotation { get; set; }

    /// <summary>A place of its own in the scene, to which the camera comes. None keeps it behind the rectangle.</summary>
    public Vector3? Stand { get; set; }

    public event Action? OnUpdatedTransformEvt;
    public event Action? OnDestroyEvt;
    public event Action? OnEnabledEvt;
    public event Action? OnDisabledEvt;

    /// <param name="model">Another one whose size, height, depth and look this one takes over; as long as there is one.</param>
    /// <param name="offset">By which this one stands beside it.</param>
    public void SetTargetRef(Func<SceneObject?> model, Vector3 offset) => (m_TargetRef, m_TargetRefOffset) = (model, offset);

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        UpdateTransform();
    }

    /// <summary>To where it belongs now, if it is not there. A model that has just been made would stand in the middle of the scene until the next frame.</summary>
    public void UpdateTransform()
    {
        if (Stand is { } ground)
        {
            if (ground == m_Placed) return;
            Object.Position = m_Placed = ground;
            if (Rotation is { } turn) Object.Rotation = turn;
            OnUpdatedTransformEvt?.Invoke();
            return;
        }
        if (Target == null) return;
        var place = CanvasUtility.GetScreenToWorldPos(Target.Object.Position, Distance, Eye);
        if (place == m_Placed && Target.Rect == m_LastRect) return;
        (Object.Position, m_Placed, m_LastRect) = (place, place, Target.Rect);
        var screen = Visuals.Current.ScreenSize;
        m_OwnScale ??= Object.LocalScale;
        Object.LocalScale = ModelHeight > 0 ? new(GetScale(Target.Rect)) : m_OwnScale.Value * MathF.Min(1, screen.X / screen.Y / c_Wide);
        if (Rotation is { } rotation) Object.Rotation = CanvasUtility.GetRotationToCamera(place, Eye) * rotation;
        if (m_TargetRef?.Invoke().Live() is { } other)
        {
            (Object.LocalScale, Object.Rotation) = (other.LocalScale, other.Rotation);
            Object.Position = new Vector3(place.X, other.Position.Y, other.Position.Z) + Vector3.Transform(m_TargetRefOffset, other.Rotation);
        }
        OnUpdatedTransformEvt?.Invoke();
    }

    float GetScale(Rect rect)
    {
        float height = Vector3.Distance(At(0, rect.Top), m_Placed) / (m_TargetRef != null ? HeightRef : ModelHeight);
        return ForceHeightRect ? height : MathF.Min(height, Vector3.Distance(At(rect.X, 0), At(rect.Right, 0)) / ModelHeight);

        Vector3 At(float x, float y) => CanvasUtility.GetScreenToWorldPos(Target!.Object.ToWorld(new(x, y, 0)), Distance, Eye);
    }

    protected override void OnEnabled() => OnEnabledEvt?.Invoke();
    protected override void OnDisabled() => OnDisabledEvt?.Invoke();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnDestroyEvt?.Invoke();
    }
}
