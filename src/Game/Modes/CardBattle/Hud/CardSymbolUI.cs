/*
 * Paints a badge from two lookup tables, one giving a sprite for the sign and one a colour for the
 * background. Show sets both values at once, and each setter repaints its own image. The images
 * are found in OnCreate, so a card should be shown after that: an earlier value is stored but not
 * painted.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>A badge with a card's colour and sign.</summary>
public sealed class CardSymbolUI : TQBehaviour
{
    [Setting] BattleCardSymbols? m_Symbols;
    [Setting] BattleCardColors? m_Colors;

    Image m_SymbolIcon = null!, m_ColorBackground = null!;

    [NotSetting]
    public ECardSymbol Symbol
    {
        get;
        set
        {
            field = value;
            if (m_SymbolIcon != null) m_SymbolIcon.Sprite = m_Symbols.Live()?.GetSpriteSymbol(value);
        }
    }

    [NotSetting]
    public ECardColor Color
    {
        get;
        set
        {
            // Has to be stored before painting, because DisplayColor looks up the colour through
            // this property.
            field = value;
            if (m_ColorBackground != null) m_ColorBackground.Color = DisplayColor;
        }
    }

    /// <summary>White without a table of colours.</summary>
    public Color DisplayColor => m_Colors.Live()?.GetColor(Color) ?? Engine.Color.White;

    public void Show(BuddyCardData card) => (Color, Symbol) = (card.Color, card.Symbol);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_SymbolIcon, "SymbolIcon");
        FindComponent(out m_ColorBackground, "ColorBackground");
    }
}
