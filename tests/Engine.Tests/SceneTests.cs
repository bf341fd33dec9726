using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests;

public sealed class SceneTests : IDisposable, ISceneSource
{
    readonly TestGame m_Game = new();
    readonly List<string> m_Heard = [];

    public SceneTests()
    {
        World.Scenes.Source = this;
        World.Scenes.Unloaded += s => m_Heard.Add($"unloaded {s.Name}");
        World.Scenes.Loaded += s => m_Heard.Add($"loaded {s.Name}");
    }

    public void Dispose() => m_Game.Dispose();

    bool ISceneSource.Knows(string scene) => scene != "Nowhere";
    Task ISceneSource.Prepare(string scene) => Task.CompletedTask;

    SceneObject ISceneSource.Template(string scene)
    {
        var template = SceneObject.NewTemplate(scene);
        foreach (string name in new[] { scene, "CoreSystems" })
        {
            var o = SceneObject.NewTemplate(name);
            o.SetParent(template, keepWorld: false);
            if (name == scene) o.Add<Witness>(w => w.Heard = m_Heard.Add);
        }
        return template;
    }

    [Fact]
    public void Old_objects_go_before_new_ones_come_and_core_systems_stay()
    {
        Come("Lobby");
        var core = World.Find("CoreSystems");
        Come("Arena");
        Assert.Equal(["Lobby disabled", "Lobby destroyed", "unloaded Lobby", "Arena create", "Arena enabled", "loaded Arena", "Arena start"], m_Heard.SkipWhile(static said => said != "Lobby disabled").Take(7));
        Assert.Equal("Arena", World.Scenes.Active.Name);
        Assert.True(core != null && core.ActiveInHierarchy);
    }

    [Fact]
    public void Neither_what_dying_objects_leave_behind_nor_a_failing_listener_reaches_the_next_scene()
    {
        Come("Lobby");
        Come("Map", additive: true);
        World.Find("Map")!.Get<Witness>()!.Heard = what => { if (what == "Map destroyed") _ = new SceneObject("Smoke"); };
        World.Scenes.Unloaded += Fail;
        Come("Arena");
        Assert.NotNull(World.Find("Arena"));
        Assert.Null(World.Find("Smoke"));
        Assert.Equal(2, m_Game.TakeErrors().Count());
        World.Scenes.Unloaded -= Fail;

        static void Fail(Scene scene) => throw new InvalidOperationException("on purpose");
    }

    [Fact]
    public void Scenes_load_beside_others_and_unload_by_name()
    {
        World.Scenes.Load("Lobby");
        var map = World.Scenes.Load("Map", additive: true)!;
        Assert.Null(World.Scenes.Load("Nowhere"));
        m_Game.Until(() => map.IsDone);
        Assert.Equal("Lobby", World.Scenes.Active.Name);
        Assert.NotNull(World.Find("Map"));
        Assert.True(World.Scenes.Unload("Map"));
        Assert.False(World.Scenes.Unload("Map"));
        Assert.Null(World.Find("Map"));
        Assert.NotNull(World.Find("Lobby"));
    }

    void Come(string scene, bool additive = false)
    {
        var load = World.Scenes.Load(scene, additive)!;
        m_Game.Until(() => load.IsDone);
    }
}
