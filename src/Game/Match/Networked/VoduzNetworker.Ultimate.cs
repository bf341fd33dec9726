using PawBrawl.Match.Skills;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Networked;

/// <summary>The ultimate it carries, and how far that is charged.</summary>
public sealed partial class VoduzNetworker
{
    public event Action<float>? OnUltimateChargeChanged;
    public event Action? OnUltimateChange;

    /// <summary>Name of the equipped ultimate.</summary>
    [Networked(Cap = 32, Changed = nameof(RefreshUltimate))] public partial string Ultimate { get; set; }

    /// <summary>What the charge is made of: time, deeds, and gifts.</summary>
    [Networked(Step = 0.01f, Smooth = true, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeDuration { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddPerf { get; set; }
    [Networked(Step = 0.01f, Changed = nameof(RefreshUltimateCharge))] public partial float UltimateChargeAddBonus { get; set; }
    [Networked] public partial float UltimateChargeCost { get; set; }

    [Rpc(ENetworkRole.StateAuthority, ENetworkRole.InputAuthority, OnTick = true)] public partial void RPC_CameraUltimate();

    public float UltimateCharge => UltimateChargeDuration + UltimateChargeAddPerf + UltimateChargeAddBonus;

    /// <summary>For the host.</summary>
    public void FillUtimate() => UltimateChargeDuration = UltimateChargeCost;

    /// <summary>Each player pays for his own.</summary>
    void RefreshUltimate()
    {
        if (HasStateAuthority) UltimateChargeCost = SkillSystemManager.GetUltimateChargeCost(Ultimate);
        OnUltimateChange?.Invoke();
    }

    void RefreshUltimateCharge() => OnUltimateChargeChanged?.Invoke(UltimateCharge);

    void ReceiveCameraUltimate() => m_OwnCamera?.ShowUltimate();
}
