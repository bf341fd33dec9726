using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Keeps an object of the scene behind a rectangle of the interface.</summary>
public sealed class ScreenUIToWorldObject : TQBehaviour
{
    Vector3 m_Placed = new(float.NaN);

    public Area? Target { get; set; }

    /// <summary>Who sees it there. None for the game's camera.</summary>
    public Camera? Eye { get; set; }

    /// <summary>From the camera.</summary>
    public float Distance { get; set; } = 10;

    /// <summary>Its own height in units: it is scaled to reach from the rectangle's pivot to its upper edge. 0 keeps its size.</summary>
    public float ModelHeight { get; set; }

    /// <summary>How it stands towards whoever looks at it. None keeps the way it stands.</summary>
    public Quaternion? Rotation { get; set; }

    /// <summary>Another model whose size, height, depth and look this one takes over; as long as there is one.</summary>
    public Func<SceneObject?>? Reference { get; set; }
    public Vector3 ReferenceOffset { get; set; }

    /// <summary>A place of its own in the scene, to which the camera comes. None keeps it behind the rectangle.</summary>
    public Vector3? Stand { get; set; }

    public event Action? OnUpdatedTransformEvt;
    public event Action? OnDestroyEvt;
    public event Action? OnEnabledEvt;
    public event Action? OnDisabledEvt;

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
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
        if (place == m_Placed) return;
        Object.Position = m_Placed = place;
        if (ModelHeight > 0)
        {
            var top = CanvasUtility.GetScreenToWorldPos(Target.Object.ToWorld(new(0, Target.Rect.Top, 0)), Distance, Eye);
            Object.LocalScale = new(Vector3.Distance(top, place) / ModelHeight);
        }
        if (Rotation is { } rotation) Object.Rotation = CanvasUtility.GetRotationToCamera(place, Eye) * rotation;
        if (Reference?.Invoke().Live() is { } other)
        {
            (Object.LocalScale, Object.Rotation) = (other.LocalScale, other.Rotation);
            Object.Position = new Vector3(place.X, other.Position.Y, other.Position.Z) + Vector3.Transform(ReferenceOffset, other.Rotation);
        }
        OnUpdatedTransformEvt?.Invoke();
    }

    protected override void OnEnabled() => OnEnabledEvt?.Invoke();
    protected override void OnDisabled() => OnDisabledEvt?.Invoke();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        OnDestroyEvt?.Invoke();
    }
}
