/*
 * Narrows the running game manager to this type, otherwise null.
 */
namespace PawBrawl.App.Scenes;

public sealed class PBDebugMenuGameManager : GameManager
{
    public static new PBDebugMenuGameManager? Instance => GameManager.Instance as PBDebugMenuGameManager;
}
