using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Pilots;

/// <summary>
/// On the player's own program: his blow begins at once, turned to where the host will turn it, and the avatar stands as
/// long as it will stand there. The host's answer then changes nothing that is seen.
/// </summary>
sealed class AttackPrediction(VoduzNetworker avatar)
{
    const float c_StandsForAttack = 0.5f;

    /// <param name="aim">On the ground; none for the present target.</param>
    public void Attack(Vector2? aim)
    {
        if (avatar.HasStateAuthority || avatar.GetSSAttack() is not { } attack || avatar.Navigator is not { } navigator) return;
        var way = aim is { } direction ? direction.ToVector3XZ() : avatar.AutoAttackTarget is { } target ? target.Object.Position - avatar.Object.Position : Vector3.Zero;
        navigator.RigidBody.Face(way);
        float pace = (attack.Animation.Speed > 0 ? attack.Animation.Speed : 1) * avatar.UnitProperties.GetPropertyFactor(EUnitProperty.AttackRate, attack.AttackRate);
        avatar.NetworkAnimator.Live()?.PredictTrigger(attack.Animation.TriggerName, pace);
        avatar.Orders.HoldsStillUntil = World.Clock.SinceSceneLoad + c_StandsForAttack / attack.AnimationSpeedFactor;
    }

    /// <summary>The host has refused it.</summary>
    public void TakeBack() => avatar.Orders.HoldsStillUntil = 0;
}
