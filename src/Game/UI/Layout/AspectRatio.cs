using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Hangs an element into a box of the one around it: place, size and pivot as fractions. Waits for its first user.</summary>
public sealed class AspectRatio : TQBehaviour
{
    [Setting] Vector2 m_PositionFactor = Vector2.One;
    [Setting] Vector2 m_Pivot = new(0.5f);

    /// <summary>Whose changes of size place it anew; the parent's when left out.</summary>
    [Setting] Area? m_Reference;
    (Vector2 Parent, Vector2 Position, Vector2 Size, Vector2 Pivot) m_Applied;

    public Vector2 SizeFactor { get; set; } = Vector2.One;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Get<Area>() is not { } area || (m_Reference.Live() ?? area.Parent) is not { } reference) return;
        var wanted = (reference.SizeDelta, m_PositionFactor, SizeFactor, m_Pivot);
        if (wanted == m_Applied) return;
        m_Applied = wanted;
        (area.AnchorMin, area.AnchorMax) = (m_PositionFactor - SizeFactor * m_Pivot, m_PositionFactor + SizeFactor * (Vector2.One - m_Pivot));
    }
}
