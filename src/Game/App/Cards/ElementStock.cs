namespace PawBrawl.App.Cards;

/// <summary>Elements of one kind: those in the view, and those that wait to be used again.</summary>
sealed class ElementStock<T> where T : Component
{
    readonly List<T> m_Used = [];
    readonly Stack<T> m_Unused = new();

    public T? Template { get; set; }

    /// <param name="created">Called for a new one only.</param>
    /// <returns>The last element of the view; none without a template.</returns>
    public T? Take(SceneObject content, Action<SceneObject> created)
    {
        if (m_Unused.TryPop(out var element)) element.Object.SetParent(content, keepWorld: false);
        else if (Template == null) return null;
        else
        {
            element = Template.Object.Copy(content).Get<T>()!;
            created(element.Object);
        }
        m_Used.Add(element);
        return element;
    }

    /// <summary>From the last to the first, so that the next view uses them in the same order.</summary>
    public void Recycle(SceneObject templates)
    {
        for (int i = m_Used.Count - 1; i >= 0; i--)
        {
            m_Used[i].Object.SetParent(templates, keepWorld: false);
            m_Unused.Push(m_Used[i]);
        }
        m_Used.Clear();
    }
}
