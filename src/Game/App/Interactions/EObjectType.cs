namespace PawBrawl.App.Interactions;

/// <summary>Kinds of world objects; in a search, <see cref="None"/> stands for all.</summary>
public enum EObjectType { None = -1, Voduz, Buddy, Animal, Insect, Food, Facility, Crystal, Trainer, Other, UnitSpecial, Count }
