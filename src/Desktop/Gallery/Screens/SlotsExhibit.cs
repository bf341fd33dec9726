using PawBrawl.App.MetaGames;
using PawBrawl.App.MetaGames.Inventory;
using PawBrawl.App.MetaGames.Widgets;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Objects;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>Slots, stocks and the wheel for what a player owns, and the small widgets of side games, all to be played with.</summary>
public sealed class SlotsExhibit : Exhibit
{
    static readonly (string Name, string Type, int Amount)[] s_Owned = [("Crystal", "IGC", 12), ("Lumite", "PGC", 3), ("Fluffkin", "Buddy", 1), ("Ridazov", "Buddy", 0)];

    public override void Show(string name)
    {
        ReadTexts();
        var canvas = new SceneObject("Canvas").Add<Canvas>().Object;
        Finder.AddRoot(ERoot.Canvas, canvas);
        AssetLoader.LoadAssetPackageAsync(_ => { if (canvas != null) Fill(canvas); }, true, EBundle.Static, EBundle.Common, EBundle.UI, EBundle.Catalog, EBundle.PB_MetaGames);
    }

    static void Fill(SceneObject canvas)
    {
        if (CatalogItemManager.Current == null) Own();
        var page = World.Assets.Load<SceneObject>("UI/Toolkit/Slots")!.Copy(canvas, keepName: true).Add<ToolkitPage>();
        var bag = page.Object.GetBelow<InventoryLayoutFiller>()!;
        bag.GetAndCreateItems();
        foreach (var slot in bag.Slots) slot.PrepareSlot();
        var free = Part<ItemSlot>("FreeSlot");
        free.SetWhiteList([EItemContentType.IGC, EItemContentType.PGC, EItemContentType.Buddy]);
        free.OnClick += () => page.Tell("The free slot was clicked", null);
        Part<ItemSlotConsume>("MouthSlot").OnConsume += item => page.Tell($"{item.InventoryItem?.FriendlyID} was eaten", null);

        var (bar, words, mood, panel) = (Part<MGIconSlider>("Bar"), Part<SliderText>("Words"), Part<MGDisplayUniqueElement>("Moods"), Part<MGSider>("Panel"));
        int changes = 0;
        page.Presses["MoodButton"] = Change;
        page.Presses["PanelButton"] = () => panel.Open = true;
        panel.SetOpen(false, noTransition: true, noSound: true);
        Change();

        void Change()
        {
            mood.ChangeElement(changes++ % 2 == 0 ? "Sun" : "Heart");
            bar.SetValue(changes, 10);
            words.SetValue(changes, 10);
            words.SetText($"{changes} / 10");
        }

        T Part<T>(string part) where T : class => page.Object.Find(part)!.Get<T>()!;
    }

    /// <summary>A bare gallery has no player.</summary>
    static void Own()
    {
        _ = (new CatalogItemManager(), new InventoryItemManager());
        foreach (var (name, type, amount) in s_Owned)
        {
            var item = CatalogItemData.NewCatalogItem(new() { Id = name, AlternateIds = [new(BackendAlternateId.c_FriendlyId, name)], ContentType = type, Title = new() { [BackendCatalogItem.c_AllLanguages] = name }, Description = new() { [BackendCatalogItem.c_AllLanguages] = "" }, DisplayProperties = [] })!;
            item.RegisterToManager();
            if (amount > 0) InventoryItemData.NewInventoryItem(new BackendInventoryItem { Id = name, StackId = BackendInventoryItem.c_DefaultStack, Amount = amount }, item, 0)!.RegisterToManager();
        }
    }
}
