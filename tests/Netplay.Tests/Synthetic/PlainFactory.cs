/*
 * Lets a NetworkWorld run without scenes: PlainSpawning makes a component and registers it under
 * its class name, and PlainFactory turns that name back into a new component where a copy is
 * needed.
 */
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Synthetic;

/// <summary>Components without scene objects: a template's address is the name of its class.</summary>
public sealed class PlainFactory : IObjectFactory
{
    static readonly Dictionary<string, Func<NetworkBehaviour>> s_Kinds = new()
    {
        [nameof(Avatar)] = () => new Avatar(),
        [nameof(Creature)] = () => new Creature(),
        [nameof(Pickup)] = () => new Pickup(),
        [nameof(Deposit)] = () => new Deposit(),
        [nameof(PlayerRecord)] = () => new PlayerRecord(),
    };

    public event Action<NetworkBehaviour>? Created;

    public NetworkBehaviour[] Create(NetworkObject o, string source, int place)
    {
        // A class missing from s_Kinds throws here, so each class spawned by name needs an entry.
        var part = s_Kinds[source]();
        Created?.Invoke(part);
        return [part];
    }

    public void Release(NetworkObject o) { }
}

public static class PlainSpawning
{
    public static T Spawn<T>(this NetworkWorld world, PlayerRef input = default, Action<T>? before = null) where T : NetworkBehaviour, new()
    {
        var part = new T();
        // The callback sets up the part during the spawn, before Spawn returns it.
        world.Spawn(typeof(T).Name, 0, [part], input, _ => before?.Invoke(part));
        return part;
    }
}
