namespace PawBrawl.Match.Walking;

public enum ENavState { None = -1, Grounded, Jump, Flying, Swiming, FromWaterToPoolBorder, Freez, count }
