using PawBrawl.App.Cameras;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Screens;
using PawBrawl.Menus.Wardrobe;

namespace PawBrawl.Menus.Matching;

/// <summary>A buddy of the player's team: itself, its class and its two skills.</summary>
public sealed class BuddyInfosPanelContentTabRenderer : TabsContentRenderer
{
    const string c_EntrySkillLoc = "ES", c_PassiveSkillLoc = "PS";

    Text? m_BuddyNameText, m_ClassNameText;
    Image? m_ClassImg;
    SceneObject? m_BuddyRdrRoot;
    BuddySkillsPanelRenderer? m_EntrySkillPanelRenderer, m_PassiveSkillPanelRenderer;
    BuddyRenderer? m_BuddyRdr;

    public void InitializeContent(FriendlyID? buddy, FriendlyID? skin)
    {
        if (buddy == null) return;
        m_EntrySkillPanelRenderer?.Initialize(buddy, c_EntrySkillLoc);
        m_PassiveSkillPanelRenderer?.Initialize(buddy, c_PassiveSkillLoc);
        SetBuddyNameText(Localization.NameOf(buddy.ToString()));
        var buddyClass = PawBrawlHelper.GetBuddyClass(buddy);
        SetClassNameText(buddyClass);
        SetArenaClassImage(buddyClass);
        if (m_BuddyRdrRoot == null) return;
        m_BuddyRdr = AddStateRenderer<BuddyRenderer>(m_BuddyRdrRoot);
        m_BuddyRdr.Initialize(buddy, skin, _ => Place());
    }

    public void SetBuddyNameText(string name)
    {
        if (m_BuddyNameText != null) m_BuddyNameText.Value = name;
    }

    public void SetClassNameText(EBuddyClass buddyClass)
    {
        if (m_ClassNameText != null) m_ClassNameText.Value = Localization.GetLocalizedText(buddyClass.ToString());
    }

    public void SetArenaClassImage(EBuddyClass buddyClass)
    {
        if (m_ClassImg != null && MainLobbyHelper.GetBuddyClassIcon(buddyClass) is { } icon) m_ClassImg.Sprite = icon;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_BuddyNameText, m_ClassNameText, m_ClassImg) = (Root!.Find("BuddyNameText")?.Get<Text>(), Root.Find("ClassNameText")?.Get<Text>(), Root.Find("ClassImage")?.Get<Image>());
        m_BuddyRdrRoot = Root.Find("Buddy");
        if (Root.Find("EntrySkillPanel") is not { } entry || Root.Find("PassiveSkillPanel") is not { } passive) return;
        m_EntrySkillPanelRenderer = AddStateRenderer<BuddySkillsPanelRenderer>(entry);
        m_PassiveSkillPanelRenderer = AddStateRenderer<BuddySkillsPanelRenderer>(passive);
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        ShowBuddy();
    }

    protected override void OnContentUnselected()
    {
        base.OnContentUnselected();
        m_BuddyRdr?.setActivate(false);
    }

    /// <summary>The buddy is loaded. Its tab may have been chosen, or left, meanwhile.</summary>
    void Place()
    {
        if (m_BuddyRdr?.BuddyGo == null) return;
        var pedestal = m_BuddyRdr.GeneratePedestal(null, play: false);
        m_BuddyRdr.setActivate(false);
        MeshRendererManager.Instance.RenderGameObjectByRenderTexture(pedestal);
        MeshRendererManager.Instance.RenderGameObjectByRenderTexture(m_BuddyRdr.BuddyGo);
        if (TQActiveInHierarchy) ShowBuddy();
    }

    void ShowBuddy()
    {
        m_BuddyRdr?.setActivate(true);
        m_BuddyRdr?.PlayPedestalAnim(null);
    }
}
