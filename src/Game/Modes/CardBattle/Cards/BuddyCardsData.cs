/*
 * Wraps a private list that only shrinks: cards come in through the constructor and leave through
 * Remove.
 */
using System.Collections;

namespace PawBrawl.Modes.CardBattle.Cards;

/// <summary>A hand, in the order in which its cards were drawn.</summary>
public sealed class BuddyCardsData(IEnumerable<BuddyCardData> cards) : IReadOnlyList<BuddyCardData>
{
    /// <summary>
    /// Copying runs a lazy sequence once, so the lots drawn in DrawCards stay fixed afterwards.
    /// </summary>
    readonly List<BuddyCardData> m_Cards = [.. cards];

    public BuddyCardsData() : this([]) { }

    public int Count => m_Cards.Count;
    public BuddyCardData this[int index] => m_Cards[index];

    public bool Remove(BuddyCardData card) => m_Cards.Remove(card);

    public IEnumerator<BuddyCardData> GetEnumerator() => m_Cards.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
