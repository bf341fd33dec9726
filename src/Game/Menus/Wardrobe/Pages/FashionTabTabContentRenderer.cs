/*
 * Builds a page's tabs from an enum in two steps, with object names as the link. OnSetRoot copies
 * the tab and content templates for each allowed value and names the copies after it; Init, which
 * must come later, parses those names back into values. Subclasses supply content and icon and
 * enter the content in m_DictRdrToKey, from which OnTabChanged takes the value for the title.
 */
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A page with a tab for each value of an enum.</summary>
public abstract class FashionTabTabContentRenderer<T> : FashionTabContentRenderer where T : struct, Enum
{
    protected readonly Dictionary<TabsContentRenderer, T> m_DictRdrToKey = new(ReferenceEqualityComparer.Instance);
    protected TabsRenderer? m_Tabs;
    SceneObject? m_TabRoot;

    /// <summary>To be called once it has its avatar.</summary>
    public virtual void Init(FSM fsm)
    {
        // Before OnSetRoot, or without a SubTabsArea, no tabs are made and m_Tabs stays null.
        if (m_TabRoot == null) return;
        // Assigned before RegisterTabs, because CreateRendererHandler may add its content through
        // m_Tabs.
        m_Tabs = AddStateRenderer<TabsRenderer>(m_TabRoot);
        m_Tabs.OnTabChanged += OnTabChanged;
        // A panel whose name is no value of T, such as TabContentTemplate, yields null instead of
        // a content.
        m_Tabs.RegisterTabs(panel => Enum.TryParse<T>(panel.Name, out var key) && IsElementAllowed(key) ? CreateRendererHandler(panel, key) : null, onTab: tab =>
        {
            if (tab.Find("ItemIcon")?.Get<Image>() is { } image && Enum.TryParse<T>(tab.Name, out var key) && GetIcon(key) is { } icon) image.Sprite = icon;
        });
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_DictRdrToKey.Clear();
    }

    protected virtual bool IsElementAllowed(T key) => true;
    protected abstract TabsContentRenderer CreateRendererHandler(SceneObject panel, T key);
    protected abstract Sprite? GetIcon(T key);

    /// <summary>The name of one of them in the title.</summary>
    protected virtual string GetTitleId(T key) => key.ToString();

    protected virtual void OnTabChanged(TabsContentRenderer content)
    {
        if (m_DictRdrToKey.TryGetValue(content, out var key)) TitleText(Localization.GetLocalizedText("Ui_TitleWithPart", Localization.GetLocalizedText(m_TitleKeyID), Localization.GetLocalizedText(GetTitleId(key))));
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_TabRoot = Root!.Find("SubTabsArea");
        if (m_TabRoot == null || m_TabRoot.Find("TabTemplate") is not { } tab || m_TabRoot.Find("TabContentTemplate") is not { } content) return;
        foreach (var key in Enum.GetValues<T>().Where(IsElementAllowed))
        {
            // Tab and content must bear the same name, exactly that of the value, or Init cannot
            // match them to it.
            tab.Copy(tab.Parent).Name = key.ToString();
            content.Copy(content.Parent).Name = key.ToString();
        }
        tab.SetActive(false);
        content.SetActive(false);
    }
}
