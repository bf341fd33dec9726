namespace PawBrawl.App.Cards;

/// <summary>Which cards are shown, and in which order. The data themselves stay as they are.</summary>
public abstract partial class CardListRenderer<TCardData, TBaseCardRenderer, TCardRenderer>
{
    /// <summary>The default card is there whatever the filter.</summary>
    protected bool m_KeepDefaultCardActive = true;
    string? m_FilterMode;

    /// <summary>What the last sorting or filtering left, in order. Writing it shows exactly these.</summary>
    public List<TCardData> SortedCards
    {
        get => m_SortedCards;
        set
        {
            m_SortedCards = value;
            DisplayCards(value);
        }
    }

    /// <summary>Writing it sorts by the member of that name.</summary>
    public string? FilterName
    {
        get => m_FilterMode;
        set
        {
            m_FilterMode = value;
            if (value != null) Sort(value);
        }
    }

    /// <summary>Sorts by members of the data, each a name or a path such as "Owner.Name"; equal ones by the next.</summary>
    public void Sort(string first, string? second = null, string? third = null, bool ascending = true)
    {
        var sorted = m_Cards.OrderBy(data => KeyOf(data, first));
        if (second != null) sorted = sorted.ThenBy(data => KeyOf(data, second));
        if (second != null && third != null) sorted = sorted.ThenBy(data => KeyOf(data, third));
        m_SortedCards = [.. sorted];
        if (!ascending) m_SortedCards.Reverse();
        if (!IsWindowed) PutInOrder(CardsOf(m_SortedCards));
        else
        {
            var shown = m_Shown.ToHashSet();
            ShowOnly(m_SortedCards.FindAll(shown.Contains));
        }
    }

    /// <param name="recreate">Makes new cards for those that are left, instead of hiding the others.</param>
    public void ApplyFilterOnCards(Func<TCardData, bool>? predicate, bool recreate)
    {
        if (predicate == null) return;
        if (IsWindowed)
        {
            ShowOnly([.. (m_SortedCards.Count == m_Cards.Count ? m_SortedCards : m_Cards).Where(predicate)]);
            return;
        }
        var kept = m_Cards.Where(predicate).ToList();
        if (recreate) SortedCards = kept;
        else Show(CardsOf(kept));
    }

    public void ApplyFilterAndSortingOnCards(Func<TCardData, bool>? predicate, Func<TCardData, IComparable>? key, bool ascending)
    {
        IEnumerable<TCardData> kept = m_Cards;
        if (predicate != null) kept = kept.Where(predicate);
        if (key != null) kept = kept.OrderBy(key);
        if (!ascending) kept = kept.Reverse();
        Take([.. kept]);
        Show(CardsOf(m_SortedCards));
    }

    /// <summary>The same by what is on the cards. Needs both functions.</summary>
    public void ApplyFilterAndSortingOnRdrs(Func<TBaseCardRenderer, bool>? predicate, Func<TBaseCardRenderer, IComparable>? key, bool ascending)
    {
        if (predicate == null || key == null) return;
        var kept = m_CardsToRdrs.Values.Where(predicate).OrderBy(key).ToList();
        if (!ascending) kept.Reverse();
        Take([.. kept.Select(static card => card.Data)]);
        Show(kept);
    }

    public void ReverseOrder()
    {
        if (m_SortedCards.Count < 2) return;
        m_SortedCards.Reverse();
        PutInOrder(CardsOf(m_SortedCards));
    }

    /// <summary>The list stays the same one for whoever holds it.</summary>
    void Take(TCardData[] kept)
    {
        m_SortedCards.Clear();
        m_SortedCards.AddRange(kept);
    }

    List<TBaseCardRenderer> CardsOf(List<TCardData> data) => [.. data.Where(m_CardsToRdrs.ContainsKey).Select(d => m_CardsToRdrs[d])];

    /// <summary>Hides all others.</summary>
    void Show(List<TBaseCardRenderer> cards)
    {
        foreach (var card in m_CardsToRdrs.Values) card.SetActive(m_KeepDefaultCardActive && card.IsDefault || cards.Contains(card));
        PutInOrder(cards);
    }

    static void PutInOrder(List<TBaseCardRenderer> cards)
    {
        for (int i = 0; i < cards.Count; i++)
            if (cards[i].Root is { } root && root) root.SiblingIndex = i;
    }

    /// <summary>Properties come before fields. What is not there sorts first.</summary>
    static object? KeyOf(TCardData data, string path) => Follow(data, path, static (type, name, o) => type.GetProperty(name)?.GetValue(o))
        ?? Follow(data, path, static (type, name, o) => type.GetField(name)?.GetValue(o));

    static object? Follow(object? value, string path, Func<Type, string, object, object?> get)
    {
        foreach (string name in path.Split('.'))
        {
            if (value == null) return null;
            value = get(value.GetType(), name, value);
        }
        return value;
    }
}
