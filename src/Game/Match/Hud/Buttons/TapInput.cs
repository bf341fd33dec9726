using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>A finger on somebody in the arena, or beside him, makes him the target. The mouse strikes where it points instead.</summary>
public sealed class TapInput : TQBehaviour, IPointerDown
{
    const float c_NearDistance = 3, c_RayLength = 100;

    public event Action<EntityNetworker>? OnTapTarget;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Id < 0 || CameraManager.Camera is not { } camera) return;
        var ray = camera.ScreenToRay(e.Position);
        var target = GetAccurateTouchTarget(ray);
        if (target == null) target = GetNearTarget(ray);
        if (target != null) OnTapTarget?.Invoke(target);
    }

    static EntityNetworker? GetAccurateTouchTarget((Vector3 Origin, Vector3 Direction) ray) =>
        Cast.Ray(ray.Origin, ray.Direction, c_RayLength, AWMask.Detector, out var hit) ? hit.Collider.Get<AWCollider>()?.Networker : null;

    /// <summary>The nearest on the ground; the player himself is none.</summary>
    static EntityNetworker? GetNearTarget((Vector3 Origin, Vector3 Direction) ray)
    {
        if (!Cast.Ray(ray.Origin, ray.Direction, c_RayLength, AWMask.Invoker, out var ground)) return null;
        EntityNetworker? nearest = null;
        float least = float.MaxValue;
        foreach (var entity in ZoneDetector.Detect(ground.Point, c_NearDistance))
        {
            float distance = Vector2.DistanceSquared(entity.Object.Position.XZ(), ground.Point.XZ());
            if (distance < least && !IsMe(entity)) (nearest, least) = (entity, distance);
        }
        return nearest;
    }

    static bool IsMe(EntityNetworker entity) => VoduzNetworker.IsMainPlayerSet && entity == VoduzNetworker.MainPlayer;
}
