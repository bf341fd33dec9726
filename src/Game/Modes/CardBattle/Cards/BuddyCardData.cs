using PawBrawl.Data.Collection;

namespace PawBrawl.Modes.CardBattle.Cards;

/// <summary>One card: sends its buddy out, or lets it act when it fights already. Two cards of the same buddy are different ones.</summary>
public sealed class BuddyCardData(BuddyData buddy, ECardColor color, ECardSymbol symbol)
{
    public BuddyData BuddyData { get; } = buddy;
    public ECardColor Color { get; } = color;
    public ECardSymbol Symbol { get; } = symbol;

    /// <summary>It goes on with a chain whose last card was the other one.</summary>
    public bool Links(BuddyCardData last) => Color == last.Color || Symbol == last.Symbol;

    public override string ToString() => $"[{BuddyData.Species} - {Color} - {Symbol}]";
}
