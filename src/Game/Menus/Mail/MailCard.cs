/*
 * Draws one mail as a card in a list and gives it a larger look while it is open. OnSetRoot looks
 * up the parts by name, and OnDataChanged fills them from the mail. ChangePreferredHeight alone
 * sets size and colours, called from OpenMail and CloseMail or after a redraw, which asks
 * MailListerRenderer for the selected mail. Parts the prefab lacks stay null and are passed over.
 */
using System.Numerics;
using PawBrawl.App.Cards;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Stage;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Mail;

/// <summary>
/// Gives real and empty cards one type, so that a list can hold both.
/// </summary>
public class BaseMailCard : CardRenderer<MailDataData>;

/// <summary>Waits for its first user.</summary>
public sealed class EmptyMailCard : BaseMailCard;

/// <summary>A mail in the list. The one that is open is larger, with black words on white.</summary>
public sealed class MailCard : BaseMailCard
{
    static readonly Vector2 s_Size = new(460, 60), s_SelectedSize = new(480, 75);
    /// <summary>
    /// The last one is the opacity of a reward that has been claimed.
    /// </summary>
    const float c_RewardWidth = 28, c_SelectedRewardWidth = 32, c_TakenGift = 0.3f;

    SceneObject? m_UnreadBackground, m_ReadBackground;
    Image? m_MailIcon, m_RewardIcon;
    Text? m_MailText, m_MailDate;
    Area? m_LayoutElement, m_RewardLayout;

    public void OpenMail()
    {
        // Redraws first, as the redraw sizes the card by the lister's selection, which may not be
        // this mail yet. The call after it has the last word.
        OnDataChanged();
        ChangePreferredHeight(true);
    }

    public void CloseMail() => ChangePreferredHeight(false);

    public void ChangePreferredHeight(bool isSelected)
    {
        // Without the layout area the colours stay as they are too, so size and colour change
        // together or not at all.
        if (m_LayoutElement == null) return;
        m_LayoutElement.SizeDelta = isSelected ? s_SelectedSize : s_Size;
        var color = isSelected ? Color.Black : Color.White;
        foreach (Graphic? part in (ReadOnlySpan<Graphic?>)[m_MailText, m_MailDate, m_RewardIcon, m_MailIcon])
            if (part != null) part.Color = color;
        m_LayoutElement.MarkLayout();
        // One number sets both sides: the reward is 28 by 28, or 32 by 32 when selected.
        if (m_RewardLayout != null) m_RewardLayout.SizeDelta = new(isSelected ? c_SelectedRewardWidth : c_RewardWidth);
    }

    public void ShowWords()
    {
        // Needs both texts, or neither is written. A mail without title or date empties that text,
        // so a reused card keeps no old words.
        if (Data is { } mail && m_MailText != null && m_MailDate != null)
            (m_MailText.Value, m_MailDate.Value) = (mail.Title ?? "", mail.ReceivedDate is { } date ? DisplayHelper.DisplayDate(date) : "");
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_UnreadBackground, m_ReadBackground) = (Root!.Find("UnreadBackground"), Root.Find("ReadBackground"));
        m_MailIcon = Root.Find("MailIcon")?.Get<Image>();
        m_MailText = Root.Find("MailTitle")?.Get<Text>();
        m_MailDate = Root.Find("MailDateText")?.Get<Text>();
        m_RewardIcon = Root.Find("RewardIcon")?.Get<Image>();
        (m_LayoutElement, m_RewardLayout) = (Root.Get<Area>(), m_RewardIcon.Live()?.Area);
        m_LayoutElement.IsValid("layout Element");
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        // The mail and the root are both needed; until then the card stays as it is.
        if (Data is not { } mail || Root == null) return;
        // IsRead may be null, which counts as unread.
        bool isRead = mail.IsRead == true;
        if (m_UnreadBackground != null && m_ReadBackground != null)
        {
            m_UnreadBackground.SetActive(!isRead);
            m_ReadBackground.SetActive(isRead);
        }
        if (m_MailIcon != null) m_MailIcon.Sprite = PawBrawlRessourcesHelper.LoadMailSprite(isRead ? "MailOpen" : "MailClosed");
        ShowWords();
        if (m_RewardIcon.Live()?.Object is { } gift)
        {
            // A missing list and an empty one both hide the reward.
            gift.SetActive(mail.RewardsList is { Count: > 0 });
            // The group is added only if it is not there yet, so repeated redraws share one. An
            // IsClaimed of null counts as not claimed and gives full opacity.
            gift.GetOrAdd<CanvasGroup>().Alpha = mail.IsClaimed == true ? c_TakenGift : 1;
        }
        // Without a lister the comparison is with null, and the card gets its small size.
        ChangePreferredHeight(MailListerRenderer.Instance?.SelectedMailCard == mail);
    }
}
