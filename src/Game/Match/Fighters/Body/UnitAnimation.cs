using PawBrawl.Engine.Animation;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Body;

/// <summary>What a unit's body plays. Where its animator is networked, everybody sees it.</summary>
public sealed class UnitAnimation(UnitNetworker unit)
{
    Animator? Animator => (unit.NetworkAnimator.Live()?.Animator).Live() ?? unit.Object.GetBelow<Animator>(includeInactive: true);

    public void SetBool(string name, bool value)
    {
        if (unit.NetworkAnimator != null) unit.NetworkAnimator.SetBool(name, value);
        else ShowBool(name, value);
    }

    public void SetTrigger(string name)
    {
        if (unit.NetworkAnimator != null) unit.NetworkAnimator.SetTrigger(name);
        else ShowTrigger(name);
    }

    public void SetSpeed(float speed)
    {
        unit.NetworkAnimator.Live()?.SetAnimationSpeed(speed);
        if (Animator is { } animator) animator.Speed = speed;
    }

    /// <summary>On this peer only, for what every peer learns by itself.</summary>
    public void ShowBool(string name, bool value) => Animator.Live()?.SetBool(name, value);
    public void ShowTrigger(string name) => Animator.Live()?.SetTrigger(name);
}
