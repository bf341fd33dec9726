namespace PawBrawl.Netplay.Transport;

/// <summary>Ports that the owner of a machine has opened for players: <see cref="c_Count"/> of them from the first one on. Without any, all serve.</summary>
public readonly record struct UdpPorts(int First)
{
    public const int c_Count = 100;

    /// <summary>As many again, for something else.</summary>
    public UdpPorts Next => new(First + c_Count);

    /// <summary>In which order to try them: from any one on, so that those who start together seldom meet. When all are taken, 0 leaves the choice to the machine.</summary>
    public IEnumerable<int> All()
    {
        int from = Random.Shared.Next(c_Count);
        for (int i = 0; i < c_Count && First > 0; i++)
            if (First + (from + i) % c_Count is <= ushort.MaxValue and var port) yield return port;
        yield return 0;
    }
}
