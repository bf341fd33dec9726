/*
 * Checks when named feedback sequences end and what they leave behind. AddSequence hangs sequences
 * below m_Root, Play starts those called Bump together, and m_Ends counts the end callbacks.
 * FeedbackScale turns the amount it is shown into a scale, so the scale tells how far a sequence
 * has come.
 */
using PawBrawl.UI.Effects;

namespace PawBrawl.Game.Tests.UI;

public sealed class FeedbackTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly SceneObject m_Root = new("Button");
    int m_Ends;

    public void Dispose() => m_Game.Dispose();

    TQFeedbacks AddSequence(string name, float seconds)
    {
        var o = new SceneObject(name, m_Root);
        o.Add<FeedbackScale>(f => f.Duration = seconds);
        return o.Add<TQFeedbacks>();
    }

    void Play(bool mirrored = false) => TQFeedbacks.PlayMultipleFeedbacks(m_Root, ["Bump"], mirrored: mirrored, onEnd: () => m_Ends++);

    [Fact]
    public void The_last_sequence_ends_them_all_also_when_it_is_hidden()
    {
        // Nothing is called Bump yet, so the end is told at once.
        Play();
        Assert.Equal(1, m_Ends);
        AddSequence("Bump", 0.2f);
        var slow = AddSequence("Bump", 5);
        Play();
        m_Game.Seconds(1);
        // The 0.2 second sequence is over, but the one of 5 seconds still holds back the shared
        // end.
        Assert.Equal(1, m_Ends);
        slow.Object.SetActive(false);
        Assert.Equal(2, m_Ends);
        // Hiding takes the sequence to its end: amount 1 gives 1 + 0.2 = 1.2, though only 1 of 5
        // seconds had passed.
        Assert.Equal(1.2f, slow.Object.LocalScale.X, 3);
    }

    [Fact]
    public void A_mirrored_play_turns_a_running_sequence_round()
    {
        var sequence = AddSequence("Bump", 1);
        Play();
        m_Game.Seconds(0.5);
        // Half a second was played, so the way back takes half a second as well: still running
        // after 0.4, done after 0.6. The end of the first play is told too, which makes two.
        Play(mirrored: true);
        m_Game.Seconds(0.4);
        Assert.True(sequence.IsRunning);
        m_Game.Seconds(0.2);
        Assert.Equal((false, 2), (sequence.IsRunning, m_Ends));
        Assert.Equal(1, sequence.Object.LocalScale.X, 3);
    }

    /// <summary>Swells its object, by a fifth where the curve is 1.</summary>
    sealed class FeedbackScale : Feedback
    {
        protected override void Begin() { }
        protected override void Show(float amount) => Object.LocalScale = System.Numerics.Vector3.One * (1 + 0.2f * amount);
    }
}
