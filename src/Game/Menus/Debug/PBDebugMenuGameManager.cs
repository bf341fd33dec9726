/*
 * Gives the running game manager as this type, otherwise null.
 */
using PawBrawl.App.Scenes;

namespace PawBrawl.Menus.Debug;

public sealed class PBDebugMenuGameManager : GameManager
{
    public static new PBDebugMenuGameManager? Instance => GameManager.Instance as PBDebugMenuGameManager;
}
