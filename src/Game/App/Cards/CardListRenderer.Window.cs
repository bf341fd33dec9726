using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.App.Cards;

/// <summary>For lists of any length: only cards that can be seen, and some around them, exist. The grid keeps the room of all others free.</summary>
public abstract partial class CardListRenderer<TCardData, TBaseCardRenderer, TCardRenderer>
{
    /// <summary>Above and below what is seen, so that a row is there before it comes into view.</summary>
    const int c_RowsAround = 2;

    Grid? m_Grid;
    ScrollView? m_Scroll;
    Vector4 m_GridPadding;
    (int First, int End) m_Window;

    /// <summary>All that the list would show, in order.</summary>
    List<TCardData> m_Shown = [];

    /// <summary>Needs a template with the cards in a grid that scrolls.</summary>
    protected virtual bool BuildsOnlyWhatIsSeen => false;

    bool IsWindowed => m_Grid != null && m_Scroll != null;

    public override void Update()
    {
        base.Update();
        if (IsWindowed && IsActive && FindWindow() is var window && window != m_Window) ShowWindow(window);
    }

    void FindGrid()
    {
        if (!BuildsOnlyWhatIsSeen || m_CardTemplate == null) return;
        (m_Grid, m_Scroll) = (m_CardTemplate.Parent.Live()?.Get<Grid>(), m_CardTemplate.GetAbove<ScrollView>());
        if (m_Grid != null) m_GridPadding = m_Grid.Padding;
    }

    void ShowOnly(List<TCardData> cards)
    {
        m_Shown = cards;
        ShowWindow(FindWindow());
    }

    (int First, int End) FindWindow()
    {
        var grid = m_Grid!;
        float row = grid.Cell.Y + grid.Gap, seen = m_Scroll!.Get<Area>()!.Height, all = m_GridPadding.Y + m_GridPadding.W + RowsOf(m_Shown.Count) * row;
        float above = (1 - m_Scroll.NormalizedPosition.Y) * MathF.Max(0, all - seen) - m_GridPadding.Y;
        int first = Math.Max(0, (int)MathF.Floor(above / row) - c_RowsAround), end = (int)MathF.Ceiling((above + seen) / row) + c_RowsAround;
        return (Math.Min(first * grid.Across, m_Shown.Count), Math.Min(end * grid.Across, m_Shown.Count));
    }

    void ShowWindow((int First, int End) window)
    {
        m_Window = window;
        var seen = m_Shown.GetRange(window.First, window.End - window.First);
        var wanted = seen.ToHashSet();
        foreach (var (data, card) in m_CardsToRdrs.Where(entry => !wanted.Contains(entry.Key)).ToArray())
        {
            ClearCard(card);
            m_CardsToRdrs.Remove(data);
            m_CustomCards.Remove(card);
        }
        AddCards([.. seen.Where(data => !m_CardsToRdrs.ContainsKey(data))]);
        PutInOrder(CardsOf(seen));
        float row = m_Grid!.Cell.Y + m_Grid.Gap;
        m_Grid.Padding = m_GridPadding + new Vector4(0, RowsOf(window.First) * row, 0, (RowsOf(m_Shown.Count) - RowsOf(window.End)) * row);
    }

    int RowsOf(int cards) => (cards + m_Grid!.Across - 1) / m_Grid.Across;
}
