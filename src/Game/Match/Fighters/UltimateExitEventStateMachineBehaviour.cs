using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.Fighters;

/// <summary>Tells when an avatar's movement for its ultimate is over, or was cut short.</summary>
public sealed class UltimateExitEventStateMachineBehaviour : TQBehaviour, IAnimatorListener
{
    const string c_Ultimate = "Ultimate";

    public event Action? OnStateExited;

    void IAnimatorListener.OnStateExit(Animator animator, string state)
    {
        if (state == c_Ultimate) OnStateExited?.Invoke();
    }
}
