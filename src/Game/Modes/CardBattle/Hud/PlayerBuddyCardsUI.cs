/*
 * Manages the places of the hand: it deals new cards into them, passes on what happens to them and
 * tells them each frame how to look. A new hand comes from the player's OnNewHand through
 * CardsInHand to Refresh, which clears all places before filling them. Drags and throws go the
 * other way, from each card through the events here to whoever listens. The button for new cards
 * only raises OnChangeCards; the new hand has to arrive through the player's data.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.CardBattle.Hud;

/// <summary>The player's hand. What a card does where it is let go, others decide.</summary>
public sealed class PlayerBuddyCardsUI : TQBehaviour
{
    List<BuddyCardUI> m_Cards = [];
    List<BuddyCardData> m_CardsInHand = [];
    BattlePlayerData? m_BattlePlayerData;
    Button m_ChangeCardsButton = null!;

    public event Action? OnChangeCards;
    public event Func<BuddyCardUI, Vector2, BuddyCardUI.EPlayCardResult>? OnPlayingCard;
    public event Action<BuddyCardUI>? OnCardDragBegin, OnCardDragEnd;

    /// <summary>All places of the hand, filled or not.</summary>
    public IReadOnlyList<BuddyCardUI> Cards => m_Cards;

    [NotSetting]
    public List<BuddyCardData> CardsInHand
    {
        get => m_CardsInHand;
        set
        {
            // Stored first, as Refresh deals from this field.
            m_CardsInHand = value;
            Refresh();
        }
    }

    [NotSetting]
    public BattlePlayerData? BattlePlayerData
    {
        get => m_BattlePlayerData;
        set
        {
            if (m_BattlePlayerData != null) m_BattlePlayerData.OnNewHand -= OnNewHand;
            m_BattlePlayerData = value;
            if (value != null) value.OnNewHand += OnNewHand;
        }
    }

    [NotSetting]
    public bool CanChangeCards
    {
        get;
        set
        {
            field = value;
            if (m_ChangeCardsButton != null) m_ChangeCardsButton.Interactable = value;
        }
    }

    /// <summary>As if its button was pressed.</summary>
    public void ChangeCards()
    {
        if (m_ChangeCardsButton != null) m_ChangeCardsButton.Click();
    }

    /// <summary>
    /// The places are cleared before done is called, so done may deal a new hand without having it
    /// wiped.
    /// </summary>
    public void DiscardAllCards(Action done, bool playAnim) => AnimActivator.PlayAnimations(Object, "Discard", mirrored: true, () =>
    {
        ResetCards();
        done();
    }, stopImmediatly: !playAnim);

    public void LockCards(bool lockCard)
    {
        foreach (var card in m_Cards) card.Interactible = !lockCard;
    }

    public void ResetCards()
    {
        // A card that is still held is let go unplayed, so OnCardDragEnd can be raised from here.
        foreach (var card in m_Cards) card.ResetCard();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // Empty places are switched off, so they have to be included in the search.
        m_Cards = Object.GetAll<BuddyCardUI>(includeInactive: true);
        if (FindComponent(out m_ChangeCardsButton, "ResetButton")) m_ChangeCardsButton.Clicked += OnChangeCardButtonClicked;
        foreach (var card in m_Cards)
        {
            // With no listener the throw counts as invalid, and the card flies back to its place.
            card.OnPlayingCard += (played, at) => OnPlayingCard?.Invoke(played, at) ?? BuddyCardUI.EPlayCardResult.InvalidArea;
            card.OnCardDragBegin += held => OnCardDragBegin?.Invoke(held);
            card.OnCardDragEnd += held => OnCardDragEnd?.Invoke(held);
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_BattlePlayerData == null || InGameBattleState.BattleData is not { } battle) return;
        var last = m_BattlePlayerData.Team.PrevCard;
        // The hand is in the way while a held card's point lies over its area. All cards but the
        // held one then turn translucent.
        bool isHandInWay = m_Cards.Exists(card => card.IsHeld && Get<Area>()!.WorldRect().Contains(card.HeldAt));
        foreach (var card in m_Cards)
        {
            if (card.BuddyCardData is { } data) card.ShowUse(last != null && data.Links(last), battle.BattleArea.GetBattleBuddy(data.BuddyData));
            // Called each frame, even with nothing to veil, because a card fades by small steps in
            // both directions.
            card.Veil(isHandInWay && !card.IsHeld);
        }
    }

    protected override void OnDestroyed()
    {
        BattlePlayerData = null;
        base.OnDestroyed();
    }

    /// <summary>
    /// Makes a list of its own, so later changes to the player's hand do not alter this one.
    /// </summary>
    void OnNewHand(BattlePlayerData player, BuddyCardsData hand) => CardsInHand = [.. hand];

    void Refresh()
    {
        ResetCards();
        // Zip ends with the shorter list: with 4 places and 3 cards the last place stays hidden,
        // as ResetCards has switched it off.
        foreach (var (card, data) in m_Cards.Zip(m_CardsInHand))
        {
            card.BuddyCardData = data;
            card.Object.SetActive(true);
            AnimActivator.PlayAnimations(card.Object, "Draw");
        }
    }

    void OnChangeCardButtonClicked()
    {
        // Locked before the event, so that a listener can allow it again without being overruled,
        // and a second press does not ask twice.
        CanChangeCards = false;
        OnChangeCards?.Invoke();
    }
}
