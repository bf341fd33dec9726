/*
 * Groups the avatar's skin, comms wheel and equipment, which start from defaults, with a name card
 * id that starts as null.
 */
using System.Runtime.Serialization;
using PawBrawl.Data.Skins;

namespace PawBrawl.Data.Loadouts;

/// <summary>What the avatar looks like, fights with and can say.</summary>
public sealed class FashionLoadoutData : PlayFabData
{
    public AvatarSkinConfigData? AvatarSkin { get; set; } = AvatarSkinConfigData.GenerateDefaultSkin();
    public CommsWheelData? CommsWheel { get; set; } = new();
    public EquipmentSlot? Equipment { get; set; } = new();

    /// <summary>The card's catalog id.</summary>
    public string? CurrentNameCardID { get; set; }

    public override int CurrentDataVersion => 0;

    protected override void OnVersionChanged() { }

    /// <summary>
    /// Json.NET calls this after filling the properties. A key absent from the JSON leaves the
    /// initial skin, so this catches a skin read as null. CommsWheel and Equipment get no such
    /// replacement, so readers must expect null there.
    /// </summary>
    [OnDeserialized]
    internal void OnLoadoutDeserialized(StreamingContext context)
    {
        if (AvatarSkin != null) return;
        TQLog.Warning("VoduzSlot - SkinData is null OnDeserializedMethod - GenerateRandomSkin to avoid issues");
        AvatarSkin = AvatarSkinConfigData.GenerateRandomSkin();
    }
}
