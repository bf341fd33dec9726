using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Skills;

/// <summary>What a skill does to the player of whoever it reaches.</summary>
[Settings]
public sealed class SSPlayerEffect
{
    public string Name { get; set; } = "";
    public SSApplyPlayerEffect Effects { get; set; } = new();

    public void ApplyEffect(VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
    {
        if (targetPlayer != null && targetPlayer.EnabledInHierarchy && targetPlayer.IsActiveForGameplay) ApplyProperty(Effects, ownerPlayer, targetPlayer, source);
    }

    public static void ApplyProperty(SSApplyPlayerEffect effect, VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
    {
        if (effect.Type != EPlayerEffectProperty.None && targetPlayer != null) SSPlayerPropertyModificator.Apply(effect, ownerPlayer, targetPlayer, source);
    }
}

[Settings]
public sealed class SSApplyPlayerEffect
{
    public EPlayerEffectProperty Type { get; set; }
    public float Value { get; set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }
}
