using System.Collections;

namespace PawBrawl.Services.Routines;

/// <summary>What a scene change does to a routine.</summary>
public enum ECoroutinePersistanceMode
{
    /// <summary>It ends with the next scene that is unloaded, unless its owner still exists.</summary>
    Scene = 0,
    Persistent = 1,
}

/// <summary>
/// Runs routines and delays for any object. An owner's destruction does not end a routine, but what should follow is then
/// not called. Delays of 0 or less call back inside the call, whatever the owner.
/// </summary>
public sealed class CoroutineManager : TQBehaviourManager<CoroutineManager>
{
    static readonly Dictionary<Routine, Tracked> s_Running = [];

    /// <summary>A routine's mode and owner; "owned" stays true when the owner is gone.</summary>
    readonly record struct Tracked(ECoroutinePersistanceMode Mode, TQBehaviour? Owner, bool IsOwned)
    {
        public bool HasLivingOwner => IsOwned && Owner != null;
        public bool MayCallBack => !IsOwned || Owner != null;
    }

    /// <summary>Runs a routine, then calls back. None while the program quits.</summary>
    public static Routine? StartCoroutine(IEnumerator routine, Action? done = null, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene)
    {
        var manager = Instance;
        if (manager == null) return null;
        var tracked = new Tracked(mode, owner, (object?)owner is not null);
        Routine? handle = null;
        handle = World.Routines.Start(Track(), manager);
        if (handle.IsRunning) s_Running[handle] = tracked;
        return handle;

        IEnumerator Track()
        {
            // Also forgets a routine that was stopped or failed.
            try { yield return routine; }
            finally { if (handle != null) s_Running.Remove(handle); }
            if (tracked.MayCallBack) done?.Invoke();
        }
    }

    /// <summary>Calls back after seconds of game time.</summary>
    public static Routine? Delay(float delay, Action done, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene) =>
        delay > 0 ? StartCoroutine(WaitCoroutine(delay), done, owner, mode) : CallNow(done);

    /// <summary>Calls back after seconds of real time.</summary>
    public static Routine? DelayRealtime(float delay, Action done, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene) =>
        delay > 0 ? StartCoroutine(WaitRealtimeCoroutine(delay), done, owner, mode) : CallNow(done);

    public static Routine? DelayFrames(int frames, Action done, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene) =>
        frames > 0 ? StartCoroutine(WaitXFrameCoroutine(frames), done, owner, mode) : CallNow(done);

    public static Routine? DelayOneFrame(Action done, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene) =>
        StartCoroutine(WaitOneFrameCoroutine(), done, owner, mode);

    /// <summary>Calls back in the first frame in which the condition holds.</summary>
    public static Routine? DelayUntil(Func<bool> condition, Action done, TQBehaviour? owner = null, ECoroutinePersistanceMode mode = ECoroutinePersistanceMode.Scene) =>
        StartCoroutine(WaitUntilCoroutine(condition), done, owner, mode);

    /// <summary>Ends a routine; it does not call back. One that has ended already may be passed.</summary>
    public static void StopCoroutine(Routine? handle)
    {
        if (handle != null && s_Running.Remove(handle)) handle.Stop();
    }

    /// <summary>Ends the routines of a mode; in mode Scene those stay whose owner exists.</summary>
    public static void StopAllCoroutines(ECoroutinePersistanceMode mode)
    {
        foreach (var (handle, tracked) in s_Running.ToArray())
            if (tracked.Mode == mode && (mode == ECoroutinePersistanceMode.Persistent || !tracked.HasLivingOwner)) StopCoroutine(handle);
    }

    public static void StopAllCoroutines()
    {
        foreach (var handle in s_Running.Keys.ToArray()) StopCoroutine(handle);
    }

    public static IEnumerator WaitOneFrameCoroutine() { yield return null; }
    public static IEnumerator WaitXFrameCoroutine(int frames) { for (int i = 0; i < frames; i++) yield return null; }
    public static IEnumerator WaitCoroutine(float delay) { yield return Wait.Seconds(delay); }
    public static IEnumerator WaitRealtimeCoroutine(float delay) { yield return Wait.RealSeconds(delay); }
    public static IEnumerator WaitUntilCoroutine(Func<bool> condition) { yield return Wait.Until(condition); }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsRegistered) World.Scenes.Unloaded += EndSceneRoutines;
    }

    protected override void OnDestroyed()
    {
        if (IsRegistered) World.Scenes.Unloaded -= EndSceneRoutines;
        base.OnDestroyed();
    }

    protected override void OnQuit() => StopAllCoroutines();

    static void EndSceneRoutines(Scene scene) => StopAllCoroutines(ECoroutinePersistanceMode.Scene);

    static Routine? CallNow(Action done)
    {
        done();
        return null;
    }
}
