/*
 * Checks how the single instances of managers, behaviours and debug components come into being,
 * where they are placed and when they are refused. Plain managers need a creator in
 * SingletonConstructor, while behaviours are taken from the scene or made on demand. All of them
 * end up at or below the CoreSystems object of the TestGame's world.
 */
namespace PawBrawl.Game.Tests.Framework;

public sealed class SingletonTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void A_manager_is_made_on_first_use_below_the_core_systems()
    {
        TQObject? missing = Music.Instance;
        Assert.Null(missing);
        Assert.Contains("Contructor of type 'Music' has not been defined", m_Game.TakeErrors()[0]);

        SingletonConstructor.PushCreatorTable(typeof(Music), Music.CreateInstance);
        var music = Music.Instance;
        Assert.Same(music, Music.Instance);
        Assert.Same(music.GameObject, World.Find("CoreSystems/Music"));
        Music.KillInstance();
        // The creator stays in the table after KillInstance, so the next access makes a new
        // object.
        Assert.NotSame(music, Music.Instance);
    }

    [Fact]
    public void A_placed_behaviour_is_the_one_and_copies_of_it_go()
    {
        var first = new SceneObject("First").Add<Service>();
        var alone = new SceneObject("Alone");
        alone.Add<Service>();
        var shared = new SceneObject("Shared");
        shared.Add<Other>();
        shared.Add<Service>();
        Assert.Same(first, Service.Instance);
        // A surplus copy takes its object along only if nothing else is on it: Alone goes, Shared
        // stays with Other. A destroyed object compares equal to null, though the variable still
        // holds a reference.
        Assert.True(alone == null && shared != null && shared.Components.Count == 1);
        Assert.Equal("CoreSystems/First", first.Object.ToString());

        first.Object.DestroyNow();
        Assert.False(Service.IsInstanciated);
        Assert.Equal(typeof(Service).FullName, Service.Instance.Name);

        // By now Instance has made its own Service, so one placed afterwards is reported.
        new SceneObject("Late").Add<Service>();
        Assert.Contains("Must wait behaviour awoken : Service", Assert.Single(m_Game.TakeErrors()));
    }

    [Fact]
    public void A_quitting_program_makes_no_new_ones()
    {
        World.Quit();
        Assert.Null(Service.Instance);
    }

    [Fact]
    public void Missing_developer_settings_are_added_to_the_core_systems()
    {
        Assert.Same(Options.Inst, Options.Inst);
        // The component sits on CoreSystems itself, not on a child as Music does.
        Assert.Equal("CoreSystems", Options.Inst.Name);
        Assert.True(m_Game.HasLogged("Missing DebugComponent 'Options'"));
    }

    sealed class Music : TQManager<Music>;
    sealed class Service : TQBehaviourManager<Service>;
    sealed class Options : DebugComponent<Options>;
    sealed class Other : TQBehaviour;
}
