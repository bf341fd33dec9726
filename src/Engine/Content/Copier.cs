using System.Collections;

namespace PawBrawl.Engine.Content;

/// <summary>
/// Copies an object tree: new components with the same settings. References between copied objects lead to the copies,
/// lists are copied, assets and anything outside of the tree are shared.
/// </summary>
sealed class Copier
{
    readonly Dictionary<EngineObject, EngineObject> m_Copies = new(ReferenceEqualityComparer.Instance);
    readonly List<(Component From, Component To)> m_Components = [];
    readonly Stack<(SceneObject Source, SceneObject? Parent)> m_Waiting = [];
    int m_Filled;

    Copier(IEnumerable<SceneObject> sources)
    {
        foreach (var source in sources.Reverse()) m_Waiting.Push((source, null));
    }

    /// <summary>Those at the top, in their order. They are whole once <see cref="GoOn"/> says so.</summary>
    public List<SceneObject> Copies { get; } = [];

    public IEnumerable<Component> Components => m_Components.Select(static pair => pair.To);

    public static SceneObject Copy(SceneObject source)
    {
        var copier = new Copier([source]);
        copier.GoOn(int.MaxValue);
        return copier.Copies[0];
    }

    /// <summary>For trees that take longer than a frame may: copies them bit by bit.</summary>
    public static Copier Of(IEnumerable<SceneObject> sources) => new(sources);

    /// <summary>False while something is missing.</summary>
    /// <param name="pieces">Objects and components that are made in this call, at most.</param>
    public bool GoOn(int pieces)
    {
        for (; m_Waiting.Count > 0 || m_Filled < m_Components.Count; pieces--)
        {
            if (pieces == 0) return false;
            if (m_Waiting.TryPop(out var next)) Build(next.Source, next.Parent);
            else Fill(m_Components[m_Filled++]);
        }
        return true;
    }

    void Build(SceneObject source, SceneObject? parent)
    {
        var copy = SceneObject.NewTemplate(source.Name);
        m_Copies[source] = copy;
        copy.TakeOver(source);
        foreach (var c in source.Components)
        {
            var added = copy.Add(c.GetType());
            m_Copies[c] = added;
            m_Components.Add((c, added));
        }
        if (parent == null) Copies.Add(copy);
        else copy.SetParent(parent, keepWorld: false);
        for (int i = source.Children.Count - 1; i >= 0; i--) m_Waiting.Push((source.Children[i], copy));
    }

    void Fill((Component From, Component To) pair)
    {
        foreach (var setting in Setting.Of(pair.From.GetType()))
        {
            if (setting.CanRead && !setting.Copy(pair.From, pair.To)) setting.Set(pair.To, Value(setting.Get(pair.From)));
        }
    }

    object? Value(object? value) => value switch
    {
        null or string or ValueType or Delegate => value,
        EngineObject o => m_Copies.GetValueOrDefault(o, o),
        Array a => CopyArray(a),
        IDictionary d => CopyTable(d),
        IList l => CopyList(l),
        _ => ContentTraits.Of(value.GetType()).IsSettings ? CopySettings(value) : value,
    };

    Array CopyArray(Array source)
    {
        var copy = (Array)source.Clone();
        if (!copy.GetType().GetElementType()!.IsValueType)
            for (int i = 0; i < copy.Length; i++) copy.SetValue(Value(copy.GetValue(i)), i);
        return copy;
    }

    IList CopyList(IList source)
    {
        var copy = (IList)Activator.CreateInstance(source.GetType())!;
        foreach (var item in source) copy.Add(Value(item));
        return copy;
    }

    IDictionary CopyTable(IDictionary source)
    {
        var copy = (IDictionary)Activator.CreateInstance(source.GetType())!;
        foreach (DictionaryEntry entry in source) copy.Add(entry.Key, Value(entry.Value));
        return copy;
    }

    object CopySettings(object source)
    {
        var copy = Activator.CreateInstance(source.GetType())!;
        foreach (var setting in Setting.Of(source.GetType()))
            if (setting.CanRead) setting.Set(copy, Value(setting.Get(source)));
        return copy;
    }
}
