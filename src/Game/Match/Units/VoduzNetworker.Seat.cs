using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>Whose avatar it is, and what counts for him in the match.</summary>
public sealed partial class VoduzNetworker
{
    public event Action? OnKillCountChange;

    /// <summary>Its player has left; from now on it is a bot's. On every peer.</summary>
    public event Action? OnPlayerDisconnected;

    [Networked] public partial int PlayerNumber { get; set; }

    /// <summary>Who steers it; to be set before the spawn.</summary>
    [Networked] public partial EPBControllerPilot ControllerPilot { get; set; }
    [Networked(Changed = nameof(RefreshKillCount))] public partial int Kill { get; set; }

    /// <summary>What its latest knock-out has paid.</summary>
    [Networked] public partial int Bounty { get; private set; }

    /// <summary>Who knocked it out last.</summary>
    [Networked] public partial PlayerRef AttackerPlayerRef { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)] public partial void RPC_PlayerDisconnected();

    /// <summary>The seat it fights for. None outside of a match.</summary>
    public ISeat? Seat
    {
        get
        {
            var player = Network!.InputAuthority;
            foreach (var seat in ISeat.Taken)
                if (seat.Player == player) return seat;
            return null;
        }
    }

    public override string ShownName => Seat is { PlayerName.Length: > 0 } seat ? seat.PlayerName : UnitName;

    /// <summary>The avatar of a player; of the one at this program without a number.</summary>
    public static VoduzNetworker? GetPlayerFromRef(PlayerRef? player) =>
        player is { } wanted ? s_Players.Find(avatar => avatar.GetPlayerRef() == wanted.PlayerId) : MainPlayer;

    void RefreshKillCount() => OnKillCountChange?.Invoke();

    void ReceivePlayerDisconnected()
    {
        TQLog.Info($"Player {UnitName} Disconnected");
        OnPlayerDisconnected?.Invoke();
    }
}
