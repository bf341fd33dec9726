/*
 * Plays inventory slots with a simulated mouse on a 1280 by 720 canvas. The constructor starts the
 * input and interface loops, waits for the asset packages and registers three catalogue items,
 * from which the tests make owned ones. Stock and Add place a slot by its x offset from the middle
 * of the screen, and Move and Drag take the same offsets, so a test names a slot by its x.
 * Outcomes are read only after these helpers have let frames pass.
 */
using System.Numerics;
using PawBrawl.App.MetaGames.Inventory;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.App;

/// <summary>Owned items are carried from slot to slot with the mouse, and taken out of the wheel.</summary>
public sealed class ItemSlotTests : IDisposable
{
    readonly ContentGame m_Content = new();
    readonly CatalogItemManager m_Catalog = new();
    readonly InventoryItemManager m_Inventory = new();
    readonly InputDevices m_Input;
    readonly SceneObject m_Canvas;

    public ItemSlotTests()
    {
        m_Input = Game.Loop.Add(new InputDevices());
        Game.Loop.Add(new UserInterface()).ScreenSize = new(1280, 720);
        m_Canvas = new SceneObject("Canvas").Add<Canvas>().Object;
        Finder.AddRoot(ERoot.Canvas, m_Canvas);
        // Each package is waited for in turn, because Add later loads its templates synchronously
        // and needs them in memory.
        foreach (var package in new[] { EBundle.Common, EBundle.PB_MetaGames, EBundle.Catalog }) m_Content.Wait<bool>(done => AssetLoader.LoadAssetPackageAsync(package, done));
        // One item of each content type, so that a white list can tell them apart. Id and
        // FriendlyId are the same word, which lets Own and Stock use a single name for both.
        foreach (var (name, type) in new[] { ("Crystal", "IGC"), ("Lumite", "PGC"), ("Ridev", "Buddy") })
            CatalogItemData.NewCatalogItem(new() { Id = name, AlternateIds = [new("FriendlyId", name)], ContentType = type, Title = new() { ["NEUTRAL"] = name }, Description = new() { ["NEUTRAL"] = "" }, DisplayProperties = [] })!.RegisterToManager();
    }

    public void Dispose() => m_Content.Dispose();

    TestGame Game => m_Content.Game;

    [Fact]
    public void A_drag_takes_one_out_of_a_stack_and_what_does_not_fit_flies_home()
    {
        var (stock, free, picky, mouth) = (Stock("Crystal", 3, -400), Add<ItemSlot>("ItemSlot", -100), Add<ItemSlot>("ItemSlot", 200), Add<ItemSlotConsume>("ItemSlotConsume", 500));
        picky.SetWhiteList(EItemContentType.Buddy);
        var (refused, eaten) = (0, 0);
        picky.OnRejectedItem += _ => refused++;
        mouth.OnConsume += _ => eaten++;

        // Crystal is IGC and the slot at 200 takes Buddy only, so the count is back at 3 once the
        // item has flown home.
        Drag(-400, 200);
        Assert.Equal((1, 3, "3"), (refused, stock.StackCount, Count(stock)));
        Drag(-400, 500);
        Assert.Equal((1, 2), (eaten, stock.StackCount));
        Assert.Null(mouth.CurrentItem);
        Drag(-400, -100);
        // A plain slot does not take things over: only stocks and mouths do.
        Assert.Equal((2, true), (stock.StackCount, free.CurrentItem == null));

        // The second stock stands where the free slot was, so that one has to go before the next
        // drags. Two drags then move the remaining two: 2 to 0 here, 0 to 2 there.
        var other = Stock("Crystal", 0, -100);
        free.Object.Destroy();
        Drag(-400, -100);
        Drag(-400, -100);
        Assert.Equal((0, 2, "0", new Color(1, 0, 0)), (stock.StackCount, other.StackCount, Count(stock), stock.Object.Find("TextItemCount")!.Get<Text>()!.Color));
        // An empty stock still shows which item belongs in it.
        Assert.True(stock.Object.Find("ItemPreview")!.Active);
    }

