namespace PawBrawl.App.Scenes;

/// <summary>A part of a scene's manager that may be there or not. Waits for its first user.</summary>
public class BaseModule : TQObject;

/// <summary>One that knows all components of a kind.</summary>
public class BaseModule<T> : BaseModule
{
    protected readonly List<T> m_Components = [];

    public void RegisterComponent(T component)
    {
        if (m_Components.Contains(component)) TQLog.Error($"BaseModule.RegisterComponent() failed - {typeof(T).Name} is already known");
        else m_Components.Add(component);
    }

    public void UnregisterComponent(T component)
    {
        if (!m_Components.Remove(component)) TQLog.Error($"BaseModule.RegisterComponent() failed - {typeof(T).Name} is unknown");
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Components.Clear();
    }
}
