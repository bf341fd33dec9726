namespace PawBrawl.App.Interactions;

/// <summary>Who or what acts in the exploration world.</summary>
public enum EObjectType { None = -1, Voduz, Buddy, Animal, Insect, Food, Facility, Crystal, Trainer, Other }
