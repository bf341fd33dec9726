using PawBrawl.Engine.Animation;

namespace PawBrawl.Services.Props;

/// <summary>Switches its object's animator off as soon as that comes to a state. Waits for its first user.</summary>
public sealed class DisableAnimator : Component, IAnimatorListener
{
    /// <summary>Name of the state; none is any.</summary>
    public string State { get; set; } = "";

    public void OnStateEnter(Animator animator, string state)
    {
        if (State == "" || State == state) animator.Enabled = false;
    }
}
