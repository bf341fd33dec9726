namespace PawBrawl.Match.Networked;

public sealed partial class VoduzNetworker
{
    /// <summary>The seat it fights for. None outside of a match.</summary>
    public NetworkPlayerStatus? NetworkPlayerStatus => NetworkPlayerStatus.GetNetworkPlayerStatus(Network!.InputAuthority);
}
