using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>Five stars, so many of them lit.</summary>
public sealed class BuddyStarsRenderer : StateRenderer
{
    const int c_TotalStars = 5;

    readonly List<Toggle> m_Stars = [];
    Toggle? m_StarTemplate;

    public int ActiveStars
    {
        get;
        set
        {
            field = value;
            OnStarsUpdated(clearStars: false);
        }
    }

    public void OnStarsUpdated(bool clearStars)
    {
        if (clearStars || m_Stars.Count != c_TotalStars) CreateStars();
        for (int i = 0; i < m_Stars.Count; i++) m_Stars[i].IsOn = i < ActiveStars;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_StarTemplate = Root!.Find("BuddyStarToggleTemplate")?.Get<Toggle>();
        m_StarTemplate.Live()?.Object.SetActive(false);
    }

    void CreateStars()
    {
        foreach (var star in m_Stars) star.Object.Destroy();
        m_Stars.Clear();
        if (m_StarTemplate == null) return;
        for (int i = 0; i < c_TotalStars; i++) CreateStar(m_StarTemplate.Object);
    }

    void CreateStar(SceneObject template)
    {
        var star = template.Copy(template.Parent);
        star.SetActive(true);
        m_Stars.Add(star.Get<Toggle>()!);
    }
}
