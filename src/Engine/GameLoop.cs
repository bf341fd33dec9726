using System.Globalization;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Programs;

namespace PawBrawl.Engine;

/// <summary>
/// The running game: its clock, scenes, routines and systems, and the order of a frame. Whoever owns it calls
/// <see cref="Frame"/> with the time that has passed; a test passes what it likes.
/// </summary>
public sealed class GameLoop : IDisposable
{
    /// <summary>Longer frames of a game that rests count as this long: the machine itself has slept.</summary>
    const double c_LongestRest = 2;

    readonly List<LoopSystem> m_Systems = [];
    readonly List<EngineObject> m_Doomed = [];
    readonly SynchronizationContext? m_OuterContext = SynchronizationContext.Current;
    readonly FrameRecord? m_Record;
    readonly CompiledMethods? m_Compiled;

    public GameLoop(GameOptions options)
    {
        Options = options;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        World.Begin(this);
        SynchronizationContext.SetSynchronizationContext(MainThread);
        Scenes = new Scenes();
        if (options.FrameRecords.Length > 0) m_Record = new FrameRecord(options.FrameRecords);
        if (options.CompiledMethods.Length > 0) m_Compiled = new CompiledMethods(options.CompiledMethods);
        Hooks = new HookLists { Record = m_Record };
    }

    public GameOptions Options { get; }
    public Clock Clock { get; } = new();
    public Scenes Scenes { get; }
    public Routines Routines { get; } = new();
    public LayerTable Layers { get; } = new();
    public MainThread MainThread { get; } = new();

    /// <summary>Someone asked to end the program; it ends when its owner disposes this loop.</summary>
    public bool IsQuitting { get; private set; }

    /// <summary>Minimised, not merely out of focus.</summary>
    public bool IsPaused { get; private set; }

    /// <summary>Time goes by as fast as the machine can, a step a frame, and nothing is drawn.</summary>
    public bool IsHurrying { get; set; }

    /// <summary>Nobody plays or looks: game time stands still, and a frame a second will do, or when an await is finished.</summary>
    public bool IsResting
    {
        get;
        set => (field, Clock.TimeScale) = (value, value ? 0 : 1);
    }

    /// <summary>Keys go to the program's window.</summary>
    public bool HasFocus { get; set; } = true;

    internal HookLists Hooks { get; }

    public T Add<T>(T system) where T : LoopSystem
    {
        m_Systems.Add(system);
        return system;
    }

    public T Get<T>() where T : LoopSystem => TryGet<T>() ?? throw new InvalidOperationException($"This game has no {typeof(T).Name}.");

    public T? TryGet<T>() where T : LoopSystem
    {
        foreach (var system in m_Systems)
            if (system is T found) return found;
        return null;
    }

    public void Frame(double seconds)
    {
        m_Record?.Begin();
        Clock.BeginFrame(IsHurrying ? Clock.FixedStep : seconds, IsResting ? c_LongestRest : Clock.LongestFrame);
        MainThread.Run();
        EndPart(nameof(MainThread));
        Scenes.Advance();
        EndPart(nameof(Scenes));
        Each(static s => s.BeginFrame());

        Each(static s => s.Receive());
        while (Clock.BeginTick())
        {
            Each(static s => s.BeginTick());
            Hooks.RunFixed();
            EndPart(nameof(Hooks.RunFixed));
            Each(static s => s.Simulate());
            Each(static s => s.EndTick());
        }
        Clock.EndTicks();
        Each(static s => s.Send());

        Hooks.RunStarts();
        EndPart(nameof(Hooks.RunStarts));
        Hooks.RunFrame();
        EndPart(nameof(Hooks.RunFrame));
        Routines.Run();
        EndPart(nameof(Routines));
        Hooks.RunLate();
        EndPart(nameof(Hooks.RunLate));
        Each(static s => s.Follow());

        Each(static s => s.Layout());
        if (!Options.Headless && !IsHurrying) Each(static s => s.Draw());
        Routines.RunEndOfFrame();
        DestroyDoomed();
        EndPart(nameof(DestroyDoomed));
        Each(static s => s.EndFrame());
        m_Record?.End();
    }

    /// <summary>For who measures: all that this frame has done since the last part ended went into this one.</summary>
    public void EndPart(string name) => m_Record?.EndPart(name, null);

    /// <summary>The window was minimised or restored.</summary>
    public void Pause(bool paused)
    {
        if (IsPaused == paused) return;
        IsPaused = paused;
        foreach (var c in Scenes.ActiveComponents()) c.Pause(paused);
    }

    public void Quit() => IsQuitting = true;

    /// <summary>Tells every component, destroys all objects, then stops the systems, last first.</summary>
    public void Dispose()
    {
        IsQuitting = true;
        foreach (var c in Scenes.ActiveComponents()) c.Quit();
        Scenes.DestroyAll();
        for (int i = m_Systems.Count - 1; i >= 0; i--) Guard(m_Systems[i], static s => s.Stop());
        SynchronizationContext.SetSynchronizationContext(m_OuterContext);
        World.End();
        m_Record?.Dispose();
        m_Compiled?.Dispose();
    }

    internal void DestroyLater(EngineObject o) => m_Doomed.Add(o);

    void DestroyDoomed()
    {
        for (int i = 0; i < m_Doomed.Count; i++)
        {
            if (m_Doomed[i] is SceneObject o) o.DestroyNow();
            else ((Component)m_Doomed[i]).DestroyNow();
        }
        m_Doomed.Clear();
    }

    void Each(Action<LoopSystem> step, [CallerArgumentExpression(nameof(step))] string name = "")
    {
        for (int i = 0; i < m_Systems.Count; i++)
        {
            Guard(m_Systems[i], step);
            m_Record?.EndPart(m_Systems[i].GetType().Name, name);
        }
    }

    static void Guard(LoopSystem system, Action<LoopSystem> step)
    {
        try { step(system); }
        catch (Exception e) { Log.Error(e, system); }
    }
}
