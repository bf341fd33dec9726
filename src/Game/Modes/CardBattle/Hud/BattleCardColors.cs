using PawBrawl.Engine.Content;
using PawBrawl.Modes.CardBattle.Cards;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>How the colours of cards are shown.</summary>
public sealed class BattleCardColors : DataAsset
{
    public Dictionary<ECardColor, Color> Colors { get; set; } = [];

    /// <summary>Clear for one that is missing.</summary>
    public Color GetColor(ECardColor color) => Colors.GetValueOrDefault(color, Color.Clear);
}
