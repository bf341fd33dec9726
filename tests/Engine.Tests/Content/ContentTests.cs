/*
 * Checks how XML files become scene templates, data assets and scenes. Each test calls Open, which
 * writes the given files into a temporary folder and only then adds an Assets to the game and
 * makes it the source of scenes. The components at the end exist to be named in those files: their
 * public properties are what the attributes and inner elements fill. Other tests feed faulty files
 * and expect one precise error, or rewrite files while the game runs.
 */
using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Content;

public sealed class ContentTests : IDisposable
{
    readonly TestGame m_Game;
    /// <summary>
    /// Field initializers run before the constructor's body, so the folder exists when the game is
    /// given its path.
    /// </summary>
    readonly string m_Folder = Directory.CreateTempSubdirectory("content").FullName;

    public ContentTests() => m_Game = new TestGame(new GameOptions { Headless = true, ReadsChanges = true, ContentFolder = m_Folder });

    public void Dispose()
    {
        // The game goes first, because it is set to watch the folder that is deleted next.
        m_Game.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    Assets Open(params (string Name, string Text)[] files)
    {
        foreach (var (name, text) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(m_Folder, name))!);
            File.WriteAllText(Path.Combine(m_Folder, name), text);
        }
        // Passing this assembly is what makes Gate, Sign, Rules and the others known by name in
        // the files.
        var assets = m_Game.Loop.Add(new Assets(m_Folder, new ContentTypes(typeof(ContentTests).Assembly)));
        World.Scenes.Source = assets;
        return assets;
    }

    [Fact]
    public void A_template_has_its_objects_components_and_references()
    {
        var assets = Open(
            ("UI/Door.xml", """
                <Object name="Door" layer="Default" pos="1,2,3">
                  <Gate width="2.5" kind="wood|iron" leaf="Leaf" next="Window" colors="FF0000|00FF00">
                    <Stops><Stop at="1" note="a"/><Stop at="2"/></Stops>
                    <Prices><Wood value="5"/><Iron>7</Iron></Prices>
                  </Gate>
                  <Object name="Leaf" turn="0,90,0" active="false"/>
                  <Sign name="Label" gap="4">Hello</Sign>
                </Object>
                """),
            ("UI/Window.xml", "<Object name='Window'/>"));
        var door = assets.Load<SceneObject>("UI/Door")!.Copy();
        var gate = door.Get<Gate>()!;
        Assert.Equal((2.5f, Gate.EKind.Wood | Gate.EKind.Iron), (gate.Width, gate.Kind));
        // The name is looked up within the template, and the copy's gate points to the copy's own
        // Leaf, not to the template's.
        Assert.Same(door.Find("Leaf"), gate.Leaf);
        // No object in the file is called Window, so the name leads to the asset UI/Window, found
        // without its folder.
        Assert.Same(assets.Load<SceneObject>("UI/Window"), gate.Next);
        // The second stop has no note and keeps the default of its class.
        Assert.Equal([(1, "a"), (2, "")], gate.Stops.Select(s => (s.At, s.Note)));
        // Each inner element is an entry with its name as the key; the value may be an attribute
        // or the text inside.
        Assert.Equal(new() { [Gate.EKind.Wood] = 5, [Gate.EKind.Iron] = 7 }, gate.Prices);
        Assert.Equal([Color.Parse("FF0000"), Color.Parse("00FF00")], gate.Colors);
        Assert.Equal(new Vector3(1, 2, 3), door.Position);
        Assert.False(gate.Leaf!.Active);
        // Sign is marked OwnObject, so its element makes a child object called Label. The gap in
        // the same element goes to the Frame that Sign requires.
        var sign = door.Find("Label")!;
        Assert.Equal(4, sign.Get<Frame>()!.Gap);
        Assert.NotNull(sign.Get<Sign>());
    }

    [Fact]
    public void A_template_extends_another_and_overrides_parts_by_name()
    {
        var assets = Open(
            ("UI/Base.xml", "<Object name='Base' tag='x'><Gate width='1' kind='wood'/><Object name='Box'><Sign name='Title' gap='1'/></Object></Object>"),
            ("UI/Next.xml", "<Object extends='Base' name='Next'><Gate width='9'/><Sign name='Title' gap='5'/><Object name='More'/></Object>"));
        var next = assets.Load<SceneObject>("UI/Next")!;
        Assert.Equal(("Next", "x"), (next.Name, next.Tag));
        // Width is overridden while kind, not mentioned in Next, comes from Base.
        Assert.Equal((9, Gate.EKind.Wood), (next.Get<Gate>()!.Width, next.Get<Gate>()!.Kind));
        // Title stands at the top of Next but in Box in Base; it is matched by name and changes
        // the inner one instead of adding another.
        Assert.Equal(5, next.FindPath("Box/Title")!.Get<Frame>()!.Gap);
        Assert.Equal(["Box", "More"], next.Children.Select(c => c.Name));
        // Extending must not write into the base template.
        Assert.Equal(1, assets.Load<SceneObject>("UI/Base")!.Find("Title")!.Get<Frame>()!.Gap);
    }

    /// <summary>
    /// Names close to a known one get a suggestion. A number is refused for an enum, and so is an
    /// assembly-foreign type such as Process. The last case shows that an exception from a
    /// property's setter becomes an error of the same kind.
    /// </summary>
    [Theory]
    [InlineData("<Object>\n<Gate width='wide'/></Object>", "UI/Bad.xml(2): Object 'Object' Gate: width: 'wide' is not a number")]
    [InlineData("<Object name='A'><Gate width='NaN'/></Object>", "'NaN' is not a number")]
    [InlineData("<Object name='A'><Gate widht='1'/></Object>", "Object 'A' Gate: widht: no such value; did you mean Width?")]
    [InlineData("<Object name='A'><Gat/></Object>", "no component or value has this name; did you mean Gate?")]
    [InlineData("<Object name='A'><Gate kind='7'/></Object>", "'7' is not one of None, Wood, Iron")]
    [InlineData("<Object name='A'><Gate leaf='Nobody'/></Object>", "there is no SceneObject 'Nobody' in this file or among the assets")]
    [InlineData("<Object name='A' extends='UI/Bad'/>", "templates extend each other without an end")]
    [InlineData("<Object name='A' layer='Sky'/>", "there is no layer 'Sky'")]
    [InlineData("<Object name='A'><Object></Object>", "UI/Bad.xml(1): ")]
    [InlineData("<!DOCTYPE a [<!ENTITY b SYSTEM 'file:///etc/hostname'>]><Object name='&b;'/>", "UI/Bad.xml(1): ")]
    [InlineData("<Object name='A'><Process/></Object>", "no component or value has this name")]
    [InlineData("<Object name='A'><Gate width='-1'/></Object>", "Width: A gate cannot be that narrow.")]
    public void A_fault_names_file_line_object_and_value_and_costs_no_more(string text, string expected)
    {
        var assets = Open(("UI/Bad.xml", text), ("UI/Good.xml", "<Object/>"));
        var (errors, _) = ContentChecker.Run(assets);
        // Exactly one error is expected, so a fault must neither be reported twice nor spoil
        // UI/Good.xml.
        Assert.Contains(expected, Assert.Single(errors).ToString());
        Assert.NotEmpty(m_Game.TakeErrors());
        Assert.NotNull(assets.Load<SceneObject>("UI/Good"));
    }

    /// <summary>
    /// Nesting has a limit that ends reading with an error and null. The two paths leading outside
    /// the content folder also give null but add no error, as the single one shows.
    /// </summary>
    [Fact]
    public void Deep_nesting_and_foreign_addresses_find_nothing()
    {
        var assets = Open(("UI/Deep.xml", string.Concat(Enumerable.Repeat("<Object>", 50_000))));
        Assert.Null(assets.Load<SceneObject>("UI/Deep"));
        Assert.Null(assets.Load<SceneObject>("../" + Path.GetFileName(m_Folder) + "/UI/Deep"));
        Assert.Null(assets.Load<SceneObject>("/etc/hostname"));
        Assert.Contains("nest deeper", Assert.Single(m_Game.TakeErrors()));
    }

    [Fact]
    public void A_changed_file_is_read_again_while_running()
    {
        var assets = Open(
            ("Static/Rules.xml", "<Rules lives='3' partner='Static/Other'/>"), ("Static/Other.xml", "<Rules lives='1' partner='Static/Rules'/>"),
            ("Arena/Arena.scene", "<Scene><Object name='Rock'/></Scene>"));
        var rules = assets.Load<Rules>("Static/Rules")!;
        // The two files name each other, so loading has to cope with a circle and give back the
        // same object.
        Assert.Same(rules, rules.Partner!.Partner);
        World.Scenes.Load("Arena");
        m_Game.Until(() => World.Find("Rock") != null);

        Write("Static/Rules.xml", "<Rules lives=");        // half typed
        m_Game.Until(() => m_Game.TakeErrors().Any());
        // A file that cannot be read leaves the old values in place.
        Assert.Equal(3, rules.Lives);
        Write("Static/Rules.xml", "<Rules lives='5'/>");
        Write("Arena/Arena.scene", "<Scene><Object name='Tree'/></Scene>");
        m_Game.Until(() => World.Find("Tree") != null);
        // The asset is updated in place: the reference taken at the start sees the new value.
        Assert.Equal(5, rules.Lives);
        Assert.Null(World.Find("Rock"));

        void Write(string name, string text)
        {
            File.WriteAllText(Path.Combine(m_Folder, name), text);
            // The time is set ahead so that the change shows even if both writings fall within one
            // step of the file system's clock.
            File.SetLastWriteTimeUtc(Path.Combine(m_Folder, name), DateTime.UtcNow.AddSeconds(5));
        }
    }
}

