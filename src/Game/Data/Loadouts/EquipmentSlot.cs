/*
 * Pairs a weapon id with an ultimate id under a fresh GUID; assigning the properties raises no
 * update, while SetWeapon and SetUltimate do so after storing a non-null id that differs from the
 * present one.
 */
using Newtonsoft.Json;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Loadouts;

/// <summary>What the avatar fights with.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class EquipmentSlot : Entity
{
    /// <summary>
    /// Used only as a pair: a starter pack with weapons but an empty list of ultimates gives Hammer
    /// and Aegis, not its own weapon.
    /// </summary>
    const string c_Weapon = "Hammer", c_Ultimate = "Aegis";

    /// <summary>The first weapon and ultimate of the starter pack.</summary>
    public EquipmentSlot() : base(new ID(Guid.NewGuid().ToString())) =>
        (IDWeapon, IDUltimate) = StarterPackItemsData.Current is { Weapons: [var weapon, ..], Ultimates: [var ultimate, ..] } ? (weapon, ultimate) : (c_Weapon, c_Ultimate);

    public EquipmentSlot(FriendlyID? weapon, FriendlyID? ultimate) : base(new ID(Guid.NewGuid().ToString())) => (IDWeapon, IDUltimate) = (weapon, ultimate);

    public string? IDWeapon { get; set; }
    public string? IDUltimate { get; set; }

    public void SetWeapon(string? idWeapon)
    {
        if (idWeapon == null || idWeapon == IDWeapon) return;
        IDWeapon = idWeapon;
        FireOnUpdated();
    }

    public void SetUltimate(string? idUltimate)
    {
        if (idUltimate == null || idUltimate == IDUltimate) return;
        IDUltimate = idUltimate;
        FireOnUpdated();
    }
}
