using PawBrawl.Match.Bots;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Control;
using PawBrawl.Match.Skills.Passives;

namespace PawBrawl.Match.Networked;

/// <summary>What bots read of an avatar, and how one takes it over.</summary>
public sealed partial class VoduzNetworker
{
    const int c_InfluenceRadius = 6;

    public override SInfluenceSpreaderSettings InfluenceSpreaderSetting => new(c_InfluenceRadius, EInfluencePropagationMethod.Power2, 1);

    /// <summary>Seconds from one attack to the next.</summary>
    public float WeaponInHandRate => 1 / AttackRate;
    public float AttackRate => GetSSAttack() is { } attack ? UnitProperties.GetProperty(EUnitProperty.AttackRate, attack.AttackRate) : 1;

    /// <summary>For the host: a bot fights on for its player.</summary>
    public void ReplaceAsBot()
    {
        if (!HasStateAuthority || NetworkPlayerStatus is not { IsBot: false } seat) return;
        seat.IsBot = true;
        ControllerPilot = EPBControllerPilot.InputBot;
        LaunchBot();
    }

    /// <summary>For the host, once.</summary>
    internal void LaunchBot()
    {
        if (InNetworkPipeline) VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>().SetupVoduzBotApp(this);
    }
}
