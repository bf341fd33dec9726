using PawBrawl.Data.Items;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Rewards;

/// <summary>Rewards one after the other, each as a copy of "RewardTemplate".</summary>
public abstract class RewardQueue<T> : TQBehaviour where T : BaseRewardDisplay
{
    readonly List<T> m_Queue = [];
    T m_RewardTemplate = null!;
    int m_Index;

    public bool IsLastReward => m_Index >= m_Queue.Count;

    /// <summary>How many have come, with the one that is shown.</summary>
    public int Shown => m_Index;

    /// <summary>The one to come; none after the last.</summary>
    public T? Next => m_Queue.ElementAtOrDefault(m_Index);

    /// <summary>What is no item is left out.</summary>
    public void SetPossibleRewards(PossibleReward[]? rewards)
    {
        if (m_RewardTemplate == null) return;
        ClearChild();
        foreach (var reward in rewards ?? [])
        {
            if (reward?.Item == null) continue;
            var copy = m_RewardTemplate.Object.Copy(Object);
            copy.SetActive(false);
            var display = copy.Get<T>()!;
            display.SetReward(reward);
            m_Queue.Add(display);
        }
        m_Index = 0;
        m_RewardTemplate.Object.SetActive(false);
    }

    /// <param name="onTurn">The one before has gone, and the next one comes.</param>
    /// <param name="onShown">Like the other not called after the last one, which then goes.</param>
    public void IterateNextReward(Action? onTurn, Action? onShown)
    {
        var (last, next) = (m_Queue.ElementAtOrDefault(m_Index - 1), m_Queue.ElementAtOrDefault(m_Index));
        m_Index = Math.Min(m_Index + 1, m_Queue.Count);
        if (last == null) Show();
        else CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(last.Live()?.Object, "Fade", onEndAnimation: () =>
        {
            Show();
            last.Live()?.Object.SetActive(false);
        }));

        void Show()
        {
            if (next == null) return;
            onTurn?.Invoke();
            next.Object.SetActive(true);
            CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(next.Live()?.Object, "Bump", onEndAnimation: onShown));
        }
    }

    /// <summary>For rewards that nobody steps through.</summary>
    public void ShowAll()
    {
        foreach (var display in m_Queue) display.Object.SetActive(true);
        m_Index = m_Queue.Count;
    }

    public void ClearChild()
    {
        foreach (var display in m_Queue) display.Live()?.Object.Destroy();
        m_Queue.Clear();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_RewardTemplate, "RewardTemplate", setActive: false);
    }
}

public sealed class InventoryItemRewardQueue : RewardQueue<InventoryItemRewardDisplay>;

public sealed class AutoConsumableItemRewardQueue : RewardQueue<AutoConsumableItemRewardDisplay>;
