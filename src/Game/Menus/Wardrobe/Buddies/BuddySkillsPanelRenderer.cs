using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>One of a buddy's two skills in words.</summary>
public sealed class BuddySkillsPanelRenderer : StateRenderer
{
    Text? m_NameText, m_DescriptionText;

    /// <param name="prefix">Of the texts: ES for what it does when it comes, PS for what it does while it is out.</param>
    public void Initialize(FriendlyID buddy, string prefix)
    {
        if (m_NameText != null) m_NameText.Value = Localization.GetLocalizedText($"{prefix}_Name_{buddy}");
        if (m_DescriptionText != null) m_DescriptionText.Value = Localization.GetLocalizedText($"{prefix}_Desc_{buddy}");
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_NameText, m_DescriptionText) = (Root!.Find("SkillName")?.Get<Text>(), Root.Find("DescriptionText")?.Get<Text>());
    }
}
