namespace PawBrawl.UI.Layout;

/// <summary>Puts a canvas into its layer. Waits for its first user.</summary>
public sealed class CanvasRenderModeSetter : TQBehaviour
{
    [Setting] ECanvasSortingLayer m_SortingLayer;
    [Setting] int m_SortingOrder;

    protected override void OnCreate()
    {
        base.OnCreate();
        CanvasUtility.SetSortingOrder(Object, m_SortingLayer, m_SortingOrder);
    }
}
