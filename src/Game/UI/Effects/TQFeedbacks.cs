namespace PawBrawl.UI.Effects;

public enum EFeedbackDirection { TopToBottom, BottomToTop }

/// <summary>
/// A sequence of steps, known by its object's name, that runs forwards or backwards and may turn round half way. Whoever
/// waits for it hears its end, also when it is switched off before.
/// </summary>
public sealed class TQFeedbacks : TQBehaviour
{
    [Setting] bool m_StartFeedbackWhenInactive;
    [Setting] EDeltaTime m_TimeMode;

    Feedback[] m_Feedbacks = [];
    bool m_IsRealPlaying;
    float m_Time, m_Length, m_Intensity;

    /// <summary>After each sequence that was really started.</summary>
    public event Action? OnTotalComplete;

    /// <summary>Of the present run, or the last one.</summary>
    public EFeedbackDirection Direction { get; set; }

    public bool IsRunning => m_IsRealPlaying;

    /// <summary>Plays one name; see <see cref="PlayMultipleFeedbacks"/>.</summary>
    public static List<TQFeedbacks> PlayFeedbacks(SceneObject? root, string name, float intensity = 1, bool mirrored = false, Action? onEnd = null) =>
        PlayMultipleFeedbacks(root, [name], intensity, mirrored, onEnd);

    /// <summary>
    /// Plays all sequences of those names on and below an object, backwards when mirrored, and calls back when the last one
    /// has ended. Nothing is called back without an object.
    /// </summary>
    public static List<TQFeedbacks> PlayMultipleFeedbacks(SceneObject? root, List<string>? names, float intensity = 1, bool mirrored = false, Action? onEnd = null)
    {
        if (root == null) return [];
        names ??= [""];
        var chosen = root.GetAll<TQFeedbacks>(includeInactive: true).FindAll(p => names.Contains(p.Name) && p.MayPlay);
        int waiting = chosen.Count;
        foreach (var player in chosen)
        {
            player.OnTotalComplete += EndOne;
            player.PlayFeedbacks(intensity, player.Direction == (mirrored ? EFeedbackDirection.TopToBottom : EFeedbackDirection.BottomToTop));

            void EndOne()
            {
                player.OnTotalComplete -= EndOne;
                if (--waiting == 0) onEnd?.Invoke();
            }
        }
        if (chosen.Count == 0) onEnd?.Invoke();
        return chosen;
    }

    /// <summary>A running sequence only turns round, and only if asked to.</summary>
    public void PlayFeedbacks(float intensity = 1, bool forceRevert = false)
    {
        if (!MayPlay) return;
        if (forceRevert) Revert();
        if (m_IsRealPlaying) return;
        m_Feedbacks = [.. Object.Components.OfType<Feedback>()];
        foreach (var feedback in m_Feedbacks) feedback.Begin();
        m_Length = m_Feedbacks.Length > 0 ? m_Feedbacks.Max(f => f.End) : 0;
        m_Time = Direction == EFeedbackDirection.TopToBottom ? 0 : m_Length;
        (m_Intensity, m_IsRealPlaying) = (intensity, true);
        Show();
        if (!EnabledInHierarchy) Complete();
    }

    public void Revert() => Direction = Direction == EFeedbackDirection.TopToBottom ? EFeedbackDirection.BottomToTop : EFeedbackDirection.TopToBottom;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsRealPlaying) return;
        float delta = m_TimeMode == EDeltaTime.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        m_Time += Direction == EFeedbackDirection.TopToBottom ? delta : -delta;
        Show();
        if (m_Time <= 0 && Direction == EFeedbackDirection.BottomToTop || m_Time >= m_Length && Direction == EFeedbackDirection.TopToBottom) Complete();
    }

    protected override void OnDisabled()
    {
        if (m_IsRealPlaying) Complete();
    }

    bool MayPlay => Object.ActiveInHierarchy || m_StartFeedbackWhenInactive;

    void Show()
    {
        foreach (var feedback in m_Feedbacks)
            if (feedback) feedback.ShowAt(m_Time, m_Intensity);
    }

    void Complete()
    {
        m_Time = Direction == EFeedbackDirection.TopToBottom ? m_Length : 0;
        Show();
        foreach (var feedback in m_Feedbacks) feedback.Rest();
        m_IsRealPlaying = false;
        OnTotalComplete?.Invoke();
    }
}
