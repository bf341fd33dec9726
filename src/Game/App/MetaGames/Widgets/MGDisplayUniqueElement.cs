namespace PawBrawl.App.MetaGames.Widgets;

/// <summary>Shows one of the objects below "Elements" at a time.</summary>
public sealed class MGDisplayUniqueElement : TQBehaviour
{
    readonly Dictionary<string, SceneObject> m_NameToElement = [];
    SceneObject? m_ActiveElement;

    /// <summary>A name that there is not changes nothing.</summary>
    public void ChangeElement(string name)
    {
        if (!m_NameToElement.TryGetValue(name, out var element)) return;
        m_ActiveElement.Live()?.SetActive(false);
        element.SetActive(true);
        m_ActiveElement = element;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!FindGameObject(out var root, "Elements")) return;
        foreach (var element in root.Children)
        {
            m_NameToElement.TryAdd(element.Name, element);
            element.SetActive(false);
        }
    }
}
