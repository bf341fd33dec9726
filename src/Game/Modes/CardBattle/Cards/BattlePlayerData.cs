using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Cards;

/// <summary>A player of a battle: his cards, and the meter that pays for new ones. Time and discarded cards fill it.</summary>
public sealed class BattlePlayerData(string playerID, PlayerBuddyCardDeckData deck)
{
    const int c_CardInHand = 4;
    const float c_ShortestReplenish = 0.001f;

    float m_ReplenishMeter;

    public event Action<BattlePlayerData, float>? OnReplenishMeterChanged;
    public event Action<BattlePlayerData>? OnReplenishMeterFull;
    public event Action<BattlePlayerData, BuddyCardData>? OnCardDiscarded;
    public event Action<BattlePlayerData, BuddyCardsData>? OnNewHand;

    public string PlayerID { get; } = playerID;
    public PlayerBuddyCardDeckData Deck { get; } = deck;
    public BuddyCardsData Hand { get; private set; } = new();

    /// <summary>Set by the team that takes him in.</summary>
    public TeamBattleData Team { get; internal set; } = null!;

    /// <summary>0 to 1. Once full it stays so until new cards are paid for.</summary>
    public float ReplenishMeter
    {
        get => m_ReplenishMeter;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == m_ReplenishMeter) return;
            m_ReplenishMeter = value;
            OnReplenishMeterChanged?.Invoke(this, value);
            if (value >= 1) OnReplenishMeterFull?.Invoke(this);
        }
    }

    public bool CanChangeCards => m_ReplenishMeter >= 1;

    /// <summary>A miss is logged.</summary>
    public bool CheckCardExist(BuddyCardData? card)
    {
        if (card == null) TQLog.Error("Null card");
        else if (Hand.Contains(card)) return true;
        else TQLog.Error($"Player {PlayerID} hand not containing this card: {card}");
        return false;
    }

    /// <summary>Takes the card out of the hand. Only the team calls this, which then lets it count.</summary>
    public bool PlayCard(BuddyCardData card) => CheckCardExist(card) && Hand.Remove(card);

    /// <summary>Refused when the meter is full already.</summary>
    public bool DiscardCard(BuddyCardData card)
    {
        if (!CheckCardExist(card) || CanChangeCards) return false;
        Hand.Remove(card);
        ReplenishMeter += BattleRSD.Instance.ReplenishFillAmountOnDiscardCard;
        OnCardDiscarded?.Invoke(this, card);
        return true;
    }

    /// <summary>A new hand in place of the old one. It costs the full meter unless it is ignored.</summary>
    public bool DrawCards(bool ignoreReplenishMeter)
    {
        if (!ignoreReplenishMeter)
        {
            if (!CanChangeCards)
            {
                TQLog.Error($"Player {PlayerID} replenish meter is not full");
                return false;
            }
            ReplenishMeter = 0;
        }
        Hand = Deck.DrawCards(c_CardInHand);
        OnNewHand?.Invoke(this, Hand);
        return true;
    }

    /// <summary>In each frame in which he may play cards.</summary>
    public void Update(float dt) => ReplenishMeter += dt / Math.Max(BattleRSD.Instance.ReplenishTime, c_ShortestReplenish);
}
