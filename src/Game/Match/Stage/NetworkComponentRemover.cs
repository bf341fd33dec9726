namespace PawBrawl.Match.Stage;

/// <summary>Strips an object of the components that one side does not need. Waits for its first user.</summary>
public sealed class NetworkComponentRemover : TQNetworker
{
    [Setting] List<Component> m_RemoveForClient = [];
    [Setting] List<Component> m_RemoveForServer = [];

    protected override void SpawnedClone() => Remove(m_RemoveForClient);
    protected override void SpawnedRemote() => Remove(m_RemoveForServer);

    static void Remove(List<Component> components)
    {
        foreach (var component in components)
            if (component != null) component.Destroy();
    }
}
