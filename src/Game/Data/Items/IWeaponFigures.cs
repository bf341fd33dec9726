namespace PawBrawl.Data.Items;

/// <summary>An attack as a weapon's card describes it.</summary>
public interface IWeaponFigures
{
    /// <summary>To rivals, by one attack; none when it does not hurt.</summary>
    string? Damage { get; }

    /// <summary>Crystals that one attack breaks off.</summary>
    string? Mining { get; }
    string Rate { get; }
}
