using System.Numerics;
using PawBrawl.Match.Skills.Passives;

namespace PawBrawl.Match.Networked;

public sealed partial class VoduzNetworker
{
    const float c_StandsForAttack = 0.5f;

    double m_HoldsStillUntil;

    /// <summary>
    /// On the player's own program: the blow begins at once, turned to where the host will turn it, and the avatar stands as
    /// long as it will stand there. The host's answer then changes nothing that is seen.
    /// </summary>
    public void PredictAttack(Vector2? aim)
    {
        if (HasStateAuthority || GetSSAttack() is not { } attack || Navigator is not { } navigator) return;
        var way = aim is { } direction ? direction.ToVector3XZ() : AutoAttackTarget is { } target ? target.Object.Position - Object.Position : Vector3.Zero;
        navigator.RigidBody.Face(way);
        float pace = (attack.Animation.Speed > 0 ? attack.Animation.Speed : 1) * UnitProperties.GetPropertyFactor(EUnitProperty.AttackRate, attack.AttackRate);
        NetworkAnimator.Live()?.PredictTrigger(attack.Animation.TriggerName, pace);
        m_HoldsStillUntil = World.Clock.SinceSceneLoad + c_StandsForAttack / attack.AnimationSpeedFactor;
    }
}
