using PawBrawl.Netplay;

namespace PawBrawl.Match.Seats;

/// <summary>
/// Somebody who looks for a match in a shared session. Whoever has found enough others calls them into one. Waits for its first
/// user.
/// </summary>
public sealed partial class MatchmakingNetworker : NetworkBehaviour
{
    static readonly List<MatchmakingNetworker> s_Players = [];

    /// <summary>On the player's own program, with the name of the session to join.</summary>
    public event Action<string>? OnSelected;

    public static int PlayerCount => s_Players.Count;

    /// <summary>The host of a selector is the program of its player.</summary>
    [Rpc(ENetworkRole.Proxies, ENetworkRole.StateAuthority)] public partial void RPC_SelectForAGame(string roomName);

    /// <summary>Calls the first ones who came. The new session's name, or none when there are not enough.</summary>
    /// <param name="players">Oneself included.</param>
    public static string? SelectForMatchMaking(int players)
    {
        if (PlayerCount + 1 < players) return null;
        string room = Guid.NewGuid().ToString();
        foreach (var other in s_Players.Take(players - 1)) other.RPC_SelectForAGame(room);
        return room;
    }

    protected override void Spawned()
    {
        base.Spawned();
        s_Players.Add(this);
    }

    protected override void Despawned()
    {
        base.Despawned();
        s_Players.Remove(this);
    }

    void ReceiveSelectForAGame(string roomName) => OnSelected?.Invoke(roomName);
}
