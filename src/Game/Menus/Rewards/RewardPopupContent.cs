using PawBrawl.App.PopUps;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Rewards;

/// <summary>What was won, in a pop-up. All contents with the same kind of display take their rewards from one queue of data.</summary>
public abstract class RewardPopupContent<T> : PopupDataContent<RewardPopupContent<T>> where T : BaseRewardDisplay
{
    protected RewardQueue<T>? m_RewardQueue;

    protected PossibleReward[] Rewards => field ??= GetData<PossibleReward[]>() ?? [];

    /// <summary>For the control that takes the rewards.</summary>
    public void PlayValidationSound() => Play(EFmodEvent.PawBrawl_MetaGames_Common_Inventory_CollectValidation);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RewardQueue = Object.Find("InventoryItemRewardQueue")?.Get<RewardQueue<T>>();
        Play(Rewards.Length == 0 || !Array.TrueForAll(Rewards, PopUpHelper.IsCurrency) ? EFmodEvent.Menu_Reward_Basic
            : Array.TrueForAll(Rewards, static reward => reward.CatalogItemData!.ContentType == EItemContentType.IGC) ? EFmodEvent.Menu_Reward_Crystal : EFmodEvent.Menu_Reward_Lumite);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_RewardQueue.Live()?.SetPossibleRewards(Rewards);
    }

    static void Play(Guid sound) => new SoundEvent(sound).Play();
}

/// <summary>What was used at once. Nobody steps through it.</summary>
public sealed class AutoConsumableRewardPopupContent : RewardPopupContent<AutoConsumableItemRewardDisplay>
{
    protected override void OnStart()
    {
        base.OnStart();
        m_RewardQueue.Live()?.ShowAll();
    }
}
