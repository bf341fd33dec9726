namespace PawBrawl.Match.Fighters.Brains;

public enum EBrainState { None = -1, Wait, Follow, Patrol, PawBrawl, count }
