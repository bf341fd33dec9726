using PawBrawl.App.Cards;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>A colour to choose.</summary>
public class BaseColorCard : CardRenderer<Color>
{
    /// <summary>The player has this one.</summary>
    public void SetWorn(bool isWorn) => Root.Live()?.Find("Worn")?.SetActive(isWorn);
}

public sealed class ColorCard : BaseColorCard
{
    Image? m_Foreground;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_Foreground = Root!.Find("Foreground")?.Get<Image>();
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        Root!.Name = Data.ToString();
        if (m_Foreground != null) m_Foreground.Color = Data;
    }
}

/// <summary>For no colour at all. Waits for its first user.</summary>
public sealed class EmptyColorCard : BaseColorCard;

public sealed class ColorCardListRenderer : CardListRenderer<Color, BaseColorCard, ColorCard>;
