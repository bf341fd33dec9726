using System.Numerics;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// The short words of content files. They are turned into anchors and offsets at once, whatever their order, and cannot
/// be read back.
/// </summary>
public sealed partial class Area
{
    EAnchor m_At;
    float? m_GivenWidth, m_GivenHeight;
    Vector4 m_Inset;

    bool m_IsWritten;

    public EAnchor At { set { m_At = value; Arrange(); } }

    [Setting("Width")] public float GivenWidth { set { m_GivenWidth = value; Arrange(); } }
    [Setting("Height")] public float GivenHeight { set { m_GivenHeight = value; Arrange(); } }
    [Setting("Size")] public Vector2 GivenSize { set { (m_GivenWidth, m_GivenHeight) = (value.X, value.Y); Arrange(); } }

    /// <summary>Distances inwards from the corner named by "at"; along an edge and from the centre to the right and down.</summary>
    public Vector2 Pos { set { m_Inset = new(value.X, value.Y, value.X, value.Y); Arrange(); } }

    /// <summary>Distances inwards from the left, top, right and bottom edge.</summary>
    public Vector4 Inset { set { m_Inset = value; Arrange(); } }

    void Arrange()
    {
        m_IsWritten = true;
        var x = Side(m_At is EAnchor.Left or EAnchor.TopLeft or EAnchor.BottomLeft, m_At is EAnchor.Right or EAnchor.TopRight or EAnchor.BottomRight,
            m_At is EAnchor.Fill or EAnchor.Top or EAnchor.Bottom, m_GivenWidth, m_Inset.X, m_Inset.Z, m_Pivot.X);
        var y = Side(m_At is EAnchor.Bottom or EAnchor.BottomLeft or EAnchor.BottomRight, m_At is EAnchor.Top or EAnchor.TopLeft or EAnchor.TopRight,
            m_At is EAnchor.Fill or EAnchor.Left or EAnchor.Right, m_GivenHeight, m_Inset.W, m_Inset.Y, m_Pivot.Y);
        // From the centre, positive means down.
        if (y.Min == 0.5f) y.Position -= m_Inset.W + m_Inset.Y;
        (m_AnchorMin, m_AnchorMax) = (new(x.Min, y.Min), new(x.Max, y.Max));
        m_SizeDelta = Wanted = new(x.Length, y.Length);
        m_Position = new(x.Position, y.Position);
        m_IsPlaced = false;
        Natural = (m_GivenWidth == null ? ENatural.Width : 0) | (m_GivenHeight == null ? ENatural.Height : 0);
        Place();
    }

    /// <summary>Anchors, the pivot's position and the length along one axis.</summary>
    static (float Min, float Max, float Position, float Length) Side(bool atStart, bool atEnd, bool canStretch, float? length, float start, float end, float pivot)
    {
        if (canStretch && length == null) return (0, 1, start * (1 - pivot) - end * pivot, -start - end);
        float size = length ?? 0;
        if (atStart) return (0, 0, start + size * pivot, size);
        if (atEnd) return (1, 1, -end - size * (1 - pivot), size);
        return (0.5f, 0.5f, start + size * (pivot - 0.5f), size);
    }
}
