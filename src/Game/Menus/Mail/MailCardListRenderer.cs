using PawBrawl.App.Cards;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>The mails of one page. Nothing is shown before a page is.</summary>
public sealed class MailCardListRenderer : CardListRenderer<MailDataData, BaseMailCard, MailCard>
{
    public void Init(List<MailDataData> mails)
    {
        Initialize(mails, mode: ESelectionMode.Unique);
        ShowCustomCard = false;
    }

    /// <summary>It comes last. Its card is made when its page is shown.</summary>
    public void CreateMail(MailDataData? mail)
    {
        if (mail != null && !Cards.Contains(mail)) Cards.Add(mail);
    }

    /// <summary>There can be a thousand: cards are made for the page alone.</summary>
    public override void DisplayDefaultCards() { }
}
