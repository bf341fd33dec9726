using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>Turns what a player points with into a direction or a place on the arena's floor.</summary>
public static class ActionButtonHelper
{
    const float c_JoystickSensitivity = 2.5f, c_LimitFactor = 0.99f, c_RayLength = 100, c_Nowhere = 1000;

    /// <summary>From a button to a pointer, in halves of the button: 1 is its edge.</summary>
    public static Vector2 GetDirection(Area rect, Vector2 pointer)
    {
        var center = CanvasUtility.WorldToScreenPoint(rect.Object.Position).XY();
        return (pointer - center) / (new Vector2(rect.Width, rect.Height) * 0.5f * (CanvasUtility.GameCanvas.Live()?.ScaleFactor ?? 1));
    }

    /// <summary>Around a place, on its height.</summary>
    /// <param name="joystickSensitivity">Units of the world for an input of 1.</param>
    public static Vector3 GetLimitWorldPosition(Vector3 start, Vector2 inputFactor, float maxDist, float joystickSensitivity)
    {
        float distance = MathF.Min(inputFactor.Length() * joystickSensitivity, maxDist * c_LimitFactor);
        return start + inputFactor.NormalizedSafe().ToVector3XZ() * distance;
    }

    /// <summary>Steers a place by dragging away from a button.</summary>
    public static Vector3 GetDirectionalPosition(Area rect, Vector3 start, Vector2 pointer, float maxDist) =>
        GetLimitWorldPosition(start, GroundPointer.Turn(GetDirection(rect, pointer)), maxDist, c_JoystickSensitivity);

    /// <summary>The floor under a pointer; over none, a place too far away for anything.</summary>
    public static Vector3 GetTouchPosition3D(Vector2 pointer)
    {
        if (CameraManager.Camera is { } camera && camera.ScreenToRay(pointer) is var (origin, direction) && Cast.Ray(origin, direction, c_RayLength, AWMask.Invoker, out var hit)) return hit.Point;
        return VoduzNetworker.MainPlayer.Object.Position - new Vector3(c_Nowhere, 0, 0);
    }

    /// <summary>Where a player who holds a button wants something to come, by the way he plays and has chosen.</summary>
    public static Vector3 GetAimedPosition(Area rect, AimPointer pointer, float maxDist)
    {
        var start = VoduzNetworker.MainPlayer.Object.Position;
        if (pointer.Stick is { } stick) return GetLimitWorldPosition(start, GroundPointer.Turn(stick), maxDist, maxDist);
        if (MainSave.GameplayJoystickButton && !pointer.IsKey) return GetDirectionalPosition(rect, start, pointer.Place, maxDist);
        var place = GetTouchPosition3D(pointer.Place);
        if (!pointer.IsKey || Vector3.Distance(start, place) <= maxDist) return place;
        // A mouse is often farther away than anything reaches; its direction counts then.
        var way = ((GroundPointer.At(VoduzNetworker.MainPlayer, pointer.Place) ?? place) - start).XZ();
        return GetLimitWorldPosition(start, way, maxDist, joystickSensitivity: 1);
    }
}
