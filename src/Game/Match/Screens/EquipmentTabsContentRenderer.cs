using PawBrawl.App.Cards;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Match.Screens;

/// <summary>A card for a weapon or an ultimate.</summary>
public abstract class BaseEquipmentCard : CardRenderer<FriendlyID>;

/// <summary>Shows its picture.</summary>
public sealed class EquipmentCard : BaseEquipmentCard
{
    Image? m_ActionIcon;

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        m_ActionIcon = Root!.Find("ActionIcon")?.Get<Image>();
    }

    protected override void OnDataChanged()
    {
        base.OnDataChanged();
        Root!.Name = Data.ToString();
        if (m_ActionIcon != null && MainLobbyHelper.GetInventoryItemSprite(Data) is { } sprite) m_ActionIcon.Sprite = sprite;
    }
}

/// <summary>For an empty hand. Waits for its first user.</summary>
public sealed class EmptyEquipmentCard : BaseEquipmentCard;

public sealed class EquipmentCardListRenderer : CardListRenderer<FriendlyID, BaseEquipmentCard, EquipmentCard>;

/// <summary>Just before a match: what the player could take into it, of one kind. The match hears of each choice at once.</summary>
public abstract class EquipmentTabsContentRenderer : TabsContentRenderer
{
    EquipmentCardListRenderer? m_EquipmentRdr;
    SceneObject? m_LeftArrow, m_RightArrow;

    public event Action<BaseEquipmentCard, bool>? OnCardSelected;

    public ScrollView? Scroll { get; private set; }
    public FriendlyID? Chosen => m_EquipmentRdr?.SelectedCards.FirstOrDefault();

    public void Init(IEnumerable<FriendlyID> items, FriendlyID? selected)
    {
        m_EquipmentRdr?.Initialize([.. items], selected != null ? [selected] : [], [], ESelectionMode.Unique);
        ToggleScrollButtons();
    }

    /// <summary>The match has the last word.</summary>
    public void Choose(FriendlyID? item)
    {
        if (m_EquipmentRdr != null && Chosen != item) m_EquipmentRdr.SelectedCards = item != null ? [item] : [];
    }

    public void SetInteractableCards(bool enable)
    {
        if (m_EquipmentRdr != null) m_EquipmentRdr.DisabledCards = enable ? [] : [.. m_EquipmentRdr.Cards];
    }

    /// <summary>They are there when something is out of sight.</summary>
    public void ToggleScrollButtons()
    {
        if (Scroll.Live() is not { Content: { } content } list) return;
        content.LayoutNow();
        bool isLonger = content.Width > list.Get<Area>()!.Width;
        m_LeftArrow.Live()?.SetActive(isLonger);
        m_RightArrow.Live()?.SetActive(isLonger);
    }

    protected abstract void Take(NetworkPlayerStatus seat, string item);

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        (m_LeftArrow, m_RightArrow) = (Root!.Find("LeftScrollButton"), Root.Find("RightScrollButton"));
        m_LeftArrow.Live()?.SetActive(false);
        m_RightArrow.Live()?.SetActive(false);
        if (!FindGameObject(out var list, "EquipmentCardList")) return;
        Scroll = list.GetAbove<ScrollView>();
        Scroll.IsValid("m_ScrollRect");
        m_EquipmentRdr = AddStateRenderer<EquipmentCardListRenderer>(list);
        m_EquipmentRdr.OnCardSelectionChanged += OnCardSelectionChanged;
    }

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        ToggleScrollButtons();
    }

    void OnCardSelectionChanged(BaseEquipmentCard card, bool isSelected)
    {
        OnCardSelected?.Invoke(card, isSelected);
        if (!isSelected || NetworkPlayerStatus.GetLocalNetworkPlayerStatus().Live() is not { } seat) return;
        Take(seat, card.Data.ToString());
        new SoundEvent(EFmodEvent.Menu_ButtonPress_Equip_Loadout).Play();
    }
}

public sealed class WeaponTabsContentRenderer : EquipmentTabsContentRenderer
{
    /// <summary>What is tried in a quick start is not the player's own.</summary>
    protected override void Take(NetworkPlayerStatus seat, string item)
    {
        seat.RPC_ChangeWeapon(item);
        if (PBPlayFast.Instance.Live() == null) FashionGameDataManager.Instance.SetCurrentVoduzWeapon(item);
    }
}

public sealed class UltimateTabsContentRenderer : EquipmentTabsContentRenderer
{
    protected override void Take(NetworkPlayerStatus seat, string item)
    {
        seat.RPC_ChangeUltimate(item);
        if (PBPlayFast.Instance.Live() == null) FashionGameDataManager.Instance.SetCurrentVoduzUltimate(item);
    }
}
