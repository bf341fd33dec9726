using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;

namespace PawBrawl.UI.Layout;

/// <summary>What lies over what. Each layer is one of the canvas's own.</summary>
public enum ECanvasSortingLayer
{
    Default, BattleCard, MainControlPanel, WinPopup, LosePopup, CollectableInventory, CollectableUIAnim, Shop, MenuTutorial, Tutorial,
    UserUI, AnnouncementUI, SettingsUI, AccountDeletionConfirmation, LoadingScreen, BlackFader, LoadingScreenTopPriority, InternetLost, ImportantUI, Count,
}

/// <summary>Layers of canvases, and the way between places on the screen, on a canvas and in the world.</summary>
public static class CanvasUtility
{
    const int c_DeltaPerECanvasSortingLayer = 3276;
    const int c_LowestOrder = short.MinValue, c_HighestOrder = short.MaxValue;
    const int c_MinOrder = -1638, c_MaxOrder = 1638;

    static readonly Vector3 s_OutOfSight = new(-2, -2, 0);

    /// <summary>The canvas of the running scene's own interface.</summary>
    public static Canvas? GameCanvas => GameManager.Instance.Live()?.GameCanvas.Live() ?? Finder.FindRoot(ERoot.Canvas).Live()?.Get<Canvas>();

    public static Canvas? RootCanvas(SceneObject? o) => o.Live()?.GetAbove<Canvas>()?.Root;

    /// <summary>Gives an object a canvas of its own, drawn in that layer.</summary>
    public static void SetSortingOrder(SceneObject root, ECanvasSortingLayer sortingLayer, int sortingOrder)
    {
        var canvas = root.GetOrAdd<Canvas>();
        canvas.OwnOrder = true;
        canvas.Layer = (int)sortingLayer;
        canvas.Order = Limit(sortingOrder, c_MinOrder, c_MaxOrder, root);
    }

    /// <summary>One number for a layer and an order within it.</summary>
    public static int ConvertSortingLayer(ECanvasSortingLayer sortingLayer, int sortingOrder, object? target = null) =>
        Limit(sortingOrder, c_MinOrder, c_MaxOrder, target) + c_DeltaPerECanvasSortingLayer * ((int)sortingLayer + 1) + c_LowestOrder;

    public static bool TryConvertSortingLayer(int engineOrder, object? target, out ECanvasSortingLayer layer, out int sortingOrder)
    {
        engineOrder = Limit(engineOrder, c_LowestOrder, c_HighestOrder, target);
        layer = (ECanvasSortingLayer)(int)MathF.Round((engineOrder - c_LowestOrder) / (float)c_DeltaPerECanvasSortingLayer - 1);
        sortingOrder = engineOrder - ConvertSortingLayer(layer, 0, target);
        return true;
    }

    /// <summary>A point of the screen, in pixels from its lower left corner, seen from a rectangle.</summary>
    public static Vector2 ScreenToCanvasPosition(Area rect, Vector2 screenPosition)
    {
        var local = rect.Object.ToLocal(new Vector3(screenPosition, rect.Object.Position.Z));
        return new(local.X, local.Y);
    }

    /// <summary>What an area covers, in the units of a canvas.</summary>
    public static Rect RectOn(Area canvas, Area area)
    {
        var own = area.Rect;
        Vector3 min = canvas.Object.ToLocal(area.Object.ToWorld(new(own.Min, 0))), max = canvas.Object.ToLocal(area.Object.ToWorld(new(own.Max, 0)));
        return Rect.Between(min.XY(), max.XY());
    }

    /// <summary>A place in the world as a camera sees it, measured from the pivot of a rectangle that covers the picture. What lies behind the camera is out of sight.</summary>
    public static Vector2 WorldToCanvasPosition(Area canvasRect, Camera camera, Vector3 worldPosition)
    {
        var seen = camera.WorldToViewport(worldPosition);
        // Points behind the camera would appear mirrored in front of it.
        if (seen.Z <= 0) seen = s_OutOfSight;
        return (seen.XY() - canvasRect.Pivot) * new Vector2(canvasRect.Width, canvasRect.Height);
    }

    /// <summary>Pixels, with the distance from the camera as z. On canvases over the screen places are pixels already.</summary>
    public static Vector3 WorldToScreenPoint(Canvas? canvas, Vector3 worldPosition) =>
        StandsInWorld(canvas) && CameraManager.Camera is { } camera ? camera.WorldToScreen(worldPosition) : worldPosition with { Z = 0 };

    public static Vector3 WorldToScreenPoint(Vector3 worldPosition) => WorldToScreenPoint(GameCanvas, worldPosition);

    /// <summary>The way back. A z of 0 means as far as the canvas.</summary>
    public static Vector3 ScreenToWorldPoint(Canvas? canvas, Vector3 screenPosition)
    {
        if (!StandsInWorld(canvas) || CameraManager.Camera is not { } camera) return screenPosition;
        if (screenPosition.Z == 0) screenPosition.Z = camera.WorldToViewport(canvas!.Object.Position).Z;
        return camera.ScreenToWorld(screenPosition);
    }

    public static Vector3 ScreenToWorldPoint(Vector3 screenPosition) => ScreenToWorldPoint(GameCanvas, screenPosition);

    /// <summary>The place in the scene behind one of the interface, so far from the camera.</summary>
    /// <param name="seenBy">None for the game's camera.</param>
    public static Vector3 GetScreenToWorldPos(Vector3 rectPos, float distance, Camera? seenBy = null)
    {
        if ((seenBy != null ? seenBy : CameraManager.Camera) is not { } camera) return rectPos;
        var (origin, direction) = camera.ScreenToRay(WorldToScreenPoint(rectPos).XY());
        return origin + direction * distance;
    }

    /// <summary>Turned about the upright towards the game's camera, or another one.</summary>
    public static Quaternion GetRotationToCamera(Vector3 place, Camera? seenBy = null) => (seenBy != null ? seenBy : CameraManager.Camera) is { } camera ? Angles.Facing((camera.Object.Position - place) with { Y = 0 }) : Quaternion.Identity;

    static bool StandsInWorld(Canvas? canvas) => canvas != null && canvas.Root.Kind == ECanvas.World;

    static int Limit(int order, int min, int max, object? target)
    {
        if (order < min || order > max) TQLog.Error($"Sorting order is limited between {min} and {max}", target);
        return Math.Clamp(order, min, max);
    }
}
