namespace PawBrawl.Engine.Animation;

/// <summary>A component that hears what the animator on the same object does.</summary>
public interface IAnimatorListener
{
    /// <summary>The clip of a current state has come to one of its events.</summary>
    void OnClipEvent(string name, object? argument) { }

    void OnStateEnter(Animator animator, string state) { }
    void OnStateExit(Animator animator, string state) { }
}
