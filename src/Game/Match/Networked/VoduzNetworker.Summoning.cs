using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Fighters.Buddies.Invoking;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>The creatures that fight for it, and how they are called.</summary>
public sealed partial class VoduzNetworker
{
    /// <summary>So far may a call reach beyond its range: the avatar has moved while it was on its way.</summary>
    const float c_MovedMeanwhile = 2;

    static readonly Dictionary<EUnitType, BuddyInvoker> s_NoInvokers = [];

    Dictionary<EUnitType, BuddySlot>? m_BuddyTeam;
    BuddyInvokers? m_BuddyInvokers;

    /// <summary>On the host: its player asks something of that buddy, whether it will do it or not.</summary>
    public event Action<EUnitType>? OnBuddyInput;

    /// <summary>On every peer.</summary>
    public event Action? OnInvokerViewChange;

    /// <summary>On the host, when it gets other buddies.</summary>
    public event Action? OnBuddyTeamChange;

    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView1 { get; private set; }
    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView2 { get; private set; }
    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView3 { get; private set; }

    /// <summary>Off while a buddy is just arriving.</summary>
    [Networked(Changed = nameof(RefreshInvokerView))] public partial bool InvokersActivated { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_BuddyInvokerInput(EUnitType unit, EBuddyInvokerInput input, Vector3 pos);

    /// <summary>Whom it can call. Empty until its host or its seat says so.</summary>
    public IReadOnlyDictionary<EUnitType, BuddySlot> BuddyTeam => m_BuddyTeam ?? Seat?.GetBuddiesTeam() ?? [];

    /// <summary>Only on the host.</summary>
    public IReadOnlyDictionary<EUnitType, BuddyInvoker> BuddyInvokers => m_BuddyInvokers?.All ?? s_NoInvokers;

    /// <summary>For the host, once it is spawned.</summary>
    public void SetBuddyTeams(Dictionary<EUnitType, BuddySlot> team)
    {
        m_BuddyTeam = team;
        m_BuddyInvokers ??= AddAbility(new BuddyInvokers(this));
        m_BuddyInvokers.SetTeam(team);
        InvokersActivated = true;
        OnBuddyTeamChange?.Invoke();
    }

    public EBuddyInvokerUIState GetInvokerView(EUnitType unit) => unit switch
    {
        EUnitType.Buddy1 => InvokerView1,
        EUnitType.Buddy2 => InvokerView2,
        EUnitType.Buddy3 => InvokerView3,
        _ => EBuddyInvokerUIState.None,
    };

    /// <summary>Those in the arena, as they came. For the host.</summary>
    public List<BuddyNetworker>? FindBuddies()
    {
        if (HasStateAuthority) return [.. BuddyNetworker.Buddies.Where(buddy => buddy.VoduzMaster == this)];
        TQLog.Error("FindBuddies is not implemented on Client side", this);
        return null;
    }

    /// <summary>For the host.</summary>
    public void RecallAllBuddies()
    {
        foreach (var invoker in BuddyInvokers.Values) invoker.InstantRecall();
    }

    internal void SetBuddyInvokerView(EUnitType unit, EBuddyInvokerUIState view)
    {
        if (!HasStateAuthority) TQLog.Error("SetBuddyInvokerView is Server only", this);
        else if (unit == EUnitType.Buddy1) InvokerView1 = view;
        else if (unit == EUnitType.Buddy2) InvokerView2 = view;
        else if (unit == EUnitType.Buddy3) InvokerView3 = view;
    }

    internal void FireBuddyInput(EUnitType unit) => OnBuddyInput?.Invoke(unit);

    void RefreshInvokerView() => OnInvokerViewChange?.Invoke();

    void ReceiveBuddyInvokerInput(EUnitType unit, EBuddyInvokerInput input, Vector3 pos)
    {
        if (IsStoped || !float.IsFinite(pos.LengthSquared()) || !BuddyTeam.TryGetValue(unit, out var slot)) return;
        var way = pos - Object.Position;
        float distance = way.Length(), range = BuddyInvoker.InvocationDistanceMax * 0.999f;
        if (distance > range && distance < range + c_MovedMeanwhile) pos = Object.Position + way * (range / distance);
        VoduzController?.BuddyInvokerInput(unit, slot, input, pos);
    }
}
