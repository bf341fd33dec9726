/*
 * Drives the FilmPlayer on the same object in milliseconds and turns its events into callbacks.
 * InitVx must come first, as the rest goes through the player it finds or adds. PrepareVideo
 * subscribes and names the film, while StartVx merely begins a routine that waits for the film and
 * for a pending seek, so it may directly follow PrepareVideo. StopVx ends the film, the waiting
 * routines and the subscriptions; the next PrepareVideo subscribes anew.
 */
using System.Collections;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Films;

/// <summary>The player over the film player beside it.</summary>
public sealed class VideoPlayerEngine : VideoPlayer
{
    const string c_Folder = "UI/Films/";
    const float c_Millisecond = 1000;
    const int c_SyncToleranceMsLow = 50, c_SyncToleranceMsHigh = 150;

    FilmPlayer m_Video = null!;
    bool m_IsSeeking, m_IsListening;

    public bool IsStarted { get; private set; }

    [NotSetting] public override TargetTexture? VideoTexture { get => m_Video.TargetTexture; set => m_Video.TargetTexture = value; }

    public int Width => m_Video.Width;
    public int Height => m_Video.Height;

    public override void InitVx() => m_Video = Object.GetOrAdd<FilmPlayer>();

    public override void PrepareVideo(string filename = "", uint startTime = 0)
    {
        Listen(true);
        m_Video.IsLooping = IsLooping;
        m_Video.Url = c_Folder + (filename.Length > 0 ? filename : Filename);
        m_Video.Prepare();
        // Early enough although Prepare was called: the film is loaded in a later update, and
        // HearPrepared reads the value only then.
        seekTime = startTime;
        VideoTexture.Live()?.Clear(backgroundColor);
    }

    public override void StartVx(bool? loop = null)
    {
        m_Video.IsLooping = loop ?? IsLooping;
        ResumeVx();
    }

    public override void PauseVx() => m_Video.Pause();
    public override void ResumeVx() => StartRoutine(PlayWhenReady());

    public override void StopVx()
    {
        m_Video.Stop();
        IsStarted = m_IsSeeking = false;
        World.Routines.StopAll(this);
        VideoTexture.Live()?.Clear(backgroundColor);
        Listen(false);
    }

    public override uint GetPositionMs() => (uint)(m_Video.Time * c_Millisecond);

    public override void SetPositionMs(uint position, bool pauseAfter = false)
    {
        // A seek to 0 holds nothing up. Any other position keeps IsReady false and PlayWhenReady
        // waiting until HearSeek.
        m_IsSeeking = position != 0;
        m_Video.Time = position / c_Millisecond;
    }

    /// <summary>
    /// 300 frames at 60 a second give 5000. Before the film is prepared the rate is 0, and so is
    /// the answer.
    /// </summary>
    public override uint GetDurationMs() => m_Video.FrameRate > 0 ? (uint)(m_Video.FrameCount / m_Video.FrameRate * c_Millisecond) : 0;
    /// <summary>
    /// A paused film is not ready, so CheckSync leaves it alone while it waits for the clock.
    /// </summary>
    public override bool IsReady() => m_Video.IsPrepared && !m_IsSeeking && !m_Video.IsPaused;
    public override bool IsPlaying() => m_Video.IsPlaying;

    public override long CheckSync(uint timeMs)
    {
        if (!IsReady()) return 0;
        // Signed, since the film may be ahead. At clock 1000, a film at 800 is 200 behind, which
        // is returned; one at 900 is left alone; one at 1100 gives -100 and pauses for 0.1
        // seconds.
        long behind = timeMs - (long)GetPositionMs();
        if (behind > c_SyncToleranceMsHigh) return behind;
        if (behind < -c_SyncToleranceMsLow && IsPlaying())
        {
            m_Video.Pause();
            CoroutineManager.Delay(-behind / c_Millisecond, () => { if (m_Video != null) m_Video.Play(); });
        }
        return 0;
    }

    IEnumerator PlayWhenReady()
    {
        while (!m_Video.IsPrepared || m_Video.IsPlaying || m_IsSeeking) yield return null;
        m_Video.Play();
    }

    void Listen(bool on)
    {
        // PrepareVideo may be called repeatedly; subscribing twice would run each handler twice.
        if (on == m_IsListening) return;
        m_IsListening = on;
        if (on)
        {
            m_Video.SeekCompleted += HearSeek;
            m_Video.ErrorReceived += HearError;
            m_Video.PrepareCompleted += HearPrepared;
            m_Video.Started += HearStarted;
            m_Video.LoopPointReached += HearEnd;
            return;
        }
        m_Video.SeekCompleted -= HearSeek;
        m_Video.ErrorReceived -= HearError;
        m_Video.PrepareCompleted -= HearPrepared;
        m_Video.Started -= HearStarted;
        m_Video.LoopPointReached -= HearEnd;
    }

    void HearSeek() => m_IsSeeking = false;
    void HearError(string message) => TQLog.Error($"VideoPlayer({Name}) Error=>\"{message}\"", this);
    void HearEnd() => OnEnded?.Invoke();

    void HearPrepared()
    {
        // Sought before the callback, so that GetPositionMs already gives the starting point
        // there.
        if (seekTime != 0) SetPositionMs(seekTime);
        OnPrepareDone?.Invoke();
    }

    void HearStarted()
    {
        IsStarted = true;
        OnStarted?.Invoke();
    }
}
