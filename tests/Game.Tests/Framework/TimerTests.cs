/*
 * Checks the time-driven components: timer, heartbeat, shaker and counter. Each test adds one to
 * m_Owner, the container of a Holder in the scene, and lets m_Game run frames of a sixtieth of a
 * second or a chosen length. Results come back through callbacks such as SetValue and OnEnd, which
 * must be set before the component is started.
 */
namespace PawBrawl.Game.Tests.Framework;

public sealed class TimerTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly TQObject m_Owner;

    public TimerTests() => m_Owner = new SceneObject("Owner").Add<Holder>().ComponentContainer;

    public void Dispose() => m_Game.Dispose();

    [Theory]
    [InlineData(ETimerStyle.Linear, true, 0.25f)]
    [InlineData(ETimerStyle.Linear, false, 0.75f)]
    [InlineData(ETimerStyle.Square, true, 1 - 0.75f * 0.75f)]
    [InlineData(ETimerStyle.SmoothStep, false, 0.84375f)]
    public void A_timer_reports_its_curve_and_ends_with_the_last_value(ETimerStyle style, bool grow, float quarter)
    {
        var values = new List<float>();
        float atEnd = -1;
        var timer = m_Owner.AddTQComponent<TQTimer>();
        Assert.False(timer.TQActive);
        (timer.SetValue, timer.OnEnd) = (values.Add, () => atEnd = values[^1]);
        timer.StartTimer(1, style, grow);
        m_Game.Frames(15);
        // 15 frames are a quarter of the second. SmoothStep at 0.25 is 3 * 0.0625 - 2 * 0.015625 =
        // 0.15625, and falling that gives 1 - 0.15625 = 0.84375.
        Assert.Equal(quarter, values[^1], 0.001f);
        // Makes 61 frames in all, one more than a second, so rounding can't leave the timer just
        // short of its end.
        m_Game.Frames(46);
        // OnEnd comes after the last SetValue, which delivers the exact end value and not one
        // close to it.
        Assert.Equal(grow ? 1 : 0, atEnd);
        Assert.False(timer.TQActive);
    }

    [Fact]
    public void A_timer_without_length_ends_at_once_and_long_frames_can_be_capped()
    {
        int ends = 0;
        var timer = m_Owner.AddTQComponent<TQTimer>();
        timer.OnEnd = () => ends++;
        timer.StartTimer(0);
        // A length of 0 calls OnEnd within StartTimer, before any frame.
        Assert.Equal(1, ends);

        timer.MaxDeltaTime = 0.05f;
        timer.StartTimer(0.11f);
        // Refused with an error, while the running timer keeps its length and progress.
        timer.StartTimer();
        // Each frame of 0.2 counts as 0.05 only: two make 0.10, short of 0.11, and the third
        // reaches 0.15.
        for (int i = 0; i < 2; i++) m_Game.Loop.Frame(0.2);
        Assert.Equal(1, ends);
        m_Game.Loop.Frame(0.2);
        Assert.Equal(2, ends);
        timer.StopTimer();
        Assert.Collection(m_Game.TakeErrors(),
            e => Assert.EndsWith("TQTimer.StartTimer() failed - Timer is already running", e),
            e => Assert.EndsWith("TQTimer.StopTimer() failed - Timer is not running", e));
    }

    [Fact]
    public void A_heart_beats_once_more_than_its_loop_count_and_rests_between()
    {
        var values = new List<float>();
        int ends = 0;
        var heart = m_Owner.AddTQComponent<HeartBeat>();
        (heart.SetValue, heart.OnEnd, heart.Loop) = (values.Add, () => ends++, 2);
        Assert.True(heart.StartHeartBeat(0.5f));
        Assert.False(heart.StartHeartBeat());
        // A Loop of 2 means three beats of 0.5, 1.5 seconds in all: not over at 1.2, over at 1.7.
        m_Game.Seconds(1.2);
        Assert.Equal(0, ends);
        m_Game.Seconds(0.5);
        Assert.Equal(1, ends);
        Assert.InRange(values.Max(), 0.95f, 1);
        Assert.Equal(0, values[20], 5); // past the middle of the first cycle
    }

    [Fact]
    public void A_heart_without_length_beats_on()
    {
        int values = 0;
        var heart = m_Owner.AddTQComponent<HeartBeat>();
        heart.SetValue = value =>
        {
            Assert.InRange(value, 0, 1);
            values++;
        };
        heart.StartHeartBeat(0);
        m_Game.Frames(5);
        // Bounds both ways: at least one value per frame, but no endless run of cycles within a
        // frame.
        Assert.InRange(values, 5, 20);
    }

    [Fact]
    public void A_shake_moves_at_its_amplitude_and_settles()
    {
        int ends = 0;
        var shaker = m_Owner.AddTQComponent<TQShaker>();
        shaker.OnShakeEnd = () => ends++;
        shaker.Shake(0.3f, 0.5f);
        float widest = 0;
        // 18 frames cover the 0.3 seconds of the shake; the upper bound is its amplitude of 0.5
        // plus room for rounding.
        for (int i = 0; i < 18; i++)
        {
            m_Game.Frames();
            widest = Math.Max(widest, shaker.Offset.Length());
        }
        Assert.InRange(widest, 0.1f, 0.5001f);
        m_Game.Seconds(1);
        Assert.Equal((1, 0f), (ends, shaker.Offset.Length()));
    }

    [Fact]
    public void A_counter_counts_from_its_attachment()
    {
        float end = 0;
        var counter = m_Owner.AddTQComponent<TQTimeCounter>();
        counter.OnEnd = t => end = t;
        m_Game.Seconds(0.5);
        // Nothing has started the counter; being attached is enough.
        Assert.Equal(0.5f, counter.CurrentTime, 3);
        counter.StartCounter(10);
        m_Game.Seconds(0.5);
        counter.StopCounter();
        m_Game.Seconds(0.5);
        // StartCounter set it to 10 and half a second was added. OnEnd came with StopCounter, so
        // the last half second doesn't count.
        Assert.Equal(10.5f, end, 3);
    }

    sealed class Holder : TQBehaviour;
}
