using Newtonsoft.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;

namespace PawBrawl.Data.Skins;

/// <summary>A piece of the avatar's looks. Two records of the same friendly id are equal.</summary>
public sealed class AvatarSkinCatalogItemData : CatalogItemData
{
    public AvatarSkinCatalogItemData(BackendCatalogItem entry) : base(entry) { }

    /// <summary>A piece that no catalog knows, such as nothing at all.</summary>
    public AvatarSkinCatalogItemData(string id, EAvatarSkinGender gender, EAvatarSkinBodyPart bodyPart, EAvatarSkinAnchor anchor, EAvatarSkinOrigin origin) :
        base(new FakeItemData(FriendlyID.Get(id), EItemContentType.AvatarSkin, EItemRarity.None, 1)) =>
        (Gender, BodyPart, Anchor, Origin) = (gender, bodyPart, anchor, origin);

    public EAvatarSkinGender Gender { get; set; }
    public EAvatarSkinBodyPart BodyPart { get; set; }
    public EAvatarSkinAnchor Anchor { get; set; }
    public EAvatarSkinOrigin Origin { get; set; }

    /// <summary>Parts that cannot be seen under it.</summary>
    public List<EAvatarSkinBodyPart> HiddenBodyParts { get; set; } = [];

    [JsonIgnore] public string Path => $"{Gender}/{BodyPart}/{FriendlyID}";

    public override string GetItemSpritePath() => $"{base.GetItemSpritePath()}{Gender}/{BodyPart}/";

    public override bool Equals(object? other) => ReferenceEquals(this, other) || other is AvatarSkinCatalogItemData { FriendlyID: { } id } && id == FriendlyID;
    public override int GetHashCode() => FriendlyID?.GetHashCode() ?? 0;
}
