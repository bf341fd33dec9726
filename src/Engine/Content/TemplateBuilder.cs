/*
 * Turns a parsed element into a scene object tree (Template) or fills a data asset (Data). Both
 * first merge the element with the templates it extends, then walk the result, matching each tag
 * and attribute to an object, a component or a Setting, with TextValue parsing the text.
 * Attributes that refer to objects or assets are only noted during the walk and are connected at
 * the end, when the whole tree stands. Faults go to the report callback and the walk goes on. The
 * noted references and the root stay in the builder, so an instance serves a single Template or
 * Data call.
 */
using System.Collections;
using System.Numerics;

namespace PawBrawl.Engine.Content;

/// <summary>
/// Makes objects, components and data of a file's elements. A fault costs the one value or element it stands in and is
/// reported; the rest is made.
/// </summary>
sealed class TemplateBuilder(Assets assets, ContentTypes types, string package, Action<ContentError> report)
{
    const int c_DeepestExtension = 20;

    /// <summary>
    /// Connections put off by Set, run in the order they were noted once everything is built. That
    /// lets an attribute name an object that comes later in the file.
    /// </summary>
    readonly List<Action> m_References = [];

    /// <summary>By tag, the templates that stand behind it.</summary>
    readonly Dictionary<string, string[]> m_Kits = [];
    /// <summary>
    /// Top of the tree being built, where Resolve looks for names first. It stays null during Data,
    /// so names there lead to assets only.
    /// </summary>
    SceneObject? m_Root;

    public SceneObject Template(ContentNode node)
    {
        m_Root = SceneObject.NewTemplate("");
        Fill(m_Root, Whole(node), null);
        foreach (var connect in m_References) connect();
        return m_Root;
    }

    public void Data(DataAsset asset, ContentNode node)
    {
        var whole = Whole(node);
        foreach (var a in whole.Attributes)
            if (a.Name != "extends" && !Set(asset, a, $"{node.Tag}")) Report(a, $"{node.Tag}", a.Name, $"{node.Tag} has no such value{Nearest(a.Name, NamesOf(asset.GetType()))}");
        foreach (var child in whole.Children) SetElement(asset, child, node.Tag);
        foreach (var connect in m_References) connect();
    }

    /// <summary>
    /// Children come before attributes because SetOnObject offers an attribute to all components of
    /// the object, including those that child elements have just added. A plain value written both
    /// ways therefore ends up as the attribute says.
    /// </summary>
    void Fill(SceneObject o, ContentNode node, Component? main)
    {
        o.Name = node.Name.Length > 0 ? node.Name : node.Tag;
        string who = $"{node.Tag} '{o.Name}'";
        if (main == null && types.Component(node.Tag) is { } type) main = AddWithNeeds(o, type);

        foreach (var child in node.Children) FillChild(o, main, child, who);
        foreach (var a in node.Attributes) SetOnObject(o, main, a, who);
    }

    /// <summary>
    /// The order of the tests decides what a tag means: an object of its own, then a setting of the
    /// main component, then a further component on the same object. A tag that is both a setting of
    /// the main component and the name of an ordinary component is read as the setting.
    /// </summary>
    void FillChild(SceneObject o, Component? main, ContentNode written, string who)
    {
        var child = Whole(written);
        var type = types.Component(child.Tag);
        if (child.Tag == "Object" || type != null && ContentTraits.Of(type).IsOwnObject)
        {
            var below = SceneObject.NewTemplate("");
            below.SetParent(o, keepWorld: false);
            Fill(below, child, null);
        }
        else if (main != null && SettingOf(main.GetType(), child.Tag) != null) SetElement(main, child, who);
        else if (type != null) FillComponent(AddWithNeeds(o, type), child, $"{who} {child.Tag}");
        else Report(child, who, child.Tag, $"no component or value has this name{Nearest(child.Tag, types.Names)}");
    }

    void FillComponent(Component c, ContentNode node, string who)
    {
        foreach (var a in node.Attributes)
            if (a.Name != "extends" && !Set(c, a, who)) Report(a, who, a.Name, $"no such value{Nearest(a.Name, NamesOf(c.GetType()))}");
        foreach (var child in node.Children) SetElement(c, child, who);
        // Body text goes to a string setting called Text. It is set after the attributes, so it
        // replaces what a Text attribute gave.
        if (node.Text.Length > 0 && TextSetting(c.GetType()) is { } text) text.Set(c, node.Text);
    }

