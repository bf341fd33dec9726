using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Keeps an object of the scene behind a rectangle of the interface.</summary>
public sealed class ScreenUIToWorldObject : TQBehaviour
{
    Vector3 m_Placed = new(float.NaN);

    public Area? Target { get; set; }

    /// <summary>From the camera.</summary>
    public float Distance { get; set; } = 10;

    public event Action? OnUpdatedTransformEvt;
    public event Action? OnDestroyEvt;
    public event Action? OnEnabledEvt;
    public event Action? OnDisabledEvt;

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (Target == null) return;
        var place = CanvasUtility.GetScreenToWorldPos(Target.Object.Position, Distance);
        if (place == m_Placed) return;
        Object.Position = m_Placed = place;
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
