using PawBrawl.App.Collectables;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.Online;
using PawBrawl.Menus.Rewards;
using PawBrawl.Online.Session;

namespace PawBrawl.Game.Tests.Menus;

/// <summary>Whoever shows a reward goes on exactly once, with the player's things up to date.</summary>
public sealed class RewardTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly List<string> m_Heard = [];

    public RewardTests() => m_Game.Loop.Add(new UserInterface());
    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void All_who_wait_for_the_inventory_go_on_when_it_has_come()
    {
        PopUpHelper.CheckModulesRefreshOnPopupClosed(() => m_Heard.Add("nothing to wait for"));
        using var services = new FakeServices();
        services.Answer("GetInventoryItems", FakeServices.c_Refused);
        services.Hold("GetInventoryItems");
        Assert.NotNull(ClientPlayFabManager.Instance);
        PossibleReward[] rewards = [new(null, 1, 1)];
        PopUpHelper.RefreshModule(EModuleType.Inventory, rewards, ignoreCurrency: false);
        PopUpHelper.CheckModulesRefreshOnPopupClosed(() => { m_Heard.Add("first"); throw new InvalidOperationException("on purpose"); });
        PopUpHelper.CheckModulesRefreshOnPopupClosed(() => m_Heard.Add("second"));
        Assert.Equal(["nothing to wait for"], m_Heard);
        services.LetGo("GetInventoryItems");
        m_Game.Until(() => m_Heard.Count > 1);
        Assert.Equal(["nothing to wait for", "first", "second"], m_Heard);
        m_Game.TakeErrors();
    }

    [Theory]
    [InlineData(250, 40, 250)]
    [InlineData(10.5, -1, 10)]
    [InlineData(250, -1, 250)]
    public void Every_icon_brings_its_share(double quantity, int icons, double sum)
    {
        World.Clock.TimeScale = 0;
        CollectableInventoryManager.CollectWithAnim(ECollectableType.Coin, quantity, default, true, icons, () => m_Heard.Add("done"));
        m_Game.Seconds(1);
        Assert.Equal(sum, CollectableInventoryManager.Collected(ECollectableType.Coin));
        Assert.Equal(["done"], m_Heard);
        ProgressionSave.ResetSave();
        Assert.Equal(0, CollectableInventoryManager.Collected(ECollectableType.Coin));
    }

    [Fact]
    public void The_largest_amounts_come_first() =>
        Assert.Equal([40, 3, 1], PopUpHelper.SortPossibleRewards([new(null, 1, 1), new(null, 40, 40), new(null, 3, 3)])!.Select(r => r.MaxQuantity));
}
