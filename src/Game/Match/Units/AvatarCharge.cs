using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Walking;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Units;

/// <summary>The ultimate an avatar carries, how far that is charged, and how it is let go.</summary>
public sealed partial class AvatarCharge : AvatarPart
{
    /// <summary>A finger may slip a little beyond the reach.</summary>
    const float c_RangeTolerance = 1;

    /// <summary>So many places are tried, from the chosen one back to the avatar, until it may come down.</summary>
    const int c_Steps = 10;

    /// <summary>Where the player wants it to go: a place, or a direction.</summary>
    Vector3? m_UltimateGestureInfo;

    public event Action<float>? OnUltimateChargeChanged;
    public event Action? OnUltimateChange;

    /// <summary>On the host, when it is let go.</summary>
    public event Action? OnUltimateUse;

    /// <summary>On its player's own program, when it is let go.</summary>
    public event Action? OnUltimateShown;

    /// <summary>Name of the equipped ultimate.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshUltimate))] public partial string Ultimate { get; set; }

    /// <summary>What the charge is made of: time, deeds, and gifts.</summary>
    [Networked(Step = 0.01f, Smooth = true, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeDuration { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddPerf { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddBonus { get; set; }
    [Networked] public partial float UltimateChargeCost { get; set; }

    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_InputUltimateDrop(Vector3 position);
    [Rpc(ENetworkRole.InputAuthority, ENetworkRole.StateAuthority)] public partial void RPC_InputUltimateDirection(Vector3 direction);
    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_CameraUltimate();

    public float UltimateCharge => UltimateChargeDuration + UltimateChargeAddPerf + UltimateChargeAddBonus;

    /// <summary>For the host.</summary>
    public void FillUtimate() => UltimateChargeDuration = UltimateChargeCost;

    /// <summary>On the host: pays for the ultimate and casts it where its player wanted it. False when nothing was cast.</summary>
    public bool TryLaunchUltimate()
    {
        if (Avatar.Killed || UltimateCharge < UltimateChargeCost || !Enum.TryParse(Ultimate, out ESpell spell) || SkillSystemManager.GetSSSpell(Ultimate) is not { } template) return false;
        RPC_CameraUltimate();
        OnUltimateUse?.Invoke();
        (UltimateChargeDuration, UltimateChargeAddPerf, UltimateChargeAddBonus) = (0, 0, 0);
        Avatar.Cast(EDamageSource.VoduzUltimate, spell, TakeGesture(template.UltimateUI));
        return true;
    }

    /// <summary>A bot presses the same button as a player, and winds up as long. False when it is not charged.</summary>
    /// <param name="target">A place or a direction, as the ultimate wants it; none for around itself.</param>
    public bool BotTryLaunchUltimate(Vector3? target)
    {
        if (Avatar.Killed || UltimateCharge < UltimateChargeCost) return false;
        m_UltimateGestureInfo = target;
        Avatar.VoduzController?.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        return true;
    }

    /// <summary>Turns to where it was aimed.</summary>
    /// <returns>Where the spell begins.</returns>
    Vector3 TakeGesture(SSUltimateUI aiming)
    {
        var gesture = m_UltimateGestureInfo;
        m_UltimateGestureInfo = null;
        if (gesture is { } direction && aiming.Mode == EUltimateUI.Angle) Avatar.Navigator?.RigidBody.Face(direction);
        if (gesture is not { } place || aiming.Mode != EUltimateUI.DragAndDrop) return Object.Position;
        // An avatar that was pushed away during the wind-up may be too far from the chosen place; it takes the nearest one in reach.
        var way = (place - Object.Position).NoY();
        float distance = way.Length();
        if (distance > aiming.DragAndDropRange + c_RangeTolerance) way *= aiming.DragAndDropRange / distance;
        // Always on the ground: below it, it would strike as well, but nobody would see the mark that warns of it.
        for (int step = c_Steps; step > 0; step--)
            if (Landing.IsAllowed(place = Object.Position + way * step / c_Steps)) return Landing.OnGround(place);
        return Object.Position;
    }

    /// <summary>One that was refused, or died with him, is not where the next ultimate goes.</summary>
    internal void ForgetGesture()
    {
        if (Avatar.VoduzManager.StatePawBrawl?.FightingState?.CurrentState != EVoduzPawBrawlSubState.Ultimate) m_UltimateGestureInfo = null;
    }

    /// <summary>Deeds charge it: damage dealt and crystals won.</summary>
    internal void FollowDeeds(PerformanceTracker deeds)
    {
        deeds.AddActionEveryX(EPTStat.DamageDealt, PBGameplayRSD.Instance.Ultimate_DamageDealtByCharge, ChargeByDeed);
        deeds.AddActionEveryX(EPTStat.CrystalsGainedFromAllSources, PBGameplayRSD.Instance.Ultimate_HarvestQuantityByCharge, ChargeByDeed);
    }

    void ChargeByDeed() => UltimateChargeAddPerf++;

    /// <summary>Each player pays for his own.</summary>
    void RefreshUltimate()
    {
        if (HasStateAuthority) UltimateChargeCost = SkillSystemManager.GetUltimateChargeCost(Ultimate);
        OnUltimateChange?.Invoke();
    }

    void RefreshUltimateCharge() => OnUltimateChargeChanged?.Invoke(UltimateCharge);

    void ReceiveInputUltimateDrop(Vector3 position) => LaunchUltimateAt(position);

    void ReceiveInputUltimateDirection(Vector3 direction)
    {
        if (LaunchUltimateAt(direction)) Avatar.Navigator?.RigidBody.Face(direction);
    }

    /// <summary>Nothing happens, and the charge stays, where the player's own program would not have let it go.</summary>
    bool LaunchUltimateAt(Vector3 gesture)
    {
        if (!Avatar.MayAct || !float.IsFinite(gesture.LengthSquared())) return false;
        if (SkillSystemManager.GetSSSpell(Ultimate) is { UltimateUI.Mode: EUltimateUI.DragAndDrop } && !Landing.IsAllowed(gesture with { Y = Object.Position.Y })) return false;
        m_UltimateGestureInfo = gesture;
        Avatar.VoduzController?.VoduzAction(EButtonInput.Ultimate, EVoduzActionInput.Ultimate);
        return true;
    }

    void ReceiveCameraUltimate() => OnUltimateShown?.Invoke();
}

public static class AvatarChargeNames
{
    extension(VoduzNetworker avatar)
    {
        public string Ultimate { get => avatar.Charge.Ultimate; set => avatar.Charge.Ultimate = value; }
        public float UltimateChargeDuration { get => avatar.Charge.UltimateChargeDuration; set => avatar.Charge.UltimateChargeDuration = value; }
        public float UltimateChargeAddPerf { get => avatar.Charge.UltimateChargeAddPerf; set => avatar.Charge.UltimateChargeAddPerf = value; }
        public float UltimateChargeAddBonus { get => avatar.Charge.UltimateChargeAddBonus; set => avatar.Charge.UltimateChargeAddBonus = value; }
        public float UltimateChargeCost { get => avatar.Charge.UltimateChargeCost; set => avatar.Charge.UltimateChargeCost = value; }
        public float UltimateCharge => avatar.Charge.UltimateCharge;

        public void RPC_InputUltimateDrop(Vector3 position) => avatar.Charge.RPC_InputUltimateDrop(position);
        public void RPC_InputUltimateDirection(Vector3 direction) => avatar.Charge.RPC_InputUltimateDirection(direction);
        public void FillUtimate() => avatar.Charge.FillUtimate();
        public bool TryLaunchUltimate() => avatar.Charge.TryLaunchUltimate();
        public bool BotTryLaunchUltimate(Vector3? target) => avatar.Charge.BotTryLaunchUltimate(target);
    }
}
