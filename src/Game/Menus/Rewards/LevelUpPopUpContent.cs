using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Rewards;

/// <summary>The new level above its rewards.</summary>
public sealed class LevelUpPopUpContent : InventoryRewardPopupContent
{
    const string c_LevelData = "LevelData";

    protected override void OnCreate()
    {
        base.OnCreate();
        if (FindComponent<Text>(out var level, "LevelNumber")) level.Value = GetData<PlayerLevelUpData>(c_LevelData)?.Level?.ToString() ?? "";
    }
}
