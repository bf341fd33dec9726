namespace PawBrawl.UI.Effects;

/// <summary>Plays the sequences of one name on its object, and those for a state of it.</summary>
public class FeedbacksBaseActivator : TQBehaviour
{
    [Setting] string m_AnimNameToPlay = "";

    /// <param name="alternative">Put after the name for the second kind.</param>
    public void PlayFeedbacks(bool mirrored, string? alternative, Action? onEnd) =>
        TQFeedbacks.PlayMultipleFeedbacks(Object, [m_AnimNameToPlay, m_AnimNameToPlay + alternative], 1, mirrored, onEnd);
}
