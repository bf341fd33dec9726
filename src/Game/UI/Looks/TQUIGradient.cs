using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Looks;

/// <summary>Paints the image beside it in four colours, one a corner. Waits for its first user.</summary>
public sealed class TQUIGradient : TQBehaviour
{
    [Setting] Color m_TopRightColor = Color.White;
    [Setting] Color m_TopLeftColor = Color.White;
    [Setting] Color m_BottomRightColor = Color.White;
    [Setting] Color m_BottomLeftColor = Color.White;

    /// <summary>Above a half, the upper colours reach down to the lower edge.</summary>
    [Setting] float m_MinOffset = 0.5f;

    /// <summary>Below 1, the lower colours reach up to the upper edge.</summary>
    [Setting] float m_MaxOffset = 1;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (Get<Image>() is not { } image) return;
        float low = m_MinOffset - 0.5f, high = m_MaxOffset;
        image.Color = Color.Lerp(m_BottomLeftColor, m_TopLeftColor, high);
        image.LowerColor = Color.Lerp(m_BottomLeftColor, m_TopLeftColor, low);
        image.RightColor = Color.Lerp(m_BottomRightColor, m_TopRightColor, high);
        image.LowerRightColor = Color.Lerp(m_BottomRightColor, m_TopRightColor, low);
    }
}
