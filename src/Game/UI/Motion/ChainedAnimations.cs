namespace PawBrawl.UI.Motion;

/// <summary>One step of a chain: a named animation on an object.</summary>
public sealed record ChainedAnimationParameters(SceneObject? Target, string AnimationName, Action? OnStart = null, Action? OnEnd = null);

/// <summary>Plays named animations one after another, once.</summary>
public sealed class ChainedAnimations
{
    readonly Queue<ChainedAnimationParameters> m_Animations = new();
    bool m_Playing;

    public ChainedAnimations(params ReadOnlySpan<ChainedAnimationParameters> steps) => SetAnimations(steps);

    public ChainedAnimations(Action? onEndAnimation, params ReadOnlySpan<ChainedAnimationParameters> steps) : this(steps) => OnFinished = onEndAnimation;

    /// <summary>Runs when no step is left.</summary>
    public Action? OnFinished { get; set; }

    public void SetAnimations(params ReadOnlySpan<ChainedAnimationParameters> steps)
    {
        m_Animations.Clear();
        foreach (var step in steps) m_Animations.Enqueue(step);
    }

    public void AddAnimation(SceneObject? target, string name, Action? onStart = null, Action? onEnd = null) => m_Animations.Enqueue(new(target, name, onStart, onEnd));

    /// <summary>Does nothing when it was started before.</summary>
    public void StartAnimations()
    {
        if (!m_Playing) Next();
    }

    public void Next()
    {
        m_Playing = true;
        if (!m_Animations.TryDequeue(out var step))
        {
            OnFinished?.Invoke();
            return;
        }
        step.OnStart?.Invoke();
        AnimActivator.PlayAnimations(step.Target, step.AnimationName, onEndAnimation: () =>
        {
            step.OnEnd?.Invoke();
            Next();
        });
    }
}
