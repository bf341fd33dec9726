using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Loadouts;

namespace PawBrawl.Data.Skins;

/// <summary>What an avatar wears in one place, or the colour of that place. Tells when its colour changes.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class SkinData : Entity
{
    const float c_SameColor = 9.9999994e-11f;

    AvatarSkinCatalogItemData? m_SkinItem;
    EAvatarSkinBodyPart? m_BodyPart;
    string m_SkinItemID = "";

    public SkinData() { }

    /// <summary>In a colour that its place can have, by chance.</summary>
    public SkinData(AvatarSkinCatalogItemData item) : this(item.BodyPart, item.FriendlyID, SkinColors.GetRandomColor(item.BodyPart)) => m_SkinItem = item;

    public SkinData(EAvatarSkinBodyPart bodyPart) : this(bodyPart, null, SkinColors.GetRandomColor(bodyPart)) { }

    /// <summary>A piece that the catalog need not know, as on hosts, which have none.</summary>
    public SkinData(EAvatarSkinBodyPart bodyPart, string? skinItemID, Color? color = null) : base(new ID(Guid.NewGuid().ToString())) =>
        (m_BodyPart, m_SkinItemID, Color) = (bodyPart, skinItemID ?? "", color);

    /// <summary>The piece's catalog record; none for eyes and skin, and where there is no catalog.</summary>
    [JsonIgnore, SparrowIgnore] public AvatarSkinCatalogItemData? SkinItem => m_SkinItem ??= m_SkinItemID.Length > 0 ? SkinCatalog.Current?.GetItemByFriendlyID(m_SkinItemID) : null;

    /// <summary>The piece's friendly id; empty for eyes and skin, which only have a colour.</summary>
    public string SkinItemID
    {
        get => m_SkinItemID;
        set
        {
            if (value.Length > 0 && SkinCatalog.Current is { } catalog && !catalog.HasItemByFriendlyID(value))
            {
                TQLog.Error("AvatarSkinItemData not found or Skins item is not loaded in manager: " + value);
                return;
            }
            (m_SkinItemID, m_SkinItem) = (value, null);
        }
    }

    /// <summary>None when it has the colours that it was made with.</summary>
    public Color? Color
    {
        get;
        set
        {
            if (IsSame(field, value)) return;
            field = value;
            FireOnUpdated();
        }
    }

    /// <summary>A piece knows its place; setting another one changes nothing then.</summary>
    public EAvatarSkinBodyPart BodyPart
    {
        get => SkinItem?.BodyPart ?? m_BodyPart ?? EAvatarSkinBodyPart.None;
        set
        {
            if (m_BodyPart == value || SkinItem != null) return;
            m_BodyPart = value;
            FireOnUpdated();
        }
    }

    static bool IsSame(Color? one, Color? other)
    {
        if (one is not { } a || other is not { } b) return one == null && other == null;
        float r = a.R - b.R, g = a.G - b.G, blue = a.B - b.B, alpha = a.A - b.A;
        return r * r + g * g + blue * blue + alpha * alpha < c_SameColor;
    }
}
