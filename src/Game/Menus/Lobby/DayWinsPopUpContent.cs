using PawBrawl.App.Items;
using PawBrawl.App.PopUps;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Lobby;

/// <summary>The gifts of the day: which are won, and which one is next. It is given how many, and what each win brings.</summary>
public sealed class DayWinsPopUpContent : PopupDataContent<DayWinsPopUpContent>
{
    const int c_MostThings = 2;

    protected override void OnCreate()
    {
        base.OnCreate();
        var (wins, gifts) = GetData<(int, List<CycleObtainableRewardItemData>)>();
        for (int i = 0; Object.Find($"Gift{i + 1}") is { } place; i++)
        {
            place.Find("Done")?.SetActive(i < wins);
            place.Find("Next")?.SetActive(i == wins);
            Show(place, gifts?.FindAll(gift => gift.Step == i + 1) ?? []);
        }
    }

    /// <summary>One thing by its own picture, several by small ones below that of a gift.</summary>
    static void Show(SceneObject place, List<CycleObtainableRewardItemData> gift)
    {
        if (gift is [var only] && PictureOf(only) is { } large && place.Find("Gift")?.Get<Image>() is { } box) box.Sprite = large;
        for (int i = 0; i < c_MostThings; i++)
        {
            var thing = gift.ElementAtOrDefault(i);
            place.Find($"Amount{i + 1}")?.SetActive(thing != null);
            place.Find($"Item{i + 1}")?.SetActive(thing != null && gift.Count > 1);
            if (thing == null) continue;
            if (place.Find($"Amount{i + 1}")?.Get<Text>() is { } amount) amount.Value = $"{thing.Amount}";
            if (place.Find($"Item{i + 1}")?.Get<Image>() is { } icon && PictureOf(thing) is { } small) icon.Sprite = small;
        }
    }

    static Sprite? PictureOf(CycleObtainableRewardItemData thing) => CatalogItemManager.Current?.GetItemByFriendlyID(thing.FriendlyId) is { } item ? InventoryItemIcon.LoadSpriteForItem(item) : null;
}