/// <summary>
/// Offers one property for each kind of value a file can set: number, flags, object in the file,
/// asset, array, list and dictionary.
/// </summary>
public sealed class Gate : Component
{
    /// <summary>
    /// The members count 0, 1, 2, so Wood and Iron can be joined. A further one would get 3, which
    /// equals both together, unless given its own bit.
    /// </summary>
    [Flags] public enum EKind { None, Wood, Iron }

    float m_Width;

    /// <summary>
    /// NaN fails the comparison as well and throws.
    /// </summary>
    public float Width { get => m_Width; set => m_Width = value >= 0 ? value : throw new ArgumentException("A gate cannot be that narrow."); }
    public EKind Kind { get; set; }
    public SceneObject? Leaf { get; set; }
    public SceneObject? Next { get; set; }
    public Color[] Colors { get; set; } = [];
    public List<Stop> Stops { get; set; } = [];
    public Dictionary<EKind, int> Prices { get; set; } = [];
}

/// <summary>
/// Not a component but a plain value, filled from the Stop elements inside a Gate's Stops.
/// </summary>
[Settings]
public sealed class Stop
{
    public int At { get; set; }
    public string Note { get; set; } = "";
}

public sealed class Frame : Component
{
    public float Gap { get; set; }
}

/// <summary>
/// Getting a Frame along with each Sign lets the tests set a value of one through the element of
/// the other.
/// </summary>
[OwnObject, Requires(typeof(Frame))]
public sealed class Sign : Component
{
    public string Text { get; set; } = "";
}

public sealed class Rules : DataAsset
{
    public int Lives { get; set; }
    public Rules? Partner { get; set; }
}
