using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The beds of a rest stop. A free one asks who shall sleep there.</summary>
[StateOf<GameAppState>]
public sealed class RestStopMenuState : WorldMenuState
{
    const int c_MaxVisibleSlot = 3;

    Text m_TitleText = null!;
    ScrollView m_ScrollRect = null!;
    SlotsAvailability m_SlotsAvailability = null!;
    BuddySlotsRenderer? m_BuddySlotsRdr;
    RestStopData m_RestStopData;
    RestStopTypeData m_RestStopTypeData;

    public RestStopMenuState() : base(EAppState.RestStopMenu, "Facilities/RestStop/") => m_BackgroundBehaviour = EBackBehaviour.Active;

    public static void Show(FSM fsm, RestStopData stop, RestStopTypeData type, Action? onExitState) => Open<RestStopMenuState>(fsm, EAppState.RestStopMenu, onExitState, FSM.EStack.Push)?.LoadData(stop, type);

    public void LoadData(RestStopData stop, RestStopTypeData type)
    {
        (m_RestStopData, m_RestStopTypeData) = (stop, type);
        OnRefreshData();
    }

    public override void Enter()
    {
        base.Enter();
        DataManager.OnRested += RefreshBuddySlots;
    }

    public override void Exit()
    {
        DataManager.OnRested -= RefreshBuddySlots;
        base.Exit();
        m_BuddySlotsRdr = null;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponent(out m_TitleText, "HeaderTitleText");
        FindComponent(out m_SlotsAvailability, "SlotsAvailability");
        FindComponent(out m_ScrollRect, "ScrollView");
        if (FindGameObject(out var slots, "BuddySlots"))
        {
            m_BuddySlotsRdr = AddStateRenderer<BuddySlotsRenderer>(slots);
            m_BuddySlotsRdr.OnBuddySelected += OnBuddySelectedEvent;
        }
        OnRefreshData();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Back") && !button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }

    void OnRefreshData()
    {
        RefreshBuddySlots();
        if (m_TitleText != null && !string.IsNullOrEmpty(m_RestStopData.DisplayName)) m_TitleText.Value = Localization.NameOf(m_RestStopData.DisplayName);
    }

    void RefreshBuddySlots()
    {
        if (m_BuddySlotsRdr == null) return;
        UseBuddyScrollerOrNot();
        var resting = DataManager.GetRestBuddyData(m_RestStopData);
        int free = Math.Max(0, m_RestStopTypeData.SlotMax - resting.Count);
        m_BuddySlotsRdr.SetData(m_RestStopTypeData, [.. resting.Select(static buddy => (BuddyData?)buddy), .. Enumerable.Repeat<BuddyData?>(null, free)], timeIsRestopCost: false);
        if (m_SlotsAvailability != null) (m_SlotsAvailability.TakenSlotCount, m_SlotsAvailability.SlotCount) = (resting.Count, m_RestStopTypeData.SlotMax);
    }

    /// <summary>A few beds stand still in the middle of the sheet.</summary>
    void UseBuddyScrollerOrNot()
    {
        if (m_ScrollRect == null || m_BuddySlotsRdr!.Root is not { } slots) return;
        bool scrolls = m_RestStopTypeData.SlotMax > c_MaxVisibleSlot;
        m_ScrollRect.Object.SetActive(scrolls);
        slots.SetParent(scrolls ? m_ScrollRect.Object.Find("Content") : m_ScrollRect.Object.Parent, keepWorld: false);
    }

    void OnBuddySelectedEvent(BuddyData? buddy)
    {
        if (buddy == null) RestStopBuddyMenuState.Show(Fsm!, m_RestStopTypeData, OnBuddySelectedToRest);
    }

    void OnBuddySelectedToRest(BuddyData buddy) => RestStopConfirmBuddyMenuState.Show(Fsm!, m_RestStopTypeData, buddy, OnConfirmation);

    /// <summary>A rest costs nothing, with whichever button it is taken.</summary>
    void OnConfirmation(BuddyData buddy, ECollectableType currency)
    {
        DataManager.SetData(buddy with { RestStopID = m_RestStopData.ID, RestStopStartTime = DataManager.ServerTime });
        ProgressionSave.ApplySave();
        RefreshBuddySlots();
    }
}
