using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Buttons;

namespace PawBrawl.Menus.Rewards;

/// <summary>
/// A small feast: each reward comes upon the light of its rarity, and each press leads to the next. Where there are many, all can be
/// taken at once.
/// </summary>
public class InventoryRewardPopupContent : RewardPopupContent<InventoryItemRewardDisplay>
{
    /// <summary>More are many.</summary>
    const int c_Few = 3;

    [Setting] Button? m_NextButton;

    SceneObject? m_Close;
    RewardStage? m_Stage;
    RewardOverview? m_Overview;

    bool m_IsAsked;

    /// <summary>Something moves. One press is kept until it has come.</summary>
    protected bool IsComing
    {
        get;
        set
        {
            field = value;
            if (!value && m_IsAsked) CoroutineManager.DelayOneFrame(Continue, this);
        }
    }

    PossibleReward[] Items => field ??= Array.FindAll(Rewards, static reward => reward.Item != null);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Close = Object.Find(nameof(EPopUpButton.Close));
        (m_Stage, m_Overview) = (Object.GetBelow<RewardStage>(), Object.GetBelow<RewardOverview>());
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_Overview.Live()?.SetRewards(Items);
        m_Close.Live()?.SetActive(Items.Length is 0 or > c_Few);
        // Registered only now: a press before the rewards are there would hide the button that leads through them.
        if (m_NextButton != null) m_NextButton.Clicked += Continue;
        Continue();
    }

    protected virtual void ShowNextReward()
    {
        if (m_RewardQueue is not { IsLastReward: false } queue)
        {
            Finish();
            return;
        }
        IsComing = true;
        var (next, display) = (Items[queue.Shown], queue.Next);
        m_Overview.Live()?.Open(queue.Shown);
        if (queue.Shown == Items.Length - 1) Finish();
        queue.IterateNextReward(() =>
        {
            if (m_Stage.Live()?.Show(next) == true) display.Live()?.HidePicture();
        }, () => IsComing = false);
    }

    void Continue()
    {
        m_IsAsked = IsComing;
        if (!IsComing) ShowNextReward();
    }

    /// <summary>What is left is to take them.</summary>
    void Finish()
    {
        m_NextButton.Live()?.Object.SetActive(false);
        m_Close.Live()?.SetActive(true);
    }
}
