using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>How the signs of cards are shown.</summary>
public sealed class BattleCardSymbols : DataAsset
{
    public Dictionary<ECardSymbol, Sprite> Symbols { get; set; } = [];

    public Sprite? GetSpriteSymbol(ECardSymbol symbol) => Symbols.GetValueOrDefault(symbol);
}
