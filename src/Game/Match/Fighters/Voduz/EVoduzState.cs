/*
 * Keys by which VoduzManager registers and switches the avatar's states.
 */
namespace PawBrawl.Match.Fighters;

public enum EVoduzState { None = -1, Controllable, PawBrawl, Capture, VariusMenu, Count }
