namespace PawBrawl.Match.Minds;

/// <summary>What a buddy in the field is told to do.</summary>
public enum EBrainStateArenaSubState { None = -1, Idle, Attack, Harvest, Recalling, DoNothing, count }