    /// <summary>Components that want to be read first, then the main component's values, the object's own words, then those of the object's other components.</summary>
    void SetOnObject(SceneObject o, Component? main, ContentAttribute a, string who)
    {
        if (a.Name is "name" or "extends") return;
        // The first taker ends the search. Set also returns true for a value it could not parse,
        // so a faulty value is reported once and not offered to the next component.
        foreach (var c in o.Components)
            if (ContentTraits.Of(c.GetType()).IsReadFirst && Set(c, a, who)) return;
        // The cast compares the bare reference, past any != operator the class may define.
        if ((object?)main != null && Set(main, a, who)) return;
        if (SetPlacement(o, a, who)) return;
        foreach (var c in o.Components)
            if (!ReferenceEquals(c, main) && Set(c, a, who)) return;
        Report(a, who, a.Name, "no such value" + Nearest(a.Name, o.Components.SelectMany(c => NamesOf(c.GetType())).Concat(["active", "layer", "tag", "pos", "turn", "scale"])));
    }

    /// <summary>
    /// True means that the name is a placement word, even if its value was faulty and has been
    /// reported. False lets the caller go on to the other components.
    /// </summary>
    bool SetPlacement(SceneObject o, ContentAttribute a, string who)
    {
        switch (a.Name)
        {
            case "active": if (Read<bool>(a, who, out bool active)) o.Active = active; return true;
            case "tag": o.Tag = a.Value; return true;
            case "pos": if (Read<Vector3>(a, who, out var pos)) o.LocalPosition = pos; return true;
            case "turn": if (Read<Quaternion>(a, who, out var turn)) o.LocalRotation = turn; return true;
            case "scale": if (Read<Vector3>(a, who, out var scale)) o.LocalScale = scale; return true;
            case "layer":
                if (World.Layers.Find(a.Value) is >= 0 and var layer) o.Layer = layer;
                else Report(a, who, "layer", $"there is no layer '{a.Value}'");
                return true;
            default: return false;
        }
    }

    /// <summary>
    /// Needs are added first, each with its own needs, and a derived component satisfies a need as
    /// well. A component is added only after its needs, so needs must not lead back to the type
    /// itself or the recursion would not end.
    /// </summary>
    Component AddWithNeeds(SceneObject o, Type type)
    {
        foreach (var need in ContentTraits.Of(type).Needs)
            if (!o.Components.Any(need.IsInstanceOfType)) AddWithNeeds(o, need);
        // If A needs B, writing A adds B and then A; a later B element gets that same B to fill. A
        // type that no component on the object needs is added anew each time it is written.
        return o.Components.FirstOrDefault(c => c.GetType() == type) is { } there && IsNeed(o, type) ? there : o.Add(type);
    }

    /// <summary>One that another component brought along may still be written out to give it values.</summary>
    static bool IsNeed(SceneObject o, Type type) =>
        o.Components.Any(c => ContentTraits.Of(c.GetType()).Needs.Contains(type));

    /// <summary>The element with everything it extends below it. One without "extends" extends the kit's file of its tag's name; extends="" forbids that.</summary>
    ContentNode Whole(ContentNode node)
    {
        var whole = node;
        // An empty "extends" is not null, so the kit is not asked for and the loop does not start.
        var (next, home) = (node["extends"] ?? Kit(node), HomeOf(node.Find("extends")?.File));
        for (int depth = 0; next is { Length: > 0 }; depth++)
        {
            if (assets.Element(next, home) is not { } below)
            {
                Report(node, node.Tag, "extends", $"there is no template '{next}'");
                break;
            }
            // The first template has depth 0, so 20 can be merged and a 21st is reported. This
            // also ends templates that extend each other in a circle; what was merged until then
            // is kept.
            if (depth == c_DeepestExtension)
            {
                Report(node, node.Tag, "extends", "templates extend each other without an end");
                break;
            }
            (next, home) = (below["extends"] ?? Kit(below), HomeOf(below.Find("extends")?.File));
            whole = below.With(types.Component(whole.Tag) == null ? whole.As("Object") : whole);
        }
        return whole;
    }

    /// <summary>The package of the file that a value stands in: names without a package are meant there, also when another one extends it.</summary>
    string HomeOf(string? file) => file?.IndexOf('/') is > 0 and var slash ? file[..slash] : package;

