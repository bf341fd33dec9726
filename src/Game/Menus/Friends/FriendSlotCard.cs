/*
 * Shows one player of a friends list and hands presses on its buttons back to that list. OnSetRoot
 * looks the parts up by name, and OnDataChanged fills them from the player; a part the layout
 * lacks stays null and is passed over. SetClickEvents decides by its handlers which buttons are
 * seen. A press runs through OnUIButton to Press, which gives the handler both player and button;
 * only the profile button needs no handler and opens the profile menu directly.
 */
using System.Globalization;
using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Profile;
using PawBrawl.Online.Friends;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

public class BaseFriendSlotCard : CardRenderer<PublicProfileData>;

/// <summary>Waits for its first user.</summary>
public sealed class EmptyFriendSlotCard : BaseFriendSlotCard;

/// <summary>A player in a list. What its buttons do is up to the list; the card itself opens his profile.</summary>
public sealed class FriendSlotCard : BaseFriendSlotCard
{
    /// <summary>
    /// Null until OnSetRoot has run, and afterwards wherever the layout has no child of that name,
    /// so check before each use.
    /// </summary>
    Image? m_AvatarImg, m_RankImg;
    Text? m_LevelText, m_DisplayNameText, m_UsernameText, m_LastLoginDateText;
    Button? m_AcceptButton, m_AddButton, m_ProfileButton, m_DeleteButton;

    public Image? AvatarImg => m_AvatarImg;

    /// <summary>Each gets the button too, which is off from the press on, until its owner switches it on again.</summary>
    public Action<PublicProfileData, Button>? OnAcceptBtnClicked { get; set; }
    public Action<PublicProfileData, Button>? OnAddBtnClicked { get; set; }
    public Action<PublicProfileData, Button>? OnDeleteBtnClicked { get; set; }

    /// <summary>Buttons without a meaning in this list are not shown.</summary>
    public void SetClickEvents(Action<PublicProfileData, Button>? onAdd, Action<PublicProfileData, Button>? onDelete, Action<PublicProfileData, Button>? onAccept)
    {
        (OnAddBtnClicked, OnDeleteBtnClicked, OnAcceptBtnClicked) = (onAdd, onDelete, onAccept);
        // A handler is what makes a button visible: with only onDelete given, the delete button
        // shows and the add and accept buttons are hidden.
        Show(m_AddButton, onAdd != null);
        Show(m_DeleteButton, onDelete != null);
        Show(m_AcceptButton, onAccept != null);
        if (Root != null) RegisterUICallback(Root, false);
    }

    /// <summary>His portrait comes as soon as it is taken; until then a plain frame stands there.</summary>
    public void AskAvatarImage()
    {
        // Reads Data, so a player must be set before this is called. The callback keeps the frame
        // it was asked for and does not look at the field again.
        if (m_AvatarImg is { } frame) AvatarPortraits.Ask(Data.AvatarSkyn, frame, photo => frame.Sprite = AvatarPortraits.Face(photo));
    }

    public override bool OnUIButton(Button button)
    {
        // The base class has the first say. True means the press is used up; a button that is none
        // of these four gives false.
        if (base.OnUIButton(button)) return true;
        if (button == m_AcceptButton) Press(button, OnAcceptBtnClicked);
        else if (button == m_AddButton) Press(button, OnAddBtnClicked);
        else if (button == m_DeleteButton) Press(button, OnDeleteBtnClicked);
        else if (button == m_ProfileButton) PublicProfileMenuState.Show(m_ParentState!.Fsm!, Data);
        else return false;
        return true;
    }

    protected override void OnSetRoot()
    {
        // The root must be in place first, since FindComponents searches its children.
        base.OnSetRoot();
        FindComponents();
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        if (Data is not { } player) return;
        if (m_RankImg != null)
        {
            // A player without a rank hides the icon. A rank for which no icon is found shows the
            // object with the sprite it already has.
            var rank = player.ZenithLeagueCurrentRank?.RankType;
            m_RankImg.Object.SetActive(rank != null);
            if (rank is { } type && MainLobbyHelper.GetRankIcon(type, withPedestal: false) is { } icon) m_RankImg.Sprite = icon;
        }
        // A missing level or display name leaves the text as it was, so a card given another
        // player can keep the former value here.
        if (m_LevelText != null && player.Level is { } level) m_LevelText.Value = level.ToString(CultureInfo.InvariantCulture);
        if (m_DisplayNameText != null && player.PlayFabDisplayName is { } name) m_DisplayNameText.Value = name;
        if (m_UsernameText != null)
        {
            m_UsernameText.Object.SetActive(!string.IsNullOrEmpty(player.TarvoUserName));
            m_UsernameText.Value = Localization.GetLocalizedText("PublicProfileUsername", player.TarvoUserName);
        }
        if (m_LastLoginDateText != null) m_LastLoginDateText.Value = ProfileTexts.LastSeen(player);
        player.LastSeenAt ??= default(DateTimeOffset);
        // Set anew with each change of data: a player without an id can't be added, and for the
        // others the friend manager decides.
        if (m_AddButton != null) m_AddButton.Interactable = player.PlayFabId is { } id && FriendPlayFabManager.Instance.CanAddFriend(id);
    }

    void FindComponents()
    {
        (m_AvatarImg, m_RankImg) = (Root!.Find("AvatarImage")?.Get<Image>(), Root.Find("Rank")?.Get<Image>());
        (m_LevelText, m_DisplayNameText) = (Root.Find("LevelText")?.Get<Text>(), Root.Find("PlayerNameText")?.Get<Text>());
        (m_UsernameText, m_LastLoginDateText) = (Root.Find("UsernameText")?.Get<Text>(), Root.Find("LoginText")?.Get<Text>());
        (m_AcceptButton, m_AddButton) = (Root.Find("AcceptButton")?.Get<Button>(), Root.Find("AddButton")?.Get<Button>());
        (m_ProfileButton, m_DeleteButton) = (Root.Find("ProfileButton")?.Get<Button>(), Root.Find("DeleteButton")?.Get<Button>());
    }

    void Press(Button button, Action<PublicProfileData, Button>? handler)
    {
        // Off before the answer comes, which may be at once.
        button.Interactable = false;
        // Without a handler nothing more happens, and the button stays off.
        handler?.Invoke(Data, button);
    }

    static void Show(Button? button, bool show) => button.Live()?.Object.SetActive(show);
}
