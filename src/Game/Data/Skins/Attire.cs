using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Data.Skins;

/// <summary>Clothes that go together, to be put on at once.</summary>
public sealed class Attire : Entity
{
    readonly Dictionary<EAvatarSkinBodyPart, SkinData> m_SkinDatas = [];

    public Attire() { }

    public Attire(string nameTextId, IEnumerable<AvatarSkinCatalogItemData> items) : base(new ID(Guid.NewGuid().ToString()))
    {
        NameTextId = nameTextId;
        foreach (var item in items) AddData(item);
    }

    /// <summary>Without what the catalog does not know.</summary>
    public Attire(VoduzAttireRSD row) : this(row.NameTextId, row.ItemList.Select(static id => SkinCatalog.Current?.TryGetValue(id, out var item) == true ? item : null).OfType<AvatarSkinCatalogItemData>()) { }

    public string NameTextId { get; set; } = "";
    public IReadOnlyDictionary<EAvatarSkinBodyPart, SkinData> SkinDatas => m_SkinDatas;

    /// <summary>The first piece for a place stays.</summary>
    public void AddData(AvatarSkinCatalogItemData item)
    {
        if (!m_SkinDatas.TryAdd(item.BodyPart, new(item))) TQLog.Error("Try to add two times the same body part in an attire : " + item.BodyPart);
    }
}
