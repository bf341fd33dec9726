using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Fighters.Panels;

/// <summary>A creature's age: full stars and empty ones. Of its template the first star is full and the last one empty.</summary>
public sealed class StarsBar : TQBehaviour
{
    List<Image> m_Images = [];
    Sprite? m_SpriteEmpty, m_SpriteFull;

    public void SetStarCount(int count)
    {
        for (int i = 0; i < m_Images.Count; i++) m_Images[i].Sprite = i < count ? m_SpriteFull : m_SpriteEmpty;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Images = [.. Object.Children.Select(static star => star.Get<Image>()).OfType<Image>()];
        if (m_Images.Count > 0) m_SpriteFull = m_Images[0].Sprite;
        if (m_Images.Count > 1) m_SpriteEmpty = m_Images[^1].Sprite;
        else TQLog.Error("StarsBar can't found a sprite for empty stars");
    }
}
