/*
 * Checks when delayed routines run, which of them survive a scene change, and what stopping or
 * failing does to them. Each test starts routines through the static CoroutineManager, steps the
 * frames of its own TestGame and compares what the callbacks left behind. Note makes a callback
 * that adds a word to m_Done, so the list also shows the order of the calls.
 */
using System.Collections;

namespace PawBrawl.Game.Tests.Services;

public sealed class CoroutineManagerTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly List<string> m_Done = [];

    public void Dispose() => m_Game.Dispose();

    Action Note(string what) => () => m_Done.Add(what);

    [Fact]
    public void Delays_take_as_long_as_they_say_and_none_when_there_is_none()
    {
        // Without a delay the callback runs inside the call and there is no routine to return.
        Assert.Null(CoroutineManager.Delay(0, Note("at once")));
        Assert.Equal(["at once"], m_Done);
        var frames = new Dictionary<string, int>();
        // One step puts the clock at frame 1, from which the rest is counted: three frames end at
        // 4, one at 2, and half a second, 30 frames of 1/60 s, at 31.
        m_Game.Frames();
        CoroutineManager.DelayFrames(3, () => frames["three"] = World.Clock.Frame);
        CoroutineManager.DelayOneFrame(() => frames["one"] = World.Clock.Frame);
        CoroutineManager.Delay(0.5f, () => frames["half a second"] = World.Clock.Frame);
        // True for a single frame, so a condition not tested in every frame would be missed.
        CoroutineManager.DelayUntil(() => World.Clock.Frame == 10, () => frames["until"] = World.Clock.Frame);
        m_Game.Frames(40);
        Assert.Equal(new() { ["three"] = 4, ["one"] = 2, ["half a second"] = 31, ["until"] = 10 }, frames);
    }

    [Fact]
    public void Scene_changes_end_what_has_no_living_owner()
    {
        new SceneObject("Routines").Add<CoroutineManager>();
        new SceneObject("One too many").Add<CoroutineManager>();
        var map = World.Scenes.Create("Map");
        var passing = new SceneObject("Passing");
        // Passing is destroyed together with the map, while Kept lives outside it.
        World.Scenes.Move(passing, map);
        var kept = new SceneObject("Kept").Add<Owner>();
        var gone = passing.Add<Owner>();
        CoroutineManager.Delay(0.1f, Note("nobody's"));
        CoroutineManager.Delay(0.1f, Note("owner kept"), kept);
        CoroutineManager.Delay(0.1f, Note("owner gone"), gone);
        CoroutineManager.Delay(0.1f, Note("persistent"), null, ECoroutinePersistanceMode.Persistent);
        bool ran = false;
        // Persistent mode lets the routine itself run to its end, but its callback is dropped
        // because the owner is gone.
        CoroutineManager.StartCoroutine(Run(), Note("persistent, owner gone"), gone, ECoroutinePersistanceMode.Persistent);
        World.Scenes.Unload("Map");
        m_Game.Seconds(0.2);
        Assert.Equal(["owner kept", "persistent"], m_Done);
        Assert.True(ran);

        IEnumerator Run() { yield return Wait.Seconds(0.1); ran = true; }
    }

    [Fact]
    public void Stopped_and_failed_routines_are_forgotten_and_call_nobody()
    {
        var stopped = CoroutineManager.Delay(0.1f, Note("stopped"));
        CoroutineManager.StopCoroutine(stopped);
        // Stopping a routine twice, or stopping null, does nothing.
        CoroutineManager.StopCoroutine(stopped);
        CoroutineManager.StopCoroutine(null);
        var failed = CoroutineManager.StartCoroutine(Fail(), Note("failed"));
        m_Game.Frames(2);
        Assert.Single(m_Game.TakeErrors());
        Assert.False(failed!.IsRunning);
        CoroutineManager.StopAllCoroutines();
        m_Game.Seconds(0.2);
        Assert.Empty(m_Done);

        // The yield puts the exception into a later frame, where it is collected as an error
        // instead of reaching the caller.
        static IEnumerator Fail() { yield return null; throw new InvalidOperationException("on purpose"); }
    }

    sealed class Owner : TQBehaviour;
}
