using PawBrawl.App.Panels;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Menus;

namespace PawBrawl.Modes.ActionWorld.Bag;

/// <summary>Treats, and whom one of them would lure here.</summary>
public sealed class FoodContentTabRenderer : TabsContentRenderer
{
    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        var (treats, guest) = (BuddyMarket.Treats, Treat.Guest);
        if (FindComponent<Text>(out var amount, "AmountText")) amount.Value = $"x{treats}";
        if (FindComponent<Button>(out var lay, "LayButton")) lay.Interactable = treats > 0 && guest != null;
        if (FindComponent<Text>(out var words, "Words"))
            words.Value = guest == null ? Localization.GetLocalizedText("Ui_TreatNobody") : treats > 0 ? Localization.GetLocalizedText("Ui_TreatText") : Localization.GetLocalizedText("Ui_TreatNone", BuddyMarket.TreatPrice);
        if (!FindGameObject(out var card, "Guest", setActive: guest != null) || guest is not { } who) return;
        SpeciesContentTabRenderer.ShowFace(card, who.Species, isFound: who.Age > 1);
        foreach (string other in (ReadOnlySpan<string>)["Owned", "Where", "Home", "Complete"]) card.Find(other)!.SetActive(false);
        AddStateRenderer<BuddyStarsRenderer>(card.Find("BuddyStars")!).ActiveStars = who.Age;
    }
}
