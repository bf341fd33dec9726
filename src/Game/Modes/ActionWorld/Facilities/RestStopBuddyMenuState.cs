using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>The player's tired buddies, the most tired first, of whom one is chosen to rest.</summary>
[StateOf<GameAppState>]
public sealed class RestStopBuddyMenuState : WorldMenuState
{
    RestStopTypeData m_RestStopTypeData;
    Action<BuddyData>? m_OnBuddySelected;

    public RestStopBuddyMenuState() : base(EAppState.RestStopBuddyMenu, "Facilities/RestStop/") => m_BackgroundBehaviour = EBackBehaviour.Hidden;

    public static void Show(FSM fsm, RestStopTypeData type, Action<BuddyData> onBuddySelected)
    {
        if (Open<RestStopBuddyMenuState>(fsm, EAppState.RestStopBuddyMenu, stack: FSM.EStack.Push) is { } menu) (menu.m_RestStopTypeData, menu.m_OnBuddySelected) = (type, onBuddySelected);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (!FindGameObject(out var root, "BuddySlots")) return;
        var slots = AddStateRenderer<BuddySlotsRenderer>(root);
        slots.OnBuddySelected += SelectChoice;
        BuddyData[] tired = [.. DataManager.MyPlayerBuddies.Where(static buddy => buddy.RestStopID == null && buddy.Stamina < buddy.StaminaMax).OrderBy(static buddy => buddy.Stamina / (float)buddy.StaminaMax)];
        slots.SetData(m_RestStopTypeData, tired.Select(static buddy => (BuddyData?)buddy), timeIsRestopCost: true);
        if (FindGameObject(out var nobody, "Nobody")) nobody.SetActive(tired.Length == 0);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("BackButton") && !button.Name.Contains("Close")) return false;
        SelectChoice(null);
        return true;
    }

    void SelectChoice(BuddyData? buddy) => CloseWithAnim(() =>
    {
        if (buddy is { } chosen) m_OnBuddySelected?.Invoke(chosen);
    });
}
