using PawBrawl.App.Items;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Rewards;

/// <summary>All rewards of a pop-up in small; those to come are still wrapped. Left out for a single one and for more than fit.</summary>
public sealed class RewardOverview : TQBehaviour
{
    const int c_Most = 5;

    readonly List<SceneObject> m_Slots = [];
    PossibleReward[] m_Rewards = [];

    public void SetRewards(PossibleReward[] rewards)
    {
        m_Rewards = rewards;
        if (!FindGameObject(out var template, "SmallTemplate", setActive: false) || rewards.Length is 1 or > c_Most) return;
        foreach (var _ in rewards)
        {
            var slot = template.Copy(Object);
            slot.SetActive(true);
            m_Slots.Add(slot);
        }
    }

    /// <summary>Those before it have been seen.</summary>
    public void Open(int index)
    {
        if (m_Slots.Count == 0) return;
        if (index > 0) m_Slots[index - 1].Find("Seen")?.SetActive(true);
        m_Slots[index].Find("Wrapped")?.SetActive(false);
        m_Slots[index].Find("InventoryItemIcon")?.SetActive(true);
        m_Slots[index].Find("InventoryItemIcon")?.Get<InventoryItemIcon>()?.SetItem(m_Rewards[index].Item);
    }
}
