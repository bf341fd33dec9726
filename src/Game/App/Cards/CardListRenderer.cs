using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Cards;

/// <summary>Any list of cards, for those who do not care what is on them.</summary>
public abstract class CardListRenderer : StateRenderer
{
    /// <summary>Leaves only the cards that the data name, and gives their controls, so that the tutorial can point at them.</summary>
    public virtual Control[]? EnableUniqueCard<T>(T data) => null;
}

/// <summary>
/// A card for each piece of data, copies of the hidden object "CardTemplate". Data are told apart by their own equality and
/// may be there once. Lists given to it are used, not copied: it changes them.
/// </summary>
/// <typeparam name="TCardData">What a card shows.</typeparam>
/// <typeparam name="TBaseCardRenderer">What all cards have in common.</typeparam>
/// <typeparam name="TCardRenderer">The cards that are copies of the template.</typeparam>
public abstract partial class CardListRenderer<TCardData, TBaseCardRenderer, TCardRenderer> : CardListRenderer
    where TCardData : notnull
    where TBaseCardRenderer : BaseCardRenderer<TCardData>
    where TCardRenderer : TBaseCardRenderer, new()
{
    readonly OrderedDictionary<TCardData, TBaseCardRenderer> m_CardsToRdrs = [];
    readonly List<TBaseCardRenderer> m_CustomCards = [];
    List<TCardData> m_Cards = [], m_SelectedCards = [], m_SortedCards = [];
    List<TCardData>? m_DisabledCards;
    SceneObject? m_CardTemplate;
    bool m_ShowCustomCard = true;
    ESelectionMode m_SelectionMode;

    /// <summary>A card was turned on or off by a click.</summary>
    public event Action<TBaseCardRenderer, bool>? OnCardSelectionChanged;
    public event Action<TBaseCardRenderer>? OnCardAdded;

    public IReadOnlyDictionary<TCardData, TBaseCardRenderer> CardsToRenderer => m_CardsToRdrs;

    public List<TCardData> Cards
    {
        get => m_Cards;
        set
        {
            m_Cards = value;
            DisplayDefaultCards();
        }
    }

    /// <summary>In mode Normal only the first is taken.</summary>
    public List<TCardData> SelectedCards
    {
        get => m_SelectedCards;
        set
        {
            if (m_SelectionMode != ESelectionMode.Normal) m_SelectedCards = value;
            else
            {
                var first = value.Take(1).ToArray();
                m_SelectedCards.Clear();
                m_SelectedCards.AddRange(first);
            }
            OnSelectedCardsListChanged();
        }
    }

    /// <summary>These cannot be clicked.</summary>
    public List<TCardData>? DisabledCards
    {
        get => m_DisabledCards;
        set
        {
            m_DisabledCards = value;
            if (value == null) return;
            foreach (var (data, card) in m_CardsToRdrs) SetInteractable(card, !value.Contains(data));
        }
    }

    /// <summary>Cards that stand for no data, such as an empty one.</summary>
    public bool ShowCustomCard
    {
        get => m_ShowCustomCard;
        set
        {
            m_ShowCustomCard = value;
            foreach (var card in m_CustomCards) card.SetActive(value);
        }
    }

    /// <summary>Cards made anew show whether they are chosen.</summary>
    public bool KeepSelection { get; set; } = true;

    public ESelectionMode SelectionMode
    {
        get => m_SelectionMode;
        set
        {
            m_SelectionMode = value;
            ShowCustomCard = value is ESelectionMode.Swap or ESelectionMode.Normal or ESelectionMode.Unique;
            OnSelectedCardsListChanged();
        }
    }

    /// <summary>A list that begins empty keeps the rest for cards to come. Does nothing without a list.</summary>
    public void Initialize(List<TCardData>? cards, List<TCardData>? selectedCards = null, List<TCardData>? disabledCards = null, ESelectionMode mode = ESelectionMode.Multiple,
        Action<TBaseCardRenderer>? onCardAdded = null)
    {
        if (cards == null) return;
        (m_Cards, m_SelectionMode) = (cards, mode);
        if (selectedCards != null) m_SelectedCards = selectedCards;
        if (disabledCards != null) m_DisabledCards = disabledCards;
        if (onCardAdded != null) OnCardAdded += onCardAdded;
        DisplayDefaultCards();
    }

    public bool TryGetCard(TCardData data, out TBaseCardRenderer? card) => m_CardsToRdrs.TryGetValue(data, out card);

    public virtual void Refresh() => DisplayDefaultCards();
    public virtual void DisplayDefaultCards() => DisplayCards(m_Cards);

    public void DeselectAllCards()
    {
        foreach (var card in m_CardsToRdrs.Values.ToArray()) card.Selected = false;
    }

    public void RemoveCard(TCardData data)
    {
        if (IsWindowed)
        {
            m_Cards.Remove(data);
            m_SortedCards.Remove(data);
            ShowOnly([.. m_Shown.Where(shown => !shown.Equals(data))]);
            return;
        }
        if (!m_Cards.Contains(data) || !m_CardsToRdrs.TryGetValue(data, out var card)) return;
        ClearCard(card);
        m_Cards.Remove(data);
        m_CardsToRdrs.Remove(data);
        m_CustomCards.Remove(card);
    }

    /// <summary>Adds one card to those shown, as if it had been there from the start.</summary>
    protected void AddCard(TCardData data)
    {
        if (m_CardsToRdrs.ContainsKey(data)) return;
        if (!m_Cards.Contains(data)) m_Cards.Add(data);
        AddCards([data]);
    }

    protected void DisplayCards(List<TCardData> cards)
    {
        if (IsWindowed)
        {
            ShowOnly([.. cards]);
            return;
        }
        foreach (var card in m_CardsToRdrs.Values.ToArray()) ClearCard(card);
        m_CardsToRdrs.Clear();
        m_CustomCards.Clear();
        AddCards(cards);
    }

    /// <summary>The card of one piece of data; none when there is neither a template nor a card of its own for it.</summary>
    protected TBaseCardRenderer? CreateCard(TCardData data)
    {
        TBaseCardRenderer? card = null;
        if (IsDataCustom(data))
        {
            card = CreateCustomCard(data);
            if (card == null) return null;
            card.SetActive(true);
            m_CustomCards.Add(card);
        }
        else if (m_CardTemplate != null)
        {
            var root = m_CardTemplate.Copy(m_CardTemplate.Parent);
            root.SetActive(true);
            card = AddStateRenderer<TCardRenderer>(root);
            card.Data = data;
        }
        if (card != null) m_CardsToRdrs.Add(data, card);
        return card;
    }

    protected virtual bool IsDataCustom(TCardData data) => false;
    protected virtual TBaseCardRenderer? CreateCustomCard(TCardData data) => null;

    protected void OnSelectedCardsListChanged()
    {
        foreach (var (data, card) in m_CardsToRdrs) ApplyCardParameters(data, card);
    }

    /// <summary>Shows whether a card is chosen, and whether it can be clicked.</summary>
    protected virtual void ApplyCardParameters(TCardData data, TBaseCardRenderer card)
    {
        bool isSelected = m_SelectedCards.Count == 0 && card.IsDefault ? m_SelectionMode == ESelectionMode.Unique : m_SelectedCards.Contains(data);
        card.SilentSelected = isSelected;
        bool isDisabled = m_DisabledCards?.Contains(data) == true || m_SelectionMode == ESelectionMode.Swap && isSelected;
        SetInteractable(card, !isDisabled);
        if (card.CardToggle is { } toggle && toggle) toggle.StaysOn = m_SelectionMode == ESelectionMode.Unique;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (FindGameObject(out var template, "CardTemplate", setActive: false)) m_CardTemplate = template;
        FindGrid();
        OnCardSelectionChanged += ChangeSelection;
    }

    public override void Shutdown()
    {
        var parent = m_ParentState;
        base.Shutdown();
        OnCardSelectionChanged = null;
        OnCardAdded = null;
        foreach (var card in m_CardsToRdrs.Values) card.OnCardClicked -= HearCard;
        if (Root != null) parent?.UnregisterCallback(Root, false);
    }

    void AddCards(List<TCardData> cards)
    {
        foreach (var data in cards)
        {
            if (CreateCard(data) is not { } card) continue;
            if (KeepSelection && m_SelectedCards.Contains(data) || card.IsDefault) ApplyCardParameters(data, card);
            if (m_SelectionMode == ESelectionMode.Swap) SetInteractable(card, !card.Selected);
            if (m_DisabledCards != null) SetInteractable(card, !m_DisabledCards.Contains(data));
            OnCardAdded?.Invoke(card);
            card.OnCardClicked += HearCard;
        }
        foreach (var card in m_CustomCards) card.SetActive(m_ShowCustomCard);
        if (Root != null) RegisterUICallback(Root, false);
    }

    void ClearCard(TBaseCardRenderer card)
    {
        card.OnCardClicked -= HearCard;
        if (card.Root == null)
        {
            TQLog.Error($"ClearCard error: data.Root.gameObject is null. data: {card}");
            return;
        }
        m_ParentState?.UnregisterCallback(card.Root, false);
        // It takes no more room beside the cards that follow it in this frame.
        card.Root.SetActive(false);
        card.Root.Destroy();
        RemoveStateRenderer(card);
    }

    void HearCard(TCardData data, bool value)
    {
        if (m_CardsToRdrs.TryGetValue(data, out var card)) OnCardSelectionChanged?.Invoke(card, value);
    }

    void ChangeSelection(TBaseCardRenderer card, bool value)
    {
        if (m_SelectionMode == ESelectionMode.Button)
        {
            card.SilentSelected = !value;
            OnSelectedCardsListChanged();
            return;
        }
        bool isSingle = m_SelectionMode is ESelectionMode.Normal or ESelectionMode.Unique;
        if (!value)
        {
            m_SelectedCards.Remove(card.Data);
            return;
        }
        if (isSingle) m_SelectedCards.Clear();
        if (card.Data != null) m_SelectedCards.Add(card.Data);
        if (isSingle) OnSelectedCardsListChanged();
    }

    static void SetInteractable(TBaseCardRenderer card, bool interactable)
    {
        if (card.CardToggle is { } toggle && toggle) toggle.Interactable = interactable;
    }
}
