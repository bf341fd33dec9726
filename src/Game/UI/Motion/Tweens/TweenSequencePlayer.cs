/*
 * Steps a cursor through the child sequences gathered at creation. Each update plays the sequence
 * under the cursor if it has not been started yet, then adds the frame's time and moves the cursor
 * on once the duration has passed. With the cursor past the end of the list, updates do nothing
 * more.
 */
namespace PawBrawl.UI.Motion;

/// <summary>
/// Plays the sequences on its children one after another, once. Those that are switched off are passed over. Waits for its
/// first user.
/// </summary>
public sealed class TweenSequencePlayer : TQBehaviour
{
    readonly List<TweenSequence> m_SequenceList = [];
    /// <summary>
    /// The -1 differs from the cursor's 0, so the first sequence counts as not yet started.
    /// </summary>
    int m_CurrentSequence = -1, m_SequenceCursor;
    float m_CurrentTime;

    public void FoundTweenSequence()
    {
        m_SequenceList.Clear();
        m_SequenceList.AddRange(Object.Children.Select(c => c.Get<TweenSequence>()).OfType<TweenSequence>());
    }

    public void CheckAndStartNewSequence(TweenSequence? sequence)
    {
        if (m_CurrentSequence == m_SequenceCursor) return;
        if (sequence != null) sequence.Play();
        m_CurrentSequence = m_SequenceCursor;
    }

    public void ProgressSequence(TweenSequence? sequence)
    {
        m_CurrentTime += World.Clock.Delta;
        float duration = sequence != null ? sequence.GetDuration() : 0;
        if (m_CurrentTime <= duration) return;
        // Hands the overshoot to the next sequence: at 1.05 of a duration of 1, that one begins
        // with 0.05 already used.
        m_CurrentTime -= duration;
        GoToNext();
    }

    public void GoToNext()
    {
        do m_SequenceCursor++;
        while (m_SequenceCursor < m_SequenceList.Count && m_SequenceList[m_SequenceCursor] is var next && next && next.IsSkipable());
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FoundTweenSequence();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_SequenceCursor >= m_SequenceList.Count) return;
        var sequence = m_SequenceList[m_SequenceCursor];
        CheckAndStartNewSequence(sequence);
        ProgressSequence(sequence);
    }
}
