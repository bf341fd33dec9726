namespace PawBrawl.Match.Minds;

/// <summary>Where a buddy's targets come from: who stands around, who hits it, whom its master fights, who hits its master.</summary>
public enum EBrainArenaTarget { None = -1, Zone, Attacker, MasterTarget, MasterAttacker }
