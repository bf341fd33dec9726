/*
 * Turns recipe text into a ModelRecipe, line by line. Read opens the first text, and ReadFile
 * hands each parsed line to ReadLine, whose switch sends it to the method for its word; from and
 * shade lead back into ReadFile with another recipe. Lines work like commands on shared state: the
 * current piece, group and bone stay chosen until another line changes them, so a group and a bone
 * have to be named before the shapes and marks that use them. After the last line the groups are
 * sealed and the eyes get their bones.
 */
using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Models.Marks;
using PawBrawl.Engine.Models.Shapes;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>
/// Reads the text form of models. docs/models.md explains every word with an example.
/// </summary>
public sealed class RecipeReader
{
    public const string c_Extension = ".model";

    readonly Func<string, string?> m_Open;
    readonly ModelRecipe m_Recipe;
    readonly Dictionary<string, Vector3> m_Palette = [];
    /// <summary>
    /// Names of groups that are not to be added. A group already in the recipe stays, so drop has
    /// to come before the line that brings the group in.
    /// </summary>
    readonly HashSet<string> m_Dropped = [];
    /// <summary>
    /// The recipes now open, outermost first. The last one gives the folder for short names.
    /// </summary>
    readonly List<string> m_Reading = [];

    ShapeGroup? m_Group;
    string m_Piece = "";
    string m_Bone = "";
    /// <summary>
    /// Set by a "~" after the bone's name: m_Bone then holds the name without its side, and Bone
    /// adds L or R.
    /// </summary>
    bool m_PairOfBones;
    /// <summary>
    /// True inside a shade recipe and in what that one includes: new groups become ghosts and marks
    /// are left out.
    /// </summary>
    bool m_Ghost;

    RecipeReader(string address, Func<string, string?> open)
    {
        m_Open = open;
        m_Recipe = new() { Name = address };
    }

    /// <param name="address">The recipe's path without extension.</param>
    /// <param name="open">Gives the text behind an address, or none.</param>
    public static ModelRecipe Read(string address, Func<string, string?> open)
    {
        var reader = new RecipeReader(address, open);
        reader.ReadFile(address, open(address) ?? throw new FileNotFoundException($"There is no model \"{address}\"."));
        // Seal takes a snapshot of the shapes, so it waits for the last file; an unsealed group
        // answers Distance with 1000 everywhere.
        foreach (var group in reader.m_Recipe.Groups) group.Seal();
        reader.PlaceEyes();
        return reader.m_Recipe;
    }

    void ReadFile(string address, string text)
    {
        m_Reading.Add(address);
        m_Recipe.Sources.Add(text);
        var number = 0;
        foreach (var row in text.AsSpan().EnumerateLines())
            if (RecipeLine.Parse(address + c_Extension, ++number, row.ToString()) is { } line)
            {
                ReadLine(line);
                // A reader has to take from the line even what it then ignores, because End
                // refuses whatever is left over.
                line.End();
            }
        m_Reading.RemoveAt(m_Reading.Count - 1);
    }

    void ReadLine(RecipeLine line)
    {
        switch (line.Word)
        {
            case "from": Include(line, false); break;
            case "shade": Include(line, true); break;
            case "drop": while (line.HasMore) m_Dropped.Add(line.Text("a group")); break;
            case "pal": ReadPalette(line); break;
            case "tris": m_Recipe.Triangles = (int)line.Number("the number of triangles"); break;
            case "grid": m_Recipe.Grid = line.Number("the size"); break;
            case "ring": m_Recipe.RingRadius = line.Number("the radius"); break;
            case "hover": m_Recipe.Hover = line.Number("the height"); break;
            // A bare "piece" goes back to the model itself. A group belongs to one piece, so it
            // has to be named again after this line.
            case "piece": m_Piece = line.HasMore ? line.Text("its name") : ""; m_Group = null; break;
            case "group": ReadGroup(line); break;
            case "bone": ReadBone(line); break;
            case "on": Choose(line, line.Text("a bone")); break;
            case "anchor": ReadAnchor(line); break;
            case "eye": ReadEye(line); break;
            case "dot": ReadDot(line); break;
            case "arc": ReadArc(line); break;
            case "line": ReadStroke(line); break;
            case "star": ReadStar(line); break;
            case "stone" or "brick" or "wedge" or "prism" or "crystal" or "gem" or "leaves" or "blades" or "flower" or "comb":
                // Without a chosen bone a solid hangs on bone 0; of a pair it takes the left one.
                m_Recipe.Solids.AddRange(SolidReader.Read(line, m_Piece, m_Bone == "" ? 0 : Bone(line, "L"), word => Colour(line, word)));
                break;
            default: ReadShapes(line); break;
        }
    }

