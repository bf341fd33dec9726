using PawBrawl.App.PopUps;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Whom the player would miss, and for how much knowledge it would go. It is given both.</summary>
public sealed class LastOfItsKindPopUpContent : PopupDataContent<LastOfItsKindPopUpContent>
{
    protected override void OnCreate()
    {
        base.OnCreate();
        var (species, points) = GetData<(EBuddy, int)>();
        BuddyPortrait.Show(Object.Find("BuddyImage")?.Get<Image>(), species);
        if (Object.Find("PointsText")?.Get<Text>() is { } text) text.Value = $"+{points}";
    }
}
