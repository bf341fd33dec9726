using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.App.Interactions;

/// <summary>Something that actors can deal with when they stand in the ball around it.</summary>
public class Interactable : TQBehaviour
{
    /// <summary>Layers that hide it from actors.</summary>
    [Setting] List<string> m_ObstaclesLayer = [];

    /// <summary>Only looked at while it can be seen.</summary>
    [Setting] protected bool m_CanInteract;
    [Setting] float m_YLinecastOffset = 0.5f;

    protected uint m_Obstacles = uint.MaxValue;

    public bool OnScreen { get; private set; } = true;

    /// <summary>Something stands between it and a place.</summary>
    /// <param name="actor">Whoever stands there does not hide it himself.</param>
    public bool CheckForObstacles(Vector3 listenerPosition, SceneObject? actor = null)
    {
        var up = new Vector3(0, m_YLinecastOffset, 0);
        var (from, way) = (Object.Position + up, listenerPosition - Object.Position);
        return PhysicsWorld.Current.Ray(from, way, way.Length(), m_Obstacles, out var hit, triggers: false) && (actor == null || hit.Collider.Object != actor && !hit.Collider.Object.IsBelow(actor));
    }

    public bool IsAlreadyRegisterByListener(InteractableListener? listener) => listener != null && listener.IsInInteractableRangeList(this);

    /// <summary>It is the nearest of all to an actor now, or no longer.</summary>
    public virtual void Interact(EObjectType objectType) { }
    public virtual void StopInteract(EObjectType objectType) { }

    protected virtual void OnEnterArea(InteractableListener listener) { }
    protected virtual void OnExitArea(InteractableListener listener) { }

    protected override void OnCreate()
    {
        base.OnCreate();
        Get<SphereCollider>().IsValid("Interactable.Awake.m_Collider");
        if (m_ObstaclesLayer.Count > 0) m_Obstacles = World.Layers.Mask([.. m_ObstaclesLayer]);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_CanInteract || CameraManager.Camera is not { } camera) return;
        var (seen, size) = (camera.WorldToScreen(Object.Position), Visuals.Current.ScreenSize);
        OnScreen = seen.Z > 0 && seen.X > 0 && seen.X < size.X && seen.Y > 0 && seen.Y < size.Y;
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (ListenerOf(other) is { } listener && !listener.Reaches(this)) OnEnterArea(listener);
    }

    protected override void OnTriggerExit(Collider other)
    {
        if (ListenerOf(other) is { } listener && listener.Reaches(this)) OnExitArea(listener);
    }

    static InteractableListener? ListenerOf(Collider other) => other is CapsuleCollider ? other.Get<InteractableListener>() : null;
}
