using PawBrawl.App.Panels;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>The mails of one page. Nothing is shown before a page is.</summary>
public sealed class MailCardListRenderer : CardListRenderer<MailDataData, BaseMailCard, MailCard>
{
    public void Init(List<MailDataData> mails)
    {
        Initialize(mails, mode: ESelectionMode.Unique, onCardAdded: EnableToggle);
        ShowCustomCard = false;
    }

    /// <summary>There can be a thousand: cards are made for the page alone.</summary>
    public override void DisplayDefaultCards() { }

    /// <summary>Keys and pads reach the open mail too; they begin at the first one by themselves.</summary>
    void EnableToggle(BaseMailCard card)
    {
        if (card.CardToggle is { } toggle && SortedCards.Count > 0 && SelectedCards.Contains(card.Data)) toggle.Enabled = card.Data != Cards.FirstOrDefault();
    }
}
