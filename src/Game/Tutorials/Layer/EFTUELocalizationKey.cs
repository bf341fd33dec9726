namespace PawBrawl.Tutorials.Layer;

/// <summary>Which lesson a speech belongs to; the ids of its words begin with this.</summary>
public enum EFTUELocalizationKey { None = -1, FTUEInstruction, FTUELobby, GameVSBot, FTUEVivuvevIvovaruva, FTUERewardEarnedInstruction, FTUECardBattle, Count }
