namespace PawBrawl.Netplay;

/// <summary>What a player does during one tick, small enough to go with every packet. To be marked with <see cref="NetworkInputAttribute"/>.</summary>
public interface INetworkInput<TSelf> where TSelf : struct, INetworkInput<TSelf>
{
    uint Pack();
    static abstract TSelf Unpack(uint packed);
}

/// <summary>Programs whose inputs are written differently do not play together.</summary>
[AttributeUsage(AttributeTargets.Struct)]
public sealed class NetworkInputAttribute : Attribute;

/// <summary>Takes this peer's input for a tick.</summary>
public sealed class InputSink
{
    internal uint Packed { get; private set; }

    public void Set<T>(T input) where T : struct, INetworkInput<T> => Packed = input.Pack();

    internal void Clear() => Packed = 0;
}
