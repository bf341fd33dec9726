using PawBrawl.Data.Collection;

namespace PawBrawl.Modes.CardBattle.Cards;

/// <summary>The buddies that a player brought. Every hand is drawn from all of them.</summary>
public sealed class PlayerBuddyCardDeckData
{
    readonly List<BuddyData> m_Buddies = [];

    public IReadOnlyList<BuddyData> Buddies => m_Buddies;

    /// <summary>Once each.</summary>
    public void Add(BuddyData buddy)
    {
        if (!m_Buddies.Contains(buddy)) m_Buddies.Add(buddy);
    }

    /// <summary>So many different buddies, or all when there are fewer, each with a colour and a sign by lot.</summary>
    public BuddyCardsData DrawCards(int number)
    {
        var shuffled = m_Buddies.ToList();
        shuffled.Randomize();
        return new(shuffled.Take(number).Select(static buddy =>
            new BuddyCardData(buddy, (ECardColor)Lehmer.Range(0, (int)ECardColor.Count), (ECardSymbol)Lehmer.Range(0, (int)ECardSymbol.Count))));
    }
}
