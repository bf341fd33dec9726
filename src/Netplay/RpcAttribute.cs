namespace PawBrawl.Netplay;

/// <summary>
/// A partial method <c>RPC_Name</c> that runs <c>ReceiveName</c>, with the same parameters, on every peer of the target
/// roles, at once on the caller if it is one. Reliable and in order. The receiving method may take a last
/// <see cref="RpcInfo"/>. The roles of the sender follow from its connection.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class RpcAttribute(ENetworkRole from, ENetworkRole to) : Attribute
{
    public ENetworkRole From { get; } = from;
    public ENetworkRole To { get; } = to;

    /// <summary>Run when the receiver shows the tick of the call, instead of on arrival.</summary>
    public bool OnTick { get; set; }
}

/// <summary>The parameter naming the only player that a call goes to, whatever its role.</summary>
[AttributeUsage(AttributeTargets.Parameter)]
public sealed class RpcTargetAttribute : Attribute;

/// <param name="Source">Who called; nobody for a dedicated server.</param>
public readonly record struct RpcInfo(PlayerRef Source, int Tick);
