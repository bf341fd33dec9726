using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Effects;

/// <summary>
/// One step of a <see cref="TQFeedbacks"/> on the same object. What it shows depends only on how far it has come, so that it
/// runs backwards as well.
/// </summary>
public abstract class Feedback : Component
{
    /// <summary>Seconds from the beginning of the sequence.</summary>
    public float Delay { get; set; }
    public float Duration { get; set; } = 0.2f;
    public Curve Curve { get; set; } = Curve.EaseInOut;

    public bool IsPlaying { get; private set; }

    public float End => Delay + Duration;

    /// <summary>Takes the state to start from.</summary>
    protected internal virtual void Begin() { }

    /// <param name="amount">The curve's value times the intensity.</param>
    protected abstract void Show(float amount);

    internal void ShowAt(float time, float intensity)
    {
        IsPlaying = time >= Delay && time < End;
        Show(Curve.At(Duration > 0 ? Math.Clamp((time - Delay) / Duration, 0, 1) : time >= Delay ? 1 : 0) * intensity);
    }

    internal void Rest() => IsPlaying = false;
}
