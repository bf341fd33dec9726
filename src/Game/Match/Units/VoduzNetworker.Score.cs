using PawBrawl.Data.Creatures;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Rules;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>What it and its buddies did, written on its seat.</summary>
public sealed partial class VoduzNetworker
{
    /// <summary>Seconds; longer than any match.</summary>
    const int c_CrunchTimeDuration = 10000;

    /// <summary>Seconds; somewhat longer than until it is given again.</summary>
    const double c_HelpDuration = 2;

    /// <summary>Seconds: what was spilled can be picked up after two, and lies some steps away from who shoots.</summary>
    const double c_VictoryDuration = 5;

    readonly Dictionary<VoduzNetworker, int> m_KnockedOut = [];

    /// <summary>On every peer: the buddy, the avatar that was hit or whose unit it was, what was knocked out, and by what.</summary>
    public event Action<BuddyNetworker, VoduzNetworker, EUnitType, EDamageSource>? OnBuddyKill;

    /// <summary>The last part of the match has begun. On its player's own program.</summary>
    public event Action? OnCrunchTime;

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_OnCrunchTime();

    /// <summary>The host counts; ignored elsewhere.</summary>
    public void AddKill() => Count(static seat => seat.AddKill(EUnitType.Avatar));
    public void AddDeath() => Count(static seat => seat.AddDeath(EUnitType.Avatar));
    public void AddBuddyDeath(BuddyNetworker buddy) => Count(seat => seat.AddDeath(buddy.Unit));

    public void AddCrystalsGained(EUnitType unit, int crystals) => Count(seat => seat.AddCrystal(unit, crystals));

    public void LoseCrystals(int crystals) => Count(seat => seat.ReduceTotalCrystal(crystals));

    public void AddBuddyKill(BuddyNetworker buddy, VoduzNetworker victim, EUnitType unit, EDamageSource source)
    {
        OnBuddyKill?.Invoke(buddy, victim, unit, source);
        if (unit == EUnitType.Avatar) Count(seat => seat.AddKill(buddy.Unit));
    }

    /// <summary>
    /// Whoever knocked an avatar out is paid for it, each further time half as much for the same one, and is quicker than others at what lies
    /// there, and reaches farther. For the host.
    /// </summary>
    public void ReceiveBounty(VoduzNetworker fallen)
    {
        int times = m_KnockedOut[fallen] = m_KnockedOut.GetValueOrDefault(fallen) + 1;
        Bounty = (GameRules.Current?.Gameplay.KnockOutBounty ?? 0) >> Math.Min(times - 1, 30);
        AddCrystal(Bounty, harvested: false, ignoreStats: false);
        PassiveEffectManager.ApplyPassiveEffect(this, EPassiveEffect.Excited, c_VictoryDuration);
    }

    /// <summary>What the rules give everybody for the last part of the match. From the host; ignored elsewhere.</summary>
    public void ReceiveCrunchTimeBonus()
    {
        if (!HasStateAuthority || GameRules.Current is not { CrunchTime: var crunch }) return;
        foreach (var effect in crunch.Bonus ?? []) PassiveEffectManager.ApplyPassiveEffect(this, effect, c_CrunchTimeDuration);
        RPC_OnCrunchTime();
    }

    /// <summary>For a moment: it is given again as long as its team does not lead. What lasts longer, from a pick-up, stays as it is. From the host; ignored elsewhere.</summary>
    public void ReceiveHelpWhenBehind()
    {
        if (!HasStateAuthority || Killed) return;
        double until = PassiveEffectManager.GetTime() + c_HelpDuration;
        foreach (var effect in GameRules.Current?.CrunchTime.BonusWhenBehind ?? [])
            if (UnitProperties.GetEffect(effect)?.IsExpired(until) != false) PassiveEffectManager.ApplyPassiveEffect(this, effect, c_HelpDuration);
    }

    protected override void FireKillMade(VoduzNetworker killed, EUnitType unit, EDamageSource source)
    {
        base.FireKillMade(killed, unit, source);
        if (unit == EUnitType.Avatar) AddKill();
    }

    void Count(Action<ISeat> add)
    {
        if (HasStateAuthority && Seat is { } seat) add(seat);
    }

    void ReceiveOnCrunchTime() => OnCrunchTime?.Invoke();
}
