using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Team;

/// <summary>A buddy to choose: its face, its class, and a button that tells more.</summary>
public abstract class BasePawBrawlClassCard : BaseCatalogItemCardRenderer
{
    protected const string c_ScalingCard = "ScalingCard";

    Button? m_GetButton;
    Image? m_BuddyImage, m_ClassImage;

    public delegate void HoldButtonClicked(FriendlyID buddy);

    /// <summary>The player wants to know more about the buddy.</summary>
    public event HoldButtonClicked? OnButtonClicked;

    /// <summary>None before the card has its buddy.</summary>
    public PBBuddyData? BuddyData { get; private set; }

    public void TriggerHoldClickEvent()
    {
        if (Data?.FriendlyID is { } buddy) OnButtonClicked?.Invoke(buddy);
    }

    public void EnableInfoButton(bool enable)
    {
        if (m_GetButton == null) return;
        m_GetButton.Object.SetActive(enable);
        // Hidden buttons are not registered, so it is done now.
        if (enable) RegisterUICallback(m_GetButton.Object, false);
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button != m_GetButton) return false;
        TriggerHoldClickEvent();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_GetButton = Root!.Find("GetButton")?.Get<Button>();
        (m_BuddyImage, m_ClassImage) = (Root.Find("BuddyImage")?.Get<Image>(), Root.Find("ArenaClassImage")?.Get<Image>());
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        if (Data?.FriendlyID is not { } buddy) return;
        BuddyData = new(buddy);
        ApplyBuddyData(buddy);
        AnimActivator.PlayAnimations(Root, c_ScalingCard);
    }

    protected virtual void ApplyBuddyData(FriendlyID buddy)
    {
        if (m_BuddyImage != null && BuddyResourcesHelper.GetBuddyZoomed(buddy.ToString()) is { } face) m_BuddyImage.Sprite = face;
        if (m_ClassImage != null && BuddyData?.BuddyStats is { } stats && MainLobbyHelper.GetBuddyClassIcon(stats.Class) is { } icon) m_ClassImage.Sprite = icon;
    }
}
