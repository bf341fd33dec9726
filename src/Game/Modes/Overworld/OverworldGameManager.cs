using PawBrawl.App.Scenes;

namespace PawBrawl.Modes.Overworld;

public sealed class OverworldGameManager : GameManager
{
    public static new OverworldGameManager? Instance => GameManager.Instance as OverworldGameManager;
}