    /// <summary>The template behind a tag, of the own package or of the interface's.</summary>
    string? Kit(ContentNode node)
    {
        // Tags without any kit are remembered too, as an empty array, so the assets are asked once
        // per tag.
        if (!m_Kits.TryGetValue(node.Tag, out var kits))
            m_Kits[node.Tag] = kits = [.. new[] { $"{package}/Kit/{node.Tag}", $"UI/Kit/{node.Tag}" }.Where(address => assets.Exists(typeof(SceneObject), address))];
        // A kit's own file must not extend itself: a Button element in the file of UI/Kit/Button
        // passes that address over. In the package's own Kit/Button it goes on to the interface's
        // one instead. The added dot keeps a file such as UI/Kit/ButtonRow from being taken for
        // Button.
        return Array.Find(kits, address => !node.File.StartsWith(address + ".", StringComparison.Ordinal));
    }

    /// <summary>
    /// False means only that the owner has no such setting, which callers use to try another owner
    /// or report the name. A value that cannot be parsed is reported here and still gives true.
    /// </summary>
    bool Set(object owner, ContentAttribute a, string who)
    {
        if (SettingOf(owner.GetType(), a.Name) is not { } setting) return false;
        if (IsReference(setting.Type)) m_References.Add(() => Connect(owner, setting, a, who));
        else if (TextValue.ElementOf(setting.Type) is { } element && IsReference(element)) m_References.Add(() => ConnectList(owner, setting, element, a, who));
        else if (TextValue.TryParse(setting.Type, a.Value, out var value)) Assign(owner, setting, value, a.File, a.Line, who);
        else Report(a, who, a.Name, $"'{a.Value}' is not {TextValue.Describe(setting.Type, a.Value)}");
        return true;
    }

    /// <summary>A value too large for an attribute: a list of elements, or one object with values of its own.</summary>
    void SetElement(object owner, ContentNode node, string who)
    {
        if (SettingOf(owner.GetType(), node.Tag) is not { } setting)
        {
            Report(node, who, node.Tag, $"no such value{Nearest(node.Tag, NamesOf(owner.GetType()))}");
            return;
        }
        if (TextValue.ElementOf(setting.Type) is { } element)
        {
            // Items that fail are reported by Build and left out; the others keep their order, and
            // the list is assigned even if it ends up shorter.
            var items = new List<object?>();
            foreach (var child in node.Children)
                if (Build(element, child, $"{who} {node.Tag}", out var item)) items.Add(item);
            Assign(owner, setting, TextValue.ToList(setting.Type, items), node.File, node.Line, who);
        }
        else if (typeof(IDictionary).IsAssignableFrom(setting.Type)) Assign(owner, setting, BuildTable(setting.Type, node, who), node.File, node.Line, who);
        else if (Build(setting.Type, node, who, out var value)) Assign(owner, setting, value, node.File, node.Line, who);
    }

    /// <summary>
    /// The key is the "key" attribute or else the tag, parsed as the first type argument. With an
    /// unreadable key the value is not built, and of two equal keys the later one stays.
    /// </summary>
    object BuildTable(Type type, ContentNode node, string who)
    {
        var table = (IDictionary)Activator.CreateInstance(type)!;
        var arguments = type.GetGenericArguments();
        foreach (var child in node.Children)
        {
            if (!TextValue.TryParse(arguments[0], child["key"] ?? child.Tag, out var key)) Report(child, who, "key", $"'{child["key"] ?? child.Tag}' is not {TextValue.Describe(arguments[0], child["key"] ?? child.Tag)}");
            else if (Build(arguments[1], child, $"{who} {child["key"] ?? child.Tag}", out var value)) table[key!] = value;
        }
        return table;
    }

    /// <summary>
    /// Tries text first, then references, then classes marked as settings. False means there is
    /// nothing to assign and the fault has been reported.
    /// </summary>
    bool Build(Type type, ContentNode node, string who, out object? value)
    {
        value = null;
        if (TextValue.CanParse(type))
        {
            string text = node["value"] ?? node.Text;
            if (TextValue.TryParse(type, text, out value)) return true;
            Report(node, who, node.Tag, $"'{text}' is not {TextValue.Describe(type, text)}");
            return false;
        }
        if (IsReference(type))
        {
            value = Resolve(type, node["value"] ?? node.Text, HomeOf(node.File));
            if (value == null) Report(node, who, node.Tag, $"there is no {type.Name} '{node["value"] ?? node.Text}'");
            return value != null;
        }
        if (!ContentTraits.Of(type).IsSettings || type.IsAbstract)
        {
            Report(node, who, node.Tag, $"a {type.Name} cannot be written in a file");
            return false;
        }
        value = Activator.CreateInstance(type)!;
        // "key" belongs to the table around this element, so it is not looked up as a setting. A
        // faulty value inside costs only itself: the object is still returned.
        foreach (var a in node.Attributes)
            if (a.Name != "key" && !Set(value, a, who)) Report(a, who, a.Name, $"no such value{Nearest(a.Name, NamesOf(type))}");
        foreach (var child in node.Children) SetElement(value, child, who);
        return true;
    }

