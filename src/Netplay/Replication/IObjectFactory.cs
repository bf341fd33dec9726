namespace PawBrawl.Netplay.Replication;

/// <summary>Makes and removes what stands behind networked objects of other peers.</summary>
public interface IObjectFactory
{
    /// <summary>
    /// The networked components of a new copy of a template, or of an object placed in a scene. None as long as that
    /// scene is not loaded; the object is then bound later with <see cref="NetworkWorld.BindPlaced"/>.
    /// </summary>
    NetworkBehaviour[]? Create(NetworkObject o, string source, int place);

    /// <summary>After the despawn, on the spawning peer too.</summary>
    void Release(NetworkObject o);
}
