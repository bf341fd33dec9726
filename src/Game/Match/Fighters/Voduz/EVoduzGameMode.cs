/*
 * Selects which states VoduzManager builds; None builds no state machine.
 */
namespace PawBrawl.Match.Fighters;

public enum EVoduzGameMode { None = -1, ActionWorld, PawBrawl, Count }
