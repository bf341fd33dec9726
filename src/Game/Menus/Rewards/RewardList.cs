/*
 * Fills a list with copies of a hidden template, one for each reward. OnCreate finds and hides the
 * templates; each SetPossibleRewards then clears the earlier copies and adds new ones through Add.
 * Being active is what tells a copy from a template, so the templates must stay hidden.
 */
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Rewards;

/// <summary>Many rewards at once, as copies of "RewardTemplate"; between groups stands a copy of "SeparatorTemplate".</summary>
public abstract class RewardList<T> : TQBehaviour where T : BaseRewardDisplay
{
    T m_RewardTemplate = null!;
    SceneObject m_SeparatorTemplate = null!;

    /// <summary>What is no item is left out.</summary>
    public void SetPossibleRewards(PossibleReward[]? rewards)
    {
        // Before OnCreate, or without a template, the list is left as it is.
        if (m_RewardTemplate == null) return;
        ClearChild();
        foreach (var reward in rewards ?? [])
            if (reward?.Item != null) Add(reward);
    }

    public void SetPossibleRewards(PossibleReward[][]? groups)
    {
        if (m_RewardTemplate == null || m_SeparatorTemplate == null) return;
        ClearChild();
        for (int i = 0; i < (groups?.Length ?? 0); i++)
        {
            // Stands before each group but the first, so three groups get two separators, even if
            // one of them is empty.
            if (i > 0) m_SeparatorTemplate.Copy(Object).SetActive(true);
            // Unlike the flat list, groups are not searched for rewards without an item.
            foreach (var reward in groups![i]) Add(reward);
        }
    }

    /// <summary>
    /// Null stays null and so empties the list.
    /// </summary>
    public void SetPossibleRewards(PossibleRarityRewards[][]? groups) => SetPossibleRewards(groups?.Select(static group => group.Select(PossibleReward.GetFrom).ToArray()).ToArray());

    public void ClearChild()
    {
        // Takes every active child, not only copies made here. ToArray fixes the selection before
        // Destroy can change the children.
        foreach (var child in Object.Children.Where(static child => child.Active).ToArray()) child.Destroy();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Hidden here, which keeps the template out of sight and out of reach of ClearChild.
        FindComponent(out m_RewardTemplate, "RewardTemplate", setActive: false);
        FindGameObject(out m_SeparatorTemplate, "SeparatorTemplate", setActive: false);
    }

    void Add(PossibleReward reward)
    {
        var copy = m_RewardTemplate.Object.Copy(Object);
        // Switched on because its template is hidden; ClearChild would also pass over an inactive
        // copy.
        copy.SetActive(true);
        copy.Get<T>()!.SetReward(reward);
    }
}

public sealed class InventoryItemRewardList : RewardList<InventoryItemRewardDisplay>;
public sealed class InventoryItemRewardWithDescriptionList : RewardList<InventoryItemRewardWithDescriptionDisplay>;
/// <summary>Waits for its first user.</summary>
public sealed class AutoConsumableRewardList : RewardList<AutoConsumableItemRewardDisplay>;
/// <summary>Waits for its first user.</summary>
public sealed class UniqueItemRewardList : RewardList<UniqueItemRewardDisplay>;
/// <summary>Waits for its first user.</summary>
public sealed class UniqueItemRewardWithDescriptionList : RewardList<UniqueItemRewardDisplayWithDesctipion>;
