using System.Numerics;
using PawBrawl.Engine.Interface;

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

    static int Limit(int order, int min, int max, object? target)
    {
        if (order < min || order > max) Log.Error($"Sorting order is limited between {min} and {max}", target);
        return Math.Clamp(order, min, max);
    }
}
