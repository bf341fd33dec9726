using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Flow;

/// <summary>A fight at a program without a player. It has nothing to do beside what all stages do, so no match enters it: servers go through the same stages as everybody.</summary>
public sealed class BattlefieldServerState() : PBPlaySubState(EPBPlaySubState.BattlefieldServer);
