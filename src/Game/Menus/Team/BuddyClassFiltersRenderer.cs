/*
 * Runs a row of class filter buttons. OnSetRoot collects one entry for each class and one for all;
 * a press then goes through OnUIButton to NotifyFilterChanged, which raises OnFilterChanged and
 * lets UpdateFilterObjects redraw the marks and the name. m_CurrentFilter is what these paths
 * share: it stops repeated presses and decides which class the description popup is opened for.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Widgets;

namespace PawBrawl.Menus.Team;

/// <summary>Chooses which class of buddies is shown, or all, and explains the classes.</summary>
public sealed class BuddyClassFiltersRenderer : StateRenderer
{
    const string c_All = "All", c_InfosButton = "InfosButton", c_DescriptionPopup = "PawBrawl/BuddyClassDescriptionPopup";

    readonly List<UIBuddiesFilter> m_Selection = [];
    Text? m_FilterNameText;
    EBuddyClass m_CurrentFilter = EBuddyClass.None;

    /// <summary>The class, and whether all are to be seen.</summary>
    public event Action<EBuddyClass, bool>? OnFilterChanged;

    /// <summary>Marks a filter without telling anybody. None stands for all.</summary>
    public void UpdateFilterObjects(EBuddyClass filter)
    {
        m_CurrentFilter = filter;
        foreach (var button in m_Selection) button.Active = button.Filter == filter;
        if (m_FilterNameText != null) m_FilterNameText.Value = Localization.GetLocalizedText($"BuddyClass_{filter}");
    }

    public void NotifyFilterChanged(EBuddyClass filter, bool showDefaultCards)
    {
        // The current filter starts as None, so pressing All before any class was chosen raises no
        // event.
        if (filter == m_CurrentFilter) return;
        // Listeners run before m_CurrentFilter and the marks move on, so during the event this
        // renderer still holds the old filter.
        OnFilterChanged?.Invoke(filter, showDefaultCards);
        UpdateFilterObjects(filter);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        // Names are matched by substring and the order decides: a button with "All" in its name is
        // taken here, whatever else the name holds. The class search leaves out None, whose button
        // is called All.
        if (button.Name.Contains(c_All)) NotifyFilterChanged(EBuddyClass.None, true);
        else if (m_Selection.Find(filter => filter.Filter != EBuddyClass.None && button.Name.Contains(filter.Filter.ToString())) is { } chosen) NotifyFilterChanged(chosen.Filter, false);
        else if (button.Name.Contains(c_InfosButton)) OpenBuddyClassDescription();
        else return false;
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        // Relies on EBuddyClass running without gaps from None up to Count, which is only the
        // bound. A button that is not found still gets an entry; its parts are null and are
        // skipped when it is marked.
        for (var filter = EBuddyClass.None; filter < EBuddyClass.Count; filter++)
        {
            var button = Root!.Find("Filter" + (filter == EBuddyClass.None ? c_All : filter));
            m_Selection.Add(new(filter, button.Live()?.Find("BackgroundSelected"), button.Live()?.Find("Icon")?.Get<Image>()));
        }
        m_FilterNameText = Root!.Find("FilterNameText")?.Get<Text>();
    }

    void OpenBuddyClassDescription()
    {
        BuddyClassDescriptionPopUpContent.AddNextData(m_CurrentFilter);
        Main.PopUpInfo("", title: Localization.GetLocalizedText("BuddyClasses"), popupVariant: c_DescriptionPopup);
    }

    /// <summary>What shows that a filter is chosen.</summary>
    sealed record UIBuddiesFilter(EBuddyClass Filter, SceneObject? BackgroundSelected, Image? IconImage)
    {
        static readonly Color c_ColorDisable = Color.White with { A = 0.6f };

        [NotSetting] public bool Active
        {
            get;
            set
            {
                field = value;
                BackgroundSelected.Live()?.SetActive(value);
                if (IconImage != null) IconImage.Color = value ? Color.White : c_ColorDisable;
            }
        }
    }
}
