using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Puts a part of a canvas into a layer and order of its own, or relative to the canvas around it.</summary>
public abstract class ChangeSortingLayer : TQBehaviour
{
    [Setting] bool m_InheritSortingLayer = true;
    [Setting] bool m_InheritSortingOrder = true;
    [Setting] int m_RelativeSortingOrder;
    [Setting] ECanvasSortingLayer m_SortingLayer;
    [Setting("SortingOrder")] int m_SortingOrder;

    /// <summary>Used where the order is not inherited; takes effect at once.</summary>
    [NotSetting]
    public int SortingOrder
    {
        get => m_SortingOrder;
        set
        {
            m_SortingOrder = value;
            ApplySortingLayer();
        }
    }

    public abstract void ApplySortingLayer();

    public void GetSorting(out ECanvasSortingLayer layer, out int order)
    {
        (layer, order) = (m_SortingLayer, m_SortingOrder);
        if ((m_InheritSortingLayer || m_InheritSortingOrder) && CanvasAround is { } canvas)
        {
            if (m_InheritSortingLayer) layer = (ECanvasSortingLayer)canvas.Layer;
            if (m_InheritSortingOrder) order = canvas.Order + m_RelativeSortingOrder;
        }
    }

    protected override void OnStart()
    {
        base.OnStart();
        ApplySortingLayer();
        Enabled = false;
    }

    /// <summary>The nearest one above that sorts for itself. The own one is no measure: it may have come from here.</summary>
    Canvas? CanvasAround
    {
        get
        {
            for (var o = Object.Parent; o != null; o = o.Parent)
                if (o.Get<Canvas>() is { } canvas && (canvas.OwnOrder || canvas.IsRoot)) return canvas;
            return null;
        }
    }
}

public sealed class ChangeUISortingOrder : ChangeSortingLayer
{
    public override void ApplySortingLayer()
    {
        GetSorting(out var layer, out int order);
        CanvasUtility.SetSortingOrder(Object, layer, order);
    }
}

/// <summary>
/// For effects between parts of the interface: they are seen through model views, which are put in order. Waits for its first
/// user.
/// </summary>
public sealed class ChangeParticleSystemSortingOrder : ChangeSortingLayer
{
    [Setting] bool m_ApplyOnChildren;

    public override void ApplySortingLayer()
    {
        GetSorting(out var layer, out int order);
        foreach (var view in m_ApplyOnChildren ? Object.GetAll<ModelView>() : [.. Object.Components.OfType<ModelView>()])
            CanvasUtility.SetSortingOrder(view.Object, layer, order);
    }
}
