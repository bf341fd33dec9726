/*
 * Keys under which IABrain registers its states and switches between them.
 */
namespace PawBrawl.Match.Bodies.Brains;

public enum EBrainState { None = -1, Wait, Follow, Patrol, PawBrawl, count }
