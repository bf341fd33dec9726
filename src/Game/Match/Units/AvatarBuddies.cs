using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>Who calls an avatar's buddies for it. On the host.</summary>
public interface ISummoner
{
    /// <param name="onSuccessed">Called at once, or the other one, if the buddy can answer now.</param>
    /// <returns>False when the avatar has none in that place.</returns>
    bool Ask(EUnitType unit, BuddySlot buddy, EBuddyInvokerInput input, Vector3 pos, Action? onSuccessed, Action? onCancelled);
}

/// <summary>The creatures that fight for an avatar, how its player asks for them, and what he sees of it on their buttons.</summary>
public sealed partial class AvatarBuddies : AvatarPart
{
    /// <summary>So far may a call reach beyond its range: the avatar has moved while it was on its way.</summary>
    const float c_MovedMeanwhile = 2;

    Dictionary<EUnitType, BuddySlot>? m_BuddyTeam;

    public event Action<EUnitType>? OnBuddyInput;
    public event Action? OnInvokerViewChange, OnBuddyTeamChange;

    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView1 { get; private set; }
    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView2 { get; private set; }
    [Networked(Changed = nameof(RefreshInvokerView))] public partial EBuddyInvokerUIState InvokerView3 { get; private set; }

    /// <summary>Off while a buddy is just arriving.</summary>
    [Networked(Changed = nameof(RefreshInvokerView))] public partial bool InvokersActivated { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_BuddyInvokerInput(EUnitType unit, EBuddyInvokerInput input, Vector3 pos);

    public IReadOnlyDictionary<EUnitType, BuddySlot> BuddyTeam => m_BuddyTeam ?? Avatar.Seat?.GetBuddiesTeam() ?? [];

    /// <summary>None until the avatar has a team.</summary>
    internal ISummoner? Summoner { get; private set; }

    /// <summary>Whom it can call from now on, and by whom.</summary>
    internal void SetTeam(Dictionary<EUnitType, BuddySlot> team, ISummoner summoner)
    {
        (m_BuddyTeam, Summoner, InvokersActivated) = (team, summoner, true);
        OnBuddyTeamChange?.Invoke();
    }

    public EBuddyInvokerUIState GetInvokerView(EUnitType unit) => unit switch
    {
        EUnitType.Buddy1 => InvokerView1,
        EUnitType.Buddy2 => InvokerView2,
        EUnitType.Buddy3 => InvokerView3,
        _ => EBuddyInvokerUIState.None,
    };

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
        if (!Avatar.MayAct || !float.IsFinite(pos.LengthSquared()) || !BuddyTeam.TryGetValue(unit, out var slot)) return;
        var way = pos - Object.Position;
        float distance = way.Length(), range = PBGameplayRSD.Instance.BuddyInvocationDistanceMax * 0.999f;
        if (distance > range && distance < range + c_MovedMeanwhile) pos = Object.Position + way * (range / distance);
        Avatar.VoduzController?.BuddyInvokerInput(unit, slot, input, pos);
    }
}

public static class AvatarBuddiesNames
{
    extension(VoduzNetworker avatar)
    {
        public EBuddyInvokerUIState InvokerView1 => avatar.Buddies.InvokerView1;
        public EBuddyInvokerUIState InvokerView2 => avatar.Buddies.InvokerView2;
        public EBuddyInvokerUIState InvokerView3 => avatar.Buddies.InvokerView3;

        /// <summary>Off while a buddy is just arriving.</summary>
        public bool InvokersActivated { get => avatar.Buddies.InvokersActivated; set => avatar.Buddies.InvokersActivated = value; }

        /// <summary>Whom it can call. Empty until its host or its seat says so.</summary>
        public IReadOnlyDictionary<EUnitType, BuddySlot> BuddyTeam => avatar.Buddies.BuddyTeam;

        public void RPC_BuddyInvokerInput(EUnitType unit, EBuddyInvokerInput input, Vector3 pos) => avatar.Buddies.RPC_BuddyInvokerInput(unit, input, pos);
        public EBuddyInvokerUIState GetInvokerView(EUnitType unit) => avatar.Buddies.GetInvokerView(unit);
        public void SetBuddyInvokerView(EUnitType unit, EBuddyInvokerUIState view) => avatar.Buddies.SetBuddyInvokerView(unit, view);

        /// <summary>Those in the arena, as they came. For the host.</summary>
        public List<BuddyNetworker>? FindBuddies()
        {
            if (avatar.HasStateAuthority) return [.. BuddyNetworker.Buddies.Where(buddy => buddy.VoduzMaster == avatar)];
            TQLog.Error("FindBuddies is not implemented on Client side", avatar);
            return null;
        }
    }
}
