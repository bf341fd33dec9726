namespace PawBrawl.Data.Creatures;

/// <summary>What a buddy eats.</summary>
public enum EBuddyDiet
{
    Herbivore = 1, Carnivore, Omnivore, Count,
}
