namespace PawBrawl.Online.Analytics;

/// <summary>How far matchmaking had to look for opponents.</summary>
public enum EMatchmakingRange { None = -1, Phase1, Phase2, Phase3, Bot }
