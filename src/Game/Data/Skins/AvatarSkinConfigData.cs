using System.Runtime.Serialization;
using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using TQGame.Json;

namespace PawBrawl.Data.Skins;

/// <summary>All that makes an avatar look like itself: what it wears, by place. Whoever shows it hears of changes.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class AvatarSkinConfigData : Entity
{
    const string c_Models = "Characters/Voduz/", c_HairTop = "_Top", c_Default = "Default";
    const float c_BareHeads = 0.5f;

    [JsonProperty("m_SkinItems", ObjectCreationHandling = ObjectCreationHandling.Replace)] Dictionary<EAvatarSkinBodyPart, SkinData> m_SkinItems = [];

    public AvatarSkinConfigData() : this(new ID(Guid.NewGuid().ToString())) { }
    public AvatarSkinConfigData(ID id) : base(id) { }

    /// <summary>The map becomes its own.</summary>
    public AvatarSkinConfigData(Dictionary<EAvatarSkinBodyPart, SkinData> skinItems) : this() => m_SkinItems = skinItems;

    /// <summary>From the JSON in a profile, which its player's own game has written. Keeps what can be read.</summary>
    public AvatarSkinConfigData(string json) : this()
    {
        var settings = new JsonSerializerSettings(SerializationHelper.SerializerSettings)
        {
            Error = static (_, e) =>
            {
                Tell(e.ErrorContext.Error);
                e.ErrorContext.Handled = true;
            },
        };
        try { JsonConvert.PopulateObject(json, this, settings); }
        catch (JsonException e)
        {
            Tell(e);
            OnConfigDeserialized(default);
        }
        // In no other than matches show him in.
        foreach (var (part, piece) in m_SkinItems)
            if (piece.Color is { } color) piece.Color = SkinColors.GetNearest(part, color);

        static void Tell(Exception e) => TQLog.Error("Error during json deserialization of a AvatarSkinConfigData object.\n" + e.Message);
    }

    [JsonIgnore, SparrowIgnore] public IReadOnlyDictionary<EAvatarSkinBodyPart, SkinData> SkinItems => m_SkinItems;

    /// <summary>What a player can choose from for a place.</summary>
    public static List<AvatarSkinCatalogItemData> GetSkins(EAvatarSkinBodyPart bodyPart) => SkinInventory.Current?.GetSkins(bodyPart) ?? [];

    /// <summary>How everybody looks who has not chosen.</summary>
    public static AvatarSkinConfigData GenerateDefaultSkin()
    {
        var attire = VoduzAttireRSD.GetAttire(c_Default);
        if (!attire.IsValid("Default Attire")) return GenerateRandomSkin();
        var config = new AvatarSkinConfigData();
        foreach (var part in new[] { EAvatarSkinBodyPart.Skin, EAvatarSkinBodyPart.Eyes }) config.m_SkinItems[part] = new(part, null, SkinColors.GetDefaultColor(part));
        foreach (string id in attire.ItemList)
        {
            if (PartOf(id) is { } part) config.m_SkinItems[part] = new(part, id, SkinColors.GetDefaultColor(part));
            else TQLog.Error("Can't find skin in catalog: " + id);
        }
        return config;
    }

    /// <summary>Of what the player owns; where nobody is signed in, of all there is.</summary>
    /// <param name="seed">The same words and the same wardrobe give the same looks, on every device.</param>
    /// <param name="isAnybody">Of all there is, whoever is signed in: bots do not share the player's wardrobe.</param>
    public static AvatarSkinConfigData GenerateRandomSkin(string? seed = null, bool isAnybody = false)
    {
        var random = new Random(string.IsNullOrEmpty(seed) ? Lehmer.IntValue : seed.StableHash());
        var config = new AvatarSkinConfigData();
        for (var part = EAvatarSkinBodyPart.Eyes; part < EAvatarSkinBodyPart.Count; part++)
        {
            if (SkinInventory.IsColorOnlyBodyPart(part)) config.m_SkinItems[part] = new(part, null, SkinColors.GetRandomColor(part, random));
            else if (!SkinInventory.IsOptionnalBodyPart(part) || random.NextSingle() >= c_BareHeads)
            {
                var pieces = PiecesFor(part, isAnybody);
                if (pieces.Count > 0) config.m_SkinItems[part] = new(part, pieces[random.Next(pieces.Count)], SkinColors.GetRandomColor(part, random));
            }
        }
        return config;
    }

    /// <param name="updateSkin">Tells those who show it.</param>
    public void SetSkinItem(SkinData? skinItem, bool updateSkin)
    {
        if (Put(skinItem) && updateSkin && !SkinInventory.IsColorOnlyBodyPart(skinItem!.BodyPart)) FireOnUpdated();
    }

    /// <summary>Several at once, with one change for those who show it.</summary>
    public void SetSkinItems(IReadOnlyDictionary<EAvatarSkinBodyPart, SkinData> skinItems)
    {
        foreach (var piece in skinItems.Values) Put(piece);
        FireOnUpdated();
    }

    public void RemoveBodyPart(EAvatarSkinBodyPart bodyPart)
    {
        if (m_SkinItems.Remove(bodyPart)) FireOnUpdated();
    }

    public void SetColor(EAvatarSkinBodyPart bodyPart, Color? color)
    {
        if (m_SkinItems.TryGetValue(bodyPart, out var piece)) piece.Color = color;
        FireOnUpdated();
    }

    /// <summary>Replaces what cannot be worn by what everybody has, or by nothing.</summary>
    /// <param name="checkInventory">Only what the player owns can be worn.</param>
    public void CheckSkinValidity(bool notifyEvent, bool checkInventory)
    {
        var invalid = m_SkinItems.Where(entry => !SkinInventory.IsColorOnlyBodyPart(entry.Key) && !IsWearable(entry.Key, entry.Value, checkInventory)).Select(static entry => entry.Key).ToList();
        if (invalid.Count == 0) return;
        var usual = GenerateDefaultSkin();
        foreach (var part in invalid)
        {
            if (usual.m_SkinItems.TryGetValue(part, out var piece)) m_SkinItems[part] = piece;
            else m_SkinItems.Remove(part);
        }
        if (notifyEvent) FireOnUpdated();
    }

    public static bool ValidSkinData(SkinData? skinItem, bool checkInventory)
    {
        if (skinItem == null) return false;
        if (SkinInventory.IsColorOnlyBodyPart(skinItem.BodyPart)) return true;
        if (SkinCatalog.Current is not { } catalog || InventoryItemManager.Current is not { } inventory) return true;
        if (skinItem.SkinItemID.Length == 0)
        {
            TQLog.Error($"SkinItem is null for body part {skinItem.BodyPart}");
            return false;
        }
        return catalog.GetItemByFriendlyID(skinItem.SkinItemID) is { } item
            && (item.Origin == EAvatarSkinOrigin.Base || !checkInventory || inventory.HasItemByFriendlyID(item.FriendlyID));
    }

    [OnDeserialized]
    internal void OnConfigDeserialized(StreamingContext context)
    {
        foreach (var (part, piece) in m_SkinItems)
            if (piece == null) m_SkinItems.Remove(part);
        if (SkinCatalog.Current != null) CheckSkinValidity(notifyEvent: false, checkInventory: false);
        if (m_SkinItems.Count == 0) SetSkinItems(GenerateRandomSkin().SkinItems);
    }

    static bool IsWearable(EAvatarSkinBodyPart key, SkinData piece, bool checkInventory)
    {
        if (piece.BodyPart == EAvatarSkinBodyPart.None) return false;
        if (ValidSkinData(piece, checkInventory)) return true;
        TQLog.Error(piece.SkinItemID.Length > 0 ? $"Skin ({piece.SkinItemID}) should be owned by player, fix by using default body part" : $"Body part ({key}) SkinItem should not be null");
        return false;
    }

    /// <summary>False when nothing changed.</summary>
    bool Put(SkinData? skinItem)
    {
        if (!skinItem.IsValid("skinItem") || m_SkinItems.GetValueOrDefault(skinItem.BodyPart) == skinItem) return false;
        m_SkinItems[skinItem.BodyPart] = skinItem;
        return true;
    }

    static List<string> PiecesFor(EAvatarSkinBodyPart part, bool isAnybody) =>
        !isAnybody && SkinInventory.Current != null ? [.. GetSkins(part).Select(static item => item.FriendlyID!.ToString())] : [.. ModelsFor(part).Order(StringComparer.Ordinal)];

    static IEnumerable<string> ModelsFor(EAvatarSkinBodyPart part) =>
        Visuals.Current.Models.Find(c_Models + part).Select(static model => Path.GetFileName(model)!).Where(static name => !name.EndsWith(c_HairTop));

    /// <summary>None for what the catalog does not know. Hosts have no catalog, but the pieces lie in folders by their places.</summary>
    static EAvatarSkinBodyPart? PartOf(string id)
    {
        if (SkinCatalog.Current is { } catalog) return catalog.GetItemByFriendlyID(id)?.BodyPart;
        for (var part = EAvatarSkinBodyPart.Hair; part < EAvatarSkinBodyPart.Count; part++)
            if (ModelsFor(part).Contains(id)) return part;
        return null;
    }
}
