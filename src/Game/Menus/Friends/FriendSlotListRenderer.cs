using PawBrawl.App.Cards;
using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Players, each on a card with the buttons that this list has a use for.</summary>
public sealed class FriendSlotListRenderer : CardListRenderer<PublicProfileData, BaseFriendSlotCard, FriendSlotCard>
{
    Action<PublicProfileData, Button>? m_OnAdd, m_OnDelete, m_OnAccept;

    bool m_ShowsAvatars;

    protected override bool BuildsOnlyWhatIsSeen => true;

    /// <summary>For all cards, also those to come.</summary>
    public void SetClickEvents(Action<PublicProfileData, Button>? onAdd, Action<PublicProfileData, Button>? onDelete, Action<PublicProfileData, Button>? onAccept)
    {
        (m_OnAdd, m_OnDelete, m_OnAccept) = (onAdd, onDelete, onAccept);
        foreach (var card in CardsToRenderer.Values) Equip(card);
    }

    /// <summary>The cards are there already; their portraits come one after the other.</summary>
    public void SetAvatarImages()
    {
        if (m_ShowsAvatars) return;
        m_ShowsAvatars = true;
        foreach (var card in CardsToRenderer.Values) (card as FriendSlotCard)?.AskAvatarImage();
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        OnCardAdded += Equip;
    }

    protected override bool IsDataCustom(PublicProfileData data) => data == null;

    void Equip(BaseFriendSlotCard card)
    {
        if (card is not FriendSlotCard player) return;
        player.SetClickEvents(m_OnAdd, m_OnDelete, m_OnAccept);
        if (m_ShowsAvatars) player.AskAvatarImage();
    }
}
