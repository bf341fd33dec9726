/*
 * Gives menus and the game one place to read and change the avatar's skin, weapon, ultimate and
 * communication wheel. The loadout itself belongs to the user data; this class keeps only the
 * wheel's items, looked up in the catalog, and the parts whose changes it follows. Each load of
 * the data runs Hear and ListCommunicationItem anew, since its parts may be other objects. A
 * change reported by a part passes through OnUpdated to OnLoadoutChanged.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Data.Skins;
using PawBrawl.Online.Session;

namespace PawBrawl.Online.Loadouts;

/// <summary>What the player's avatar wears, fights with and can say. Menus change it here and save the user data when they close.</summary>
public sealed class FashionGameDataManager : TQBehaviourManager<FashionGameDataManager>
{
    /// <summary>
    /// The wheel's items without its gaps, so a position here is not a slot number.
    /// ListCommunicationItem fills it.
    /// </summary>
    readonly List<InGameCommunicationCatalogItemData> m_EquipedEmotes = [];
    /// <summary>
    /// The parts now subscribed to. They are remembered because FashionData may already hold others
    /// when the handlers have to be removed.
    /// </summary>
    Entity[] m_Heard = [];

    /// <summary>Something in the loadout has changed, also because the player's data was loaded anew.</summary>
    public event Action? OnLoadoutChanged;

    /// <summary>None before the player's data is there.</summary>
    public FashionLoadoutData? FashionData => ClientPlayFabManager.UserData?.FashionLoadout;

    public FashionLoadoutData? GetFashionDataSlot() => FashionData;
    public AvatarSkinConfigData? GetAvatarSkin() => FashionData?.AvatarSkin;
    public string? GetCurrentWeapon() => FashionData?.Equipment?.IDWeapon;

    public void SetAvatarSkin(AvatarSkinConfigData skinData)
    {
        if (FashionData == null) return;
        FashionData.AvatarSkin = skinData;
        // The new skin has to be followed in place of the old one.
        Hear();
        OnLoadoutChanged?.Invoke();
    }

    public void SetCurrentVoduzWeapon(string? newIDWeapon)
    {
        // Raises no event by itself; listeners hear of the weapon when the equipment reports an
        // update.
        if (FashionData?.Equipment is { } equipment) equipment.SetWeapon(newIDWeapon);
        else TQLog.Warning("FashionData is null, can't change weapon");
    }

    public void SetCurrentVoduzUltimate(FriendlyID? ultimate)
    {
        if (FashionData?.Equipment is { } equipment) equipment.SetUltimate(ultimate);
        else TQLog.Warning("FashionData is null, can't change ultimate");
    }

    /// <summary>What lies on the wheel, in its order.</summary>
    public List<InGameCommunicationCatalogItemData> GetEquipedCommItemByType(EInGameCommunicationType commType) => m_EquipedEmotes.FindAll(item => item.CommunicationType == commType);
    public InGameCommunicationCatalogItemData? GetFirstEquipedItemByType(EInGameCommunicationType commType) => m_EquipedEmotes.Find(item => item.CommunicationType == commType);

    /// <summary>An item lies in one place at most.</summary>
    public void SetUniqueIDWheelSlot(FriendlyID id, int index)
    {
        if (FashionData?.CommsWheel is not { } wheel) return;
        // Clears the item's old place before setting the new one: an item moved from slot 0 to
        // slot 2 leaves slot 0 empty.
        for (int i = 0; i < wheel.Slots.Length; i++)
            if (wheel.Slots[i] == id.ToString()) wheel.Slots[i] = null;
        wheel.SetWheelSlot(id, index);
    }

    public void ListCommunicationItem()
    {
        // Without a wheel the former items stay.
        if (FashionData?.CommsWheel is not { } wheel) return;
        m_EquipedEmotes.Clear();
        // Empty slots are passed over, and so are ids that the catalog does not know as
        // communication items.
        foreach (string? id in wheel.Slots)
            if (!string.IsNullOrEmpty(id) && ClientPlayFabManager.CatalogItemManager?.GetItemByFriendlyID(id) is InGameCommunicationCatalogItemData item) m_EquipedEmotes.Add(item);
    }

    protected override void OnStart()
    {
        base.OnStart();
        ClientPlayFabManager.AllDataRequestSuccess += LoadDataReceived;
        // Data that came before the subscription raises no event for this object, so it is taken
        // up here.
        if (ClientPlayFabManager.IsUserDataReady) LoadDataReceived();
    }

    protected override void OnDestroyed()
    {
        ClientPlayFabManager.AllDataRequestSuccess -= LoadDataReceived;
        StopHearing();
        base.OnDestroyed();
    }

    /// <summary>Each load brings a wheel and clothes of its own.</summary>
    void LoadDataReceived()
    {
        Hear();
        ListCommunicationItem();
        OnLoadoutChanged?.Invoke();
    }

    void Hear()
    {
        // Old handlers go first; a part that stays in the loadout would otherwise report each
        // change twice.
        StopHearing();
        // OfType drops the parts that are null, so a loadout without a wheel or skin is followed
        // as far as it goes.
        m_Heard = [.. new Entity?[] { FashionData?.CommsWheel, FashionData?.Equipment, FashionData?.AvatarSkin }.OfType<Entity>()];
        foreach (var part in m_Heard) part.OnUpdated += OnUpdated;
    }

    void StopHearing()
    {
        foreach (var part in m_Heard) part.OnUpdated -= OnUpdated;
    }

    void OnUpdated(Entity part)
    {
        // Only the wheel decides which items are listed; other parts need just the event.
        if (part is CommsWheelData) ListCommunicationItem();
        OnLoadoutChanged?.Invoke();
    }
}
