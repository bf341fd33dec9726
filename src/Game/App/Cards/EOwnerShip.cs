namespace PawBrawl.App.Cards;

/// <summary>Whether the player has a thing; the empty choice is neither.</summary>
public enum EOwnerShip { EMPTY, OWNED, LOCKED }