    [Theory]
    [InlineData(0.05, 0, "click")]          // a short press
    [InlineData(0.3, 0, "wheel")]           // let go before anything could be chosen
    [InlineData(1, 144, "wheel Lumite")]    // the one straight above
    [InlineData(1, -144, "wheel")]          // the player has none of the one below
    public void A_long_press_on_an_empty_slot_opens_the_wheel(double seconds, float up, string heard)
    {
        var told = new List<string>();
        Own("Lumite", 2);
        // Owned with an amount of zero: the item is registered, yet pointing at it must choose
        // nothing.
        Own("Crystal", 0);
        var slot = Add<ItemSlot>("ItemSlot", 0);
        slot.SetWhiteList([EItemContentType.IGC, EItemContentType.PGC]);
        slot.OnClick += () => told.Add("click");
        slot.OnInventoryWheelOpened += wheel =>
        {
            told.Add("wheel");
            wheel.OnSelected += (item, _) => told.Add(item.FriendlyID!.ToString());
        };
        Move(0, 0);
        m_Input.Tell(EKey.Mouse0, true);
        Game.Seconds(seconds);
        // The pointer leaves the middle only after the hold, when the wheel is already open. The
        // two frames below let the wheel notice the new place before the button is released.
        if (up != 0) Move(0, up);
        Game.Frames(2);
        m_Input.Tell(EKey.Mouse0, false);
        Game.Seconds(1);
        Assert.Equal(heard, string.Join(' ', told));
        Assert.Null(World.Scenes.Get<InventoryWheel>());
        Assert.Equal(heard.Contains("Lumite") ? "Lumite" : null, slot.CurrentItem?.InventoryItem?.FriendlyID?.ToString());
    }

    /// <summary>
    /// Gives a slot bound to one item. The item is owned before Setup, so the slot finds its stack;
    /// with an amount of 0 nothing is owned and the preview is loaded from the catalogue by hand.
    /// </summary>
    ItemSlotStock Stock(string item, int amount, float x)
    {
        if (amount > 0) Own(item, amount);
        var slot = Add<InventorySlot>("InventorySlot", x);
        slot.Setup(m_Catalog.GetItemByFriendlyID(item));
        slot.PrepareSlot();
        if (amount == 0) slot.Stock!.LoadItemPreview(m_Catalog.GetItemByFriendlyID(item)!);
        return slot.Stock!;
    }

    T Add<T>(string template, float x) where T : Component
    {
        var slot = World.Assets.Load<SceneObject>("PB_MetaGames/Prefabs/Inventory/" + template)!.Copy(m_Canvas);
        // Both anchors sit in the middle of the canvas, so x counts from there, as it does in
        // Move.
        var area = slot.Get<Area>()!;
        (area.AnchorMin, area.AnchorMax, area.AnchoredPosition) = (new(0.5f), new(0.5f), new(x, 0));
        return slot.Get<T>()!;
    }

    void Own(string item, int amount) => InventoryItemData.NewInventoryItem(new BackendInventoryItem { Id = item, StackId = "default", Amount = amount }, m_Catalog.GetItemByFriendlyID(item)!, 0)!.RegisterToManager();

    static string Count(ItemSlotStock stock) => stock.Object.Find("TextItemCount")!.Get<Text>()!.Value;

    void Move(float x, float y)
    {
        // 640 and 360 are half of the screen size set in the constructor.
        m_Input.TellMouse(new Vector2(640 + x, 360 + y));
        Game.Frames(1);
    }

    /// <summary>
    /// Carries along y = 0 in four steps, one frame each: from -400 to 200 the pointer is told
    /// -250, -100, 50 and 200. The first two frames let slots that were just added or destroyed
    /// settle, and the two seconds at the end leave time for an item to fly home.
    /// </summary>
    void Drag(float from, float to)
    {
        Game.Frames(2);
        Move(from, 0);
        m_Input.Tell(EKey.Mouse0, true);
        Game.Frames(1);
        for (int i = 1; i <= 4; i++) Move(from + (to - from) * i / 4, 0);
        m_Input.Tell(EKey.Mouse0, false);
        Game.Seconds(2);
    }
}