    /// <summary>Takes over another recipe: what stands before the line (colours, dropped groups) changes it.</summary>
    void Include(RecipeLine line, bool asGhost)
    {
        var name = line.Text("a recipe");
        // The folder keeps its slash: inside "cats/tom" the name "base" means "cats/base", while a
        // name with a slash is taken as the whole address.
        var folder = m_Reading[^1][..(m_Reading[^1].LastIndexOf('/') + 1)];
        var address = name.Contains('/') ? name : folder + name;
        // Only recipes still open count, so the same one may be included again once it has been
        // read to its end.
        if (m_Reading.Contains(address)) throw line.Error($"\"{name}\" would include itself");
        var text = m_Open(address) ?? throw line.Error($"there is no recipe \"{address}\"");
        var (wasGhost, wasPiece) = (m_Ghost, m_Piece);
        m_Ghost |= asGhost;
        m_Group = null;
        // A shade recipe lends only its form, so triangle budget and grid size are put back
        // afterwards. After a plain from the included values stay, and a derived recipe has to set
        // its own tris and grid below that line.
        var (triangles, grid) = (m_Recipe.Triangles, m_Recipe.Grid);
        ReadFile(address, text);
        if (m_Ghost) (m_Recipe.Triangles, m_Recipe.Grid) = (triangles, grid);
        (m_Ghost, m_Piece, m_Group) = (wasGhost, wasPiece, null);
    }

    void ReadPalette(RecipeLine line)
    {
        while (line.HasMore)
        {
            var name = line.Text("a name");
            // The first entry for a name wins, so a derived recipe recolours its base by naming
            // the colour above the from line. The value must be hex digits, not another name.
            m_Palette.TryAdd(name, Hex(line, line.Text("a colour")));
        }
    }

    void ReadGroup(RecipeLine line)
    {
        var name = line.Text("its name");
        // Read even when the group exists already, or End would refuse them; they count only when
        // the group is made.
        float detail = line.Option("detail", 1), share = line.Option("share", 1);
        // Naming a group again goes on with it, so a derived recipe can add shapes to a group of
        // its base. Piece and ghost are part of the match, which keeps shapes that only cast shade
        // out of the drawn group of the same name.
        m_Group = m_Recipe.Groups.Find(group => group.Name == name && group.Piece == m_Piece && group.Ghost == m_Ghost);
        if (m_Group is not null) return;
        m_Group = new() { Name = name, Detail = detail, Share = share, Piece = m_Piece, Ghost = m_Ghost };
        // A dropped group still becomes the current one: the shapes after it are read and checked,
        // then go nowhere.
        if (!m_Dropped.Contains(name)) m_Recipe.Groups.Add(m_Group);
    }

    /// <summary>
    /// Adds a bone and chooses it for the lines that follow. "hand~ arm~ .3 .5 0" gives handL under
    /// armL at x .3 and handR under armR at x -.3; a parent without "~" carries both.
    /// </summary>
    void ReadBone(RecipeLine line)
    {
        var name = line.Text("its name");
        var parent = line.Text("its parent, or -");
        var pivot = line.Vector("the pivot");
        m_Bone = name.TrimEnd('~');
        m_PairOfBones = name.EndsWith('~');
        if (!m_PairOfBones) AddBone(line, m_Bone, parent, pivot);
        else
        {
            AddBone(line, m_Bone + "L", parent.Replace("~", "L"), pivot);
            AddBone(line, m_Bone + "R", parent.Replace("~", "R"), pivot with { X = -pivot.X });
        }
    }

    void ReadAnchor(RecipeLine line)
    {
        var name = line.Text("its name");
        m_Recipe.Anchors.RemoveAll(anchor => anchor.Name == name); // a derived recipe may move it
        m_Recipe.Anchors.Add(new(name, Bone(line, "L"), line.Vector("the place")));
    }

    void AddBone(RecipeLine line, string name, string parent, Vector3 pivot)
    {
        // The first definition stays, with its parent and pivot. The test comes before the count,
        // so naming a bone again works even when the list is full.
        if (m_Recipe.Bones.Exists(bone => bone.Name == name)) return; // a derived recipe may name it again
        if (m_Recipe.Bones.Count == ModelMesh.c_MaxBones) throw line.Error($"more than {ModelMesh.c_MaxBones} bones");
        // The parent must be in the list already, so parents stand before their children.
        m_Recipe.Bones.Add(new(name, parent == "-" ? -1 : FindBone(line, parent), pivot));
    }

