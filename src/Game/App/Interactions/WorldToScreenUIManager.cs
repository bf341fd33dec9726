namespace PawBrawl.App.Interactions;

/// <summary>Keeps a template of each kind of floating element among its children, and those that are free for use.</summary>
public sealed class WorldToScreenUIManager : TQBehaviour
{
    static WorldToScreenUIManager? s_Instance;

    readonly Dictionary<EWorldToScreenType, WorldToScreenUI> m_WorldToScreenUIs = [];
    readonly Dictionary<EWorldToScreenType, Stack<WorldToScreenUI>> m_ScreenTypeToPool = [];

    /// <summary>A free element, switched on; none when the scene has no template of that kind.</summary>
    public static WorldToScreenUI? Take(EWorldToScreenType type)
    {
        if (s_Instance == null || !s_Instance.m_WorldToScreenUIs.TryGetValue(type, out var template)) return null;
        var pool = s_Instance.m_ScreenTypeToPool[type];
        WorldToScreenUI? element = null;
        while (element == null && pool.TryPop(out element)) { }
        if (element == null)
        {
            element = template.Object.Copy(template.Object.Parent).Get<WorldToScreenUI>()!;
            element.Initialize(Release);
        }
        element.Object.SetActive(true);
        return element;

        void Release(WorldToScreenUI free)
        {
            if (free == null || pool.Contains(free)) return;
            free.Object.SetActive(false);
            pool.Push(free);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (s_Instance == null) s_Instance = this;
        foreach (var element in Object.GetAll<WorldToScreenUI>(includeInactive: true))
        {
            element.Object.SetActive(false);
            if (m_WorldToScreenUIs.TryAdd(element.UIType, element)) m_ScreenTypeToPool[element.UIType] = new();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }
}
