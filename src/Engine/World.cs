using PawBrawl.Engine.Content;

namespace PawBrawl.Engine;

/// <summary>The short way to the running game's services.</summary>
public static class World
{
    static GameLoop? s_Loop;

    public static GameLoop Loop => s_Loop ?? throw new InvalidOperationException("No game is running.");

    /// <summary>False before the loop starts and as soon as the program is quitting.</summary>
    public static bool IsRunning => s_Loop is { IsQuitting: false };

    public static GameOptions Options => Loop.Options;
    public static Clock Clock => Loop.Clock;

    /// <summary>Game time in seconds, 0 when no game runs.</summary>
    public static double Time => s_Loop?.Clock.Time ?? 0;

    public static Scenes Scenes => Loop.Scenes;
    public static Routines Routines => Loop.Routines;
    public static LayerTable Layers => Loop.Layers;
    public static Assets Assets => Get<Assets>();

    /// <summary>A system of the running game, such as its physics; an error if it has none of that kind.</summary>
    public static T Get<T>() where T : LoopSystem => Loop.Get<T>();

    /// <summary>The first active object with that name in any scene, or the one at a path "A/B".</summary>
    public static SceneObject? Find(string nameOrPath) => Scenes.Find(nameOrPath);

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => Loop.Quit();

    internal static void Begin(GameLoop loop)
    {
        if (s_Loop != null) throw new InvalidOperationException("A game is running already.");
        s_Loop = loop;
    }

    internal static void End() => s_Loop = null;
}
