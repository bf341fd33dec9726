/*
 * Narrows the running game manager to this type, otherwise null.
 */
namespace PawBrawl.App.Scenes;

public sealed class OverworldGameManager : GameManager
{
    public static new OverworldGameManager? Instance => GameManager.Instance as OverworldGameManager;
}
