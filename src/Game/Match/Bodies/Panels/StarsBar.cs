using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>A row of stars, the first ones full. How both kinds look, its first and its last child show at the start.</summary>
public sealed class StarsBar : TQBehaviour
{
    Image[] m_Images = [];
    Sprite? m_Full, m_Empty;

    public void SetStarCount(int count)
    {
        for (int i = 0; i < m_Images.Length; i++) m_Images[i].Sprite = i < count ? m_Full : m_Empty;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Images = [.. Object.Children.Select(static star => star.Get<Image>()).OfType<Image>()];
        if (m_Images.Length > 0) m_Full = m_Images[0].Sprite;
        if (m_Images.Length > 1) m_Empty = m_Images[^1].Sprite;
        else TQLog.Error("StarsBar can't found a sprite for empty stars", this);
    }
}
