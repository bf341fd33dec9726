using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Game.Tests.App;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>What the player chooses in his bag out in a land.</summary>
public sealed class BagTests : IDisposable
{
    readonly ShellGame m_Shell = new();

    public void Dispose() => m_Shell.Dispose();

    [Fact]
    public void A_press_takes_a_net_in_hand_and_the_chosen_buddy_walks_along_once_the_bag_is_closed()
    {
        GameManager.Instance!.ChangeScene(EGameScene.ActionWorld);
        m_Shell.UntilIn(EGameScene.ActionWorld);
        var player = VoduzManager.Player!;
        var first = player.VoduzBuddies!.ActiveBuddyManager;
        m_Shell.Fsm.SetState(EAppState.InventoryItemMenu, FSM.EStack.Push);
        m_Shell.Game.Until(() => Rows().Count > 0);
        m_Shell.Game.Seconds(1);

        Rows()[^1].Click();
        m_Shell.Game.Seconds(0.5);
        Assert.Equal(ENetType.Silver, player.CaptureNet!.Net);
        Assert.Single(Rows(), static row => row.Get<Image>()!.Style == "card-chosen");

        var wanted = DataManager.MyPlayerBuddies.Last();
        Named("Buddies").Select(static o => o.Get<Toggle>()).First(static tab => tab != null)!.IsOn = true;
        m_Shell.Game.Seconds(1);
        Named("BuddyName").First(name => name.Get<Text>()!.Value == wanted.DisplayName).GetAbove<Toggle>()!.IsOn = true;
        m_Shell.Game.Seconds(0.5);
        Assert.Equal(first, player.VoduzBuddies.ActiveBuddyManager);
        m_Shell.Press("BackButton");
        m_Shell.Game.Until(() => player.VoduzBuddies.ActiveBuddyManager?.BuddyData?.ID == wanted.ID);
    }

    [Fact]
    public void A_remembered_net_is_one_of_those_in_the_bag_and_the_last_one_ends_it()
    {
        ProgressionSave.EquippedNet = nameof(ENetType.Silver);
        GameManager.Instance!.ChangeScene(EGameScene.ActionWorld);
        m_Shell.UntilIn(EGameScene.ActionWorld);
        var net = VoduzManager.Player!.CaptureNet!;
        Assert.Equal((ENetType.Silver, 1), (net.Net, net.CaptureNetData!.Amount));
        net.UseUp();
        net.TakeFromBag();
        Assert.Equal(ENetType.Base, net.Net);
        Localization.LoadLanguage(ESystemLanguage.German);
        m_Shell.Fsm.SetState(EAppState.InventoryItemMenu, FSM.EStack.Push);
        m_Shell.Game.Until(() => Rows().Count > 0);
        string[] names = [.. Rows().Select(static row => row.Object.Find("TitleItem")!.Get<Text>()!.Value)];
        string plain = Localization.GetLocalizedText("ItemTitleTQGame.CaptureNetData_Base"), bronze = Localization.GetLocalizedText("ItemTitleTQGame.CaptureNetData_Bronze");
        Localization.LoadLanguage(ESystemLanguage.English);
        Assert.Equal([plain, bronze], names);
    }

    static List<Button> Rows() => [.. Named("TitleItem").Select(static title => title.GetAbove<Button>()!)];
    static IEnumerable<SceneObject> Named(string name) => World.Scenes.Roots().SelectMany(static root => root.Descendants()).Where(o => o.Name == name && o.ActiveInHierarchy);
}