    void Assign(object owner, Setting setting, object? value, string file, int line, string who)
    {
        // Setters may throw to refuse a value. Reflection wraps such an exception in another, so
        // the inner message is the one that tells what is wrong.
        try { setting.Set(owner, value); }
        catch (Exception e) { report(new ContentError(file, line, $"{who}: {setting.Name}", (e.InnerException ?? e).Message)); }
    }

    void Connect(object owner, Setting setting, ContentAttribute a, string who)
    {
        // An empty reference leaves the setting at the value it has, without a report.
        if (a.Value.Length == 0) return;
        if (Resolve(setting.Type, a.Value, HomeOf(a.File)) is { } found) Assign(owner, setting, found, a.File, a.Line, who);
        else Report(a, who, a.Name, $"there is no {setting.Type.Name} '{a.Value}' in this file or among the assets");
    }

    void ConnectList(object owner, Setting setting, Type element, ContentAttribute a, string who)
    {
        var items = new List<object?>();
        // Empty parts are dropped, so "a | | b" gives two items. Names that are not found are
        // reported and skipped. Unlike in Connect, an empty text does assign: it gives an empty
        // list.
        foreach (string part in a.Value.Split('|', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
        {
            if (Resolve(element, part, HomeOf(a.File)) is { } found) items.Add(found);
            else Report(a, who, a.Name, $"there is no {element.Name} '{part}' in this file or among the assets");
        }
        Assign(owner, setting, TextValue.ToList(setting.Type, items), a.File, a.Line, who);
    }

    /// <summary>An object of this file by name or path, else an asset.</summary>
    object? Resolve(Type type, string name, string home)
    {
        // Only these types can be found within a tree; other assets are looked up directly. If the
        // named object has no component of the wanted type, the search goes on among the asset
        // templates.
        if (typeof(SceneObject) == type || typeof(Component).IsAssignableFrom(type) || type.IsInterface)
        {
            var o = m_Root == null || m_Root.Name == name ? m_Root : m_Root.Find(name);
            if (Part(o, type) is { } found) return found;
            return Part(assets.Find(typeof(SceneObject), name, home) as SceneObject, type);
        }
        return assets.Find(type, name, home);
    }

    /// <summary>
    /// An object stands for itself; for a component or interface type it is the first component
    /// that fits, derived ones included.
    /// </summary>
    static object? Part(SceneObject? o, Type type) =>
        o == null ? null : type == typeof(SceneObject) ? o : o.Components.FirstOrDefault(type.IsInstanceOfType);

    bool IsReference(Type type) => typeof(EngineObject).IsAssignableFrom(type) || types.IsRead(type);

    bool Read<T>(ContentAttribute a, string who, out T value)
    {
        bool good = TextValue.TryParse(typeof(T), a.Value, out var parsed);
        value = good ? (T)parsed! : default!;
        if (!good) Report(a, who, a.Name, $"'{a.Value}' is not {TextValue.Describe(typeof(T), a.Value)}");
        return good;
    }

    void Report(ContentAttribute a, string who, string what, string text) => report(new ContentError(a.File, a.Line, $"{who}: {what}", text));
    void Report(ContentNode n, string who, string what, string text) => report(new ContentError(n.File, n.Line, $"{who}: {what}", text));

    static Setting? SettingOf(Type type, string name) => ContentTraits.Of(type).Find(name);

    static Setting? TextSetting(Type type) => SettingOf(type, "Text") is { } s && s.Type == typeof(string) ? s : null;

    static IEnumerable<string> NamesOf(Type type) => Setting.Of(type).Select(s => s.Name);

    /// <summary>"; did you mean X?" for a likely typo.</summary>
    static string Nearest(string word, IEnumerable<string> names)
    {
        // The 99 stands in when there are no names, far above the limit for any word of normal
        // length.
        var best = names.Select(n => (Name: n, Steps: Spelling.Distance(word, n))).DefaultIfEmpty((Name: "", Steps: 99)).MinBy(n => n.Steps);
        // The limit grows with the word: "scael" has 5 letters, so (5 + 2) / 3 allows 2 steps, and
        // "scale" is just 2 changes away.
        return best.Steps <= (word.Length + 2) / 3 ? $"; did you mean {best.Name}?" : "";
    }
}
