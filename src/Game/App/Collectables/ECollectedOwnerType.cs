namespace PawBrawl.App.Collectables;

/// <summary>Whose amount a counter shows: that of this device, of the level, or of the player's account.</summary>
public enum ECollectedOwnerType { InventoryManager, ScoreManager, PlayFab }
