using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A row of beds, copies of the hidden object "BuddySlotTemplate".</summary>
public sealed class BuddySlotsRenderer : StateRenderer
{
    readonly List<BuddySlotRenderer> m_BuddySlotRdrs = [];
    SceneObject m_BuddySlotTemplate = null!;

    /// <summary>None for a free bed.</summary>
    public event Action<BuddyData?>? OnBuddySelected;

    /// <param name="timeIsRestopCost">The beds tell how long a buddy would sleep.</param>
    public void SetData(RestStopTypeData type, IEnumerable<BuddyData?> buddies, bool timeIsRestopCost)
    {
        if (Root is not { } root || m_BuddySlotTemplate == null) return;
        UnregisterUICallback(root, false);
        foreach (var slot in m_BuddySlotRdrs)
        {
            slot.Root.Live()?.Destroy();
            RemoveStateRenderer(slot);
        }
        m_BuddySlotRdrs.Clear();
        foreach (var buddy in buddies)
        {
            var made = m_BuddySlotTemplate.Copy(m_BuddySlotTemplate.Parent);
            made.SetActive(true);
            var slot = AddStateRenderer<BuddySlotRenderer>(made);
            slot.TimeIsRestopCost = timeIsRestopCost;
            slot.SetBuddy(buddy, type);
            slot.OnSelected += selected => OnBuddySelected?.Invoke(selected);
            m_BuddySlotRdrs.Add(slot);
        }
        RegisterUICallback(root, false);
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindGameObject(out m_BuddySlotTemplate, "BuddySlotTemplate", setActive: false);
    }
}