    void Choose(RecipeLine line, string bone)
    {
        m_Bone = bone.TrimEnd('~');
        m_PairOfBones = bone.EndsWith('~');
        // Called only for its check: an unknown bone is reported at this line and not at the first
        // shape that needs it.
        Bone(line, "L");
    }

    /// <summary>The chosen bone, on one side if there are two.</summary>
    int Bone(RecipeLine line, string side) => FindBone(line, m_PairOfBones ? m_Bone + side : m_Bone);

    int FindBone(RecipeLine line, string name)
    {
        var index = m_Recipe.Bones.FindIndex(bone => bone.Name == name);
        return index >= 0 ? index : throw line.Error(name == "" ? "a bone must come first" : $"there is no bone \"{name}\"");
    }

    ShapeGroup Group(RecipeLine line) => m_Group ?? throw line.Error("a group must come first");

    void ReadShapes(RecipeLine line)
    {
        var group = Group(line);
        var shapes = ShapeReader.Read(line, word => Colour(line, word));
        // The shapes of one line share one op, so the first speaks for all. Cut and paint work on
        // what stands before them in the group, so the order of lines matters.
        if (shapes[0].Use != EShapeUse.Add && group.Shapes.Count == 0) throw line.Error("nothing is there yet to cut or paint");
        foreach (var shape in shapes)
        {
            shape.Bone = Bone(line, "L");
            group.Shapes.Add(shape);
            // With "~" on the word but a single bone, both halves hang on that bone; with a pair
            // of bones each half goes to its own side.
            if (!m_PairOfBones && !line.Both) continue;
            var other = shape.Mirrored();
            other.Bone = Bone(line, "R");
            group.Shapes.Add(other);
        }
    }

    // ---- marks ----

    void ReadEye(RecipeLine line)
    {
        var (at, size) = (Pair(line, "the place"), Pair(line, "half the size"));
        var iris = Colour(line, line.Text("the iris"));
        var dark = line.Option("dark") is { } named ? Colour(line, named) : Hex(line, "261738");
        AddMark(line, at, new Eye
        {
            On = Group(line), Size = size, Bulge = line.Option("bulge", .02f), Wrap = line.Option("wrap", .55f),
            Lift = line.Option("lift", .006f),
            Dark = new(dark, 0, .6f, ETint.None),
            Iris = new(iris, line.Option("glow", .25f), .6f, ShapeReader.Tint(line)),
            Lid = line.Option("lid", 0), Star = line.Option("star", 0) > 0,
            LidCoat = line.Option("lidColour") is { } lid ? new(Colour(line, lid), 0, 0, ShapeReader.Tint(line, "lidTint")) : null,
        });
    }

    void ReadDot(RecipeLine line)
    {
        var (at, size) = (Pair(line, "the place"), Pair(line, "half the size"));
        var coat = ReadCoat(line);
        AddMark(line, at, new Dot
        {
            On = Group(line), Size = size, Coat = coat,
            Bulge = line.Option("bulge", 0), Lift = line.Option("lift", .006f), Wrap = line.Option("wrap", .55f),
        });
    }

    /// <summary>arc x y  half-width bend  colour: the short form of a curved line; a positive bend smiles.</summary>
    void ReadArc(RecipeLine line)
    {
        var at = Pair(line, "the place");
        float half = line.Number("half the width"), bend = line.Number("the bend");
        var coat = ReadCoat(line);
        // Five points with t at -1, -.5, 0, .5 and 1 on a parabola. Taking off .5 centres its
        // height on the place: a bend of .04 puts the ends at .02 and the middle at -.02.
        var points = Enumerable.Range(0, 5).Select(i => i / 2f - 1)
            .Select(t => new Vector2(t * half, bend * (t * t - .5f))).ToArray();
        AddMark(line, at, new Line
        {
            On = Group(line), Points = points, Coat = coat, Curved = true,
            Width = line.Option("width", .018f), Taper = .55f, Lift = line.Option("lift", .006f), Wrap = line.Option("wrap", .55f),
        });
    }

