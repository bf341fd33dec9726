namespace PawBrawl.App.Cards;

/// <summary>A card that shows nothing of its data by itself.</summary>
public class CardRenderer<TCardData> : BaseCardRenderer<TCardData>
{
    protected override void OnDataChanged() { }
}
