namespace PawBrawl.Netplay;

/// <summary>What a peer is to one networked object. It may hold both authorities; with neither it is a proxy.</summary>
[Flags]
public enum ENetworkRole
{
    StateAuthority = 1,
    InputAuthority = 2,
    Proxies = 4,
    All = 7,
}
