using System.Numerics;

namespace PawBrawl.Netplay.Synthetic;

public enum EDeed { Idle, Run, Strike, Cast, Stunned }

/// <summary>Stand-ins for the game's networked objects: about as many words, changing about as often.</summary>
public partial class Body : NetworkBehaviour
{
    [Networked(Blend = EBlend.Linear)] public partial Vector3 Position { get; set; }
    [Networked(Step = 1, Smooth = true)] public partial float Heading { get; set; }
}

public partial class Fighter : Body
{
    [Networked(Changed = nameof(CountChange))] public partial int Life { get; set; }
    [Networked] public partial int LifeMax { get; set; }
    [Networked(Step = 0.01f, Smooth = true)] public partial float Charge { get; set; }
    [Networked] public partial EDeed Deed { get; set; }
    [Networked] public partial int DeedTick { get; set; }
    [Networked] public partial NetworkObject? Target { get; set; }
    [Networked] public partial bool Shielded { get; set; }

    public int LifeChanges { get; private set; }
    internal Vector3 Speed, Goal;
    internal int NextTurn;

    void CountChange(int was) => LifeChanges++;
}

public partial class Avatar : Fighter
{
    [Networked] public partial Vector3 Velocity { get; set; }
    [Networked] public partial int Crystals { get; set; }
    [Networked(Cap = 4)] public partial NetworkList<int> Effects { get; }
    [Networked(Cap = 16)] public partial string Title { get; set; }

    public event Action<int>? Cast, Boomed, Cheered;

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)]
    public partial void RPC_Cast(int number, Vector3 at);
    void ReceiveCast(int number, Vector3 at) => Cast?.Invoke(number);

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All)]
    public partial void RPC_Boom(int number, Vector3 at);
    void ReceiveBoom(int number, Vector3 at) => Boomed?.Invoke(number);

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.All, OnTick = true)]
    public partial void RPC_Cheer(int tick);
    void ReceiveCheer(int tick) => Cheered?.Invoke(tick);
}

public partial class Creature : Fighter
{
    [Networked] public partial Avatar? Owner { get; set; }
    [Networked] public partial int Level { get; set; }
    [Networked] public partial int Kind { get; set; }
}

public partial class Pickup : NetworkBehaviour
{
    [Networked] public partial Vector3 Position { get; set; }
    [Networked] public partial int Kind { get; set; }
    [Networked] public partial bool Taken { get; set; }
}

public partial class Deposit : NetworkBehaviour
{
    [Networked] public partial Vector3 Position { get; set; }
    [Networked] public partial int Left { get; set; }
}

public partial class PlayerRecord : NetworkBehaviour
{
    [Networked(Cap = 16)] public partial string Title { get; set; }
    [Networked] public partial int Kills { get; set; }
    [Networked] public partial int Falls { get; set; }
    [Networked] public partial int Crystals { get; set; }
    [Networked] public partial int Damage { get; set; }
    [Networked(Cap = 8)] public partial NetworkMap<int, int> Tally { get; }
}
