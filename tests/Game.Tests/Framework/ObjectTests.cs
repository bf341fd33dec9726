/*
 * Covers the component tree of TQObject and the helpers around it: name cleaning, live object
 * counts, tables that track changes, pools and tree nodes. The lifecycle test builds Part
 * components under a Holder, and each Part writes its calls into one shared list. Comparing that
 * list after each frame shows which calls arrived and in which order. The list is cleared between
 * steps, so each comparison sees only its own step.
 */
using System.Runtime.CompilerServices;

namespace PawBrawl.Game.Tests.Framework;

public sealed class ObjectTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Lifecycle_calls_reach_active_components_in_order_and_end_last_first()
    {
        var heard = new List<string>();
        var behaviour = new SceneObject("Crate").Add<Holder>();
        Assert.False(behaviour.HasTQComponents);
        var root = behaviour.ComponentContainer;
        var parts = new[] { "A", "B", "C" }.Select(n => root.AddExistingTQComponent(new Part { Name = n, Heard = heard })).ToArray();
        // Added inactive, so inner never reports an update; it still hears when its parent is
        // switched.
        var inner = parts[0].AddTQComponent<Part>(tqActive: false);
        (inner.Name, inner.Heard) = ("inner", heard);
        Assert.Same(behaviour, inner.TQBehaviourRoot);

        parts[1].TQActive = false;
        m_Game.Frames();
        Assert.Equal(["B switched by B", "A update", "C update"], heard);

        heard.Clear();
        parts[0].TQActive = false;
        Assert.Equal(["A switched by A", "inner switched by A"], heard);
        Assert.False(inner.TQActiveInHierarchy);

        heard.Clear();
        parts[0].TQActive = true;
        // A removes itself in the middle of the update walk, which shifts the later components
        // down by one place.
        parts[0].OnUpdate = () => root.RemoveTQComponent(parts[0]);
        parts[1].TQActive = true;
        heard.Clear();
        m_Game.Frames();
        Assert.Equal(["A update", "inner down", "A down", "C update"], heard); // B slid into the place just visited

        heard.Clear();
        behaviour.Object.DestroyNow();
        // Destroying the object shuts components down from the last to the first.
        Assert.Equal(["C down", "B down"], heard);
        Assert.Null(parts[2].TQParent);
    }

    [Fact]
    public void Objects_filled_in_without_their_constructor_refuse_components()
    {
        // Skips constructor and field initialisers, as some deserializers do. Adding and clearing
        // must then report an error, while Update must pass quietly.
        var bare = (TQObject)RuntimeHelpers.GetUninitializedObject(typeof(TQObject));
        Assert.Null(bare.AddTQComponent<TQObject>());
        bare.Update();
        bare.ClearTQComponents();
        var other = new TQObject();
        other.RemoveTQComponent(new TQTimer());
        Assert.False(TQObject.GetArgument<int>(1, ["x"], out _));
        Assert.Collection(m_Game.TakeErrors(),
            e => Assert.EndsWith("Serializaed TQObjects cannot add components", e),
            e => Assert.EndsWith("Serializaed TQObjects cannot clear components", e),
            e => Assert.EndsWith("The component 'cpnt<TQTimer>' does not belong ot this object", e),
            e => Assert.EndsWith("Unable to extract Argument from args at idx: 1", e));
    }

    /// <summary>
    /// Both marks can be cut from one name. In the last case the mark stands in the middle, and
    /// seven characters, its length, go from the end.
    /// </summary>
    [Theory]
    [InlineData("Kindle(Clone)", "Kindle")]
    [InlineData("Glow (Instance)", "Glow")]
    [InlineData("Up(Clone) (Instance)", "Up")]
    [InlineData("A(Clone)bcdefgh", "A(Clone)")]
    public void Marks_of_copies_are_cut_off(string name, string cleaned) => Assert.Equal(cleaned, TQBehaviour.CleanObjectName(name));

    [Fact]
    public void Live_objects_are_counted_by_type()
    {
        ObjectCounter.Active = true;
        TQLog.EnableLogType("Object", true);
        var kept = Make();
        // This silent call sets the baseline of three timers, so the next one can report a
        // difference of -2.
        ObjectCounter.DisplayCountersSinceLastCall("test", log: false);
        Collect();
        ObjectCounter.DisplayCountersSinceLastCall("test", log: true);
        Assert.Equal(1, ObjectCounter.GetObjectCount());
        Assert.True(m_Game.HasLogged("Counters for test - Total:1 - Diff:-2\nObjCount: -2, \t\t Type :PawBrawl.Framework.Objects.TQTimer"));
        // Without this the collector could take the kept timer before it is counted.
        GC.KeepAlive(kept);

        // Not inlined, so that the array and the other two timers are not held by the caller's
        // frame when the collection runs.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static TQTimer Make() => new[] { new TQTimer(), new TQTimer(), new TQTimer() }[1];

        static void Collect()
        {
            GC.Collect();
            GC.WaitForPendingFinalizers();
        }
    }

    [Fact]
    public void Changes_deep_in_a_tree_of_tables_mark_the_topmost()
    {
        var table = new TQHashtable(new DynamicTable { ["inner"] = new DynamicTable { ["deep"] = new DynamicTable() }, ["list"] = new[] { 1, 2 } });
        var inner = table.GetValue<TQHashtable?>("inner", null)!;
        var deep = inner.GetValue<TQHashtable?>("deep", null)!;
        Assert.True(table.IsClean);
        // Asking for a missing key stores the default, which is a change. Only the topmost table
        // is marked for it.
        Assert.Equal(7, deep.GetValue("missing", 7));
        Assert.True(table.IsDirty && inner.IsClean && deep.IsClean && deep.ContainsKey("missing"));
        Assert.Equal([1, 2], Assert.IsType<DynamicList>(table["list"]));

        // Once removed, deep has no parent left, so its next change marks deep itself and leaves
        // the committed table clean.
        inner.Remove("deep");
        table.Commit();
        deep.SetValue("x", 1);
        Assert.True(table.IsClean && deep.IsDirty && deep.Parents.Count == 0);
    }

    [Fact]
    public void Pools_hand_out_the_last_object_returned()
    {
        var (first, second) = (Recycler.Create<TQTimer>(), Recycler.Create<TQTimer>());
        var list = new List<TQTimer> { first, second };
        // The contents go back in list order, so second lies on top and is handed out first.
        Recycler.ReturnList(list, recycleContent: true, recycleList: true);
        Assert.Same(second, Recycler.Create<TQTimer>());
        Assert.Same(list, Recycler.Create<List<TQTimer>>());
        Recycler.Log();
        Assert.True(m_Game.HasLogged("TQTimer = 2"));
    }

    [Fact]
    public void A_node_knows_the_way_to_its_root()
    {
        var root = new TreeNode<string> { Data = "root" };
        var leaf = root.PushData("branch").PushData("leaf");
        var path = new List<string>();
        leaf.GetPath(path, reverse: true);
        Assert.Equal(["root", "branch", "leaf"], path);
        Assert.True(root.IsRootNode && !root.IsLeaf && leaf.IsLeaf);
    }

    sealed class Holder : TQBehaviour;

    sealed class Part : TQObject
    {
        public string Name = "";
        public List<string>? Heard;
        public Action? OnUpdate;

        /// <summary>
        /// OnUpdate runs before the base call, so a removal happens before the children get their
        /// update.
        /// </summary>
        public override void Update()
        {
            Heard?.Add($"{Name} update");
            OnUpdate?.Invoke();
            base.Update();
        }

        /// <summary>
        /// The base call shuts the children down first, which is why "inner down" precedes "A
        /// down".
        /// </summary>
        public override void Shutdown()
        {
            base.Shutdown();
            Heard?.Add($"{Name} down");
        }

        /// <summary>
        /// The cast requires that the object being switched is a Part.
        /// </summary>
        public override void OnSetTQActive(TQObject affected) => Heard?.Add($"{Name} switched by {((Part)affected).Name}");
    }
}