    /// <summary>line x y colour  x y x y ...: the first point is the mark's place, the others are measured from there.</summary>
    void ReadStroke(RecipeLine line)
    {
        var at = Pair(line, "the place");
        var coat = ReadCoat(line);
        var points = new List<Vector2>();
        while (line.HasMore) points.Add(Pair(line, "a point"));
        if (points.Count < 2) throw line.Error("a line needs two points or more");
        AddMark(line, at, new Line
        {
            On = Group(line), Points = [.. points], Coat = coat, Curved = line.Option("curved", 0) > 0,
            Width = line.Option("width", .018f), Taper = line.Option("taper", 0),
            Lift = line.Option("lift", .006f), Wrap = line.Option("wrap", .55f),
        });
    }

    void ReadStar(RecipeLine line)
    {
        var (at, size) = (Pair(line, "the place"), Pair(line, "half the size"));
        var coat = ReadCoat(line);
        AddMark(line, at, new StarMark
        {
            On = Group(line), Size = size, Coat = coat, Points = (int)line.Option("points", 5),
            Inner = line.Option("inner", .5f), Bulge = line.Option("bulge", 0), Lift = line.Option("lift", .006f),
            Wrap = line.Option("wrap", .55f),
        });
    }

    void AddMark(RecipeLine line, Vector2 at, Mark mark)
    {
        // The options and the bone are read before the test below, so a mark that is left out
        // passes End and is checked all the same.
        mark.Through = new(at, line.Option("z", 0));
        mark.Turn = line.Option("turn", 0) * MathF.PI / 180;
        mark.From = Vector3.Normalize(line.Option("from", Vector3.UnitZ));
        mark.Bone = Bone(line, "L");
        if (m_Ghost || m_Dropped.Contains(mark.On.Name)) return;
        m_Recipe.Marks.Add(mark);
        if (line.Both || m_PairOfBones) m_Recipe.Marks.Add(mark.Mirrored(Bone(line, "R")));
    }

    /// <summary>
    /// Every eye gets a bone in its middle ("eyeL"), and a closed lid that waits under the surface on a bone of its own
    /// ("lidL"). A clip blinks by drawing the one in and the other out.
    /// </summary>
    void PlaceEyes()
    {
        // A copy, because the loop adds lids to the list it would otherwise be walking through.
        foreach (var eye in m_Recipe.Marks.OfType<Eye>().ToArray())
        {
            // The left side lies at positive x, as with bones, and an eye in the middle counts as
            // left. Several eyes on one side share the bones and pivot of the first.
            var side = eye.Through.X >= 0 ? "L" : "R";
            // The parent is taken before eye.Bone changes, so the lid's bone hangs beside the
            // eye's and not below it, and what a clip does to one does not carry over to the
            // other.
            var (parent, pivot) = (eye.Bone, eye.Seat().Point);
            eye.Bone = BoneAt("eye" + side, parent, pivot);
            var lid = eye.ClosedLid();
            lid.Bone = BoneAt("lid" + side, parent, pivot);
            m_Recipe.Marks.Add(lid);
        }
    }

    int BoneAt(string name, int parent, Vector3 pivot)
    {
        var index = m_Recipe.Bones.FindIndex(bone => bone.Name == name);
        // Unlike AddBone, a full list is no error here: the mark stays on the parent and only
        // loses its own movement.
        if (index >= 0 || m_Recipe.Bones.Count == ModelMesh.c_MaxBones) return index >= 0 ? index : parent;
        m_Recipe.Bones.Add(new(name, parent, pivot));
        return m_Recipe.Bones.Count - 1;
    }

    static Vector2 Pair(RecipeLine line, string what) => new(line.Number(what + " x"), line.Number(what + " y"));

    Coat ReadCoat(RecipeLine line) => ShapeReader.Coat(line, word => Colour(line, word));

    /// <summary>
    /// The palette comes first, so a name such as "facade" works although it could also be read as
    /// six hex digits.
    /// </summary>
    Vector3 Colour(RecipeLine line, string word) => m_Palette.TryGetValue(word, out var colour) ? colour : Hex(line, word);

    /// <summary>
    /// Gives each channel from 0 to 1: "ff8000" becomes 1, .502, 0. It is written without "#",
    /// which would begin a comment.
    /// </summary>
    static Vector3 Hex(RecipeLine line, string word) =>
        word.Length == 6 && int.TryParse(word, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var rgb)
            ? new Vector3(rgb >> 16, rgb >> 8 & 255, rgb & 255) / 255
            : throw line.Error($"\"{word}\" is neither a colour of the palette nor six hex digits");
}
