using PawBrawl.App.Screens;
using PawBrawl.Data.Items;

namespace PawBrawl.Menus.Rewards;

/// <summary>Shows everything that was won, as copies of the display called "RewardTemplate".</summary>
public abstract class RewardPopupContent<T> : PopupDataContent<RewardPopupContent<T>> where T : RewardDisplay
{
    const string c_Template = "RewardTemplate";

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!FindComponent<T>(out var template, c_Template, setActive: false)) return;
        foreach (var reward in GetData<PossibleReward[]>() ?? [])
        {
            var copy = template.Object.Copy(template.Object.Parent);
            copy.SetActive(true);
            copy.Get<T>()!.SetReward(reward);
        }
    }
}

public class InventoryRewardPopupContent : RewardPopupContent<InventoryItemRewardDisplay>;

public sealed class AutoConsumableRewardPopupContent : RewardPopupContent<AutoConsumableItemRewardDisplay>;
