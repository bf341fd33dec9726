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

    public static SceneObject Copy(SceneObject source) => CopyAll([source])[0];

    public static List<SceneObject> CopyAll(IEnumerable<SceneObject> sources)
    {
        var copier = new Copier();
        var copies = sources.Select(copier.Build).ToList();
        foreach (var (from, to) in copier.m_Components)
            foreach (var setting in Setting.Of(from.GetType()))
            {
                if (!setting.CanRead) continue;
                var value = setting.Get(from);
                setting.Set(to, setting.IsPlain ? value : copier.Value(value));
            }
        return copies;
    }

    SceneObject Build(SceneObject source)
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
        foreach (var child in source.Children) Build(child).SetParent(copy, keepWorld: false);
        return copy;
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
