/*
 * Runs a film scene as if it were a video clip, driven by the frame update. Prepare and the Time
 * setter only raise flags; OnUpdate acts on them in a fixed order: load the scene, report a seek,
 * advance the clock. A loaded scene lies inactive until Play switches it on, and Pause switches it
 * off again. Stop destroys the scene and resets the state, after which Prepare is needed before
 * Play does anything.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Films;

/// <summary>Plays one film into a picture, in real time. What it tells comes in later frames, as from a decoder.</summary>
public sealed class FilmPlayer : Component
{
    const float c_Far = -700, c_Apart = 60;

    /// <summary>
    /// Shared by all players and raised by each successful load, so that films shown together get
    /// different places.
    /// </summary>
    static int s_Stages;

    Film? m_Film;
    Camera? m_Camera;
    bool m_IsPreparing, m_IsSeeking;
    float m_Time;
    string m_Loaded = "";

    public event Action? PrepareCompleted;
    public event Action? Started;
    public event Action? SeekCompleted;

    /// <summary>The end of each pass.</summary>
    public event Action? LoopPointReached;
    public event Action<string>? ErrorReceived;

    /// <summary>The film's address in the content.</summary>
    public string Url { get; set; } = "";
    public bool IsLooping { get; set; }

    public bool IsPrepared => m_Film != null;
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    public int Width => m_Film != null ? (int)m_Film.Resolution.X : 0;
    public int Height => m_Film != null ? (int)m_Film.Resolution.Y : 0;
    public float FrameRate => m_Film != null ? m_Film.FrameRate : 0;
    public float FrameCount => m_Film != null ? m_Film.Seconds * m_Film.FrameRate : 0;

    [NotSetting]
    public TargetTexture? TargetTexture
    {
        get;
        set
        {
            field = value;
            if (m_Camera != null) m_Camera.Target = value;
        }
    }

    /// <summary>Seconds. The scene goes on as it is; only the clock jumps.</summary>
    [NotSetting]
    public float Time
    {
        get => m_Time;
        // Without a film the value is clamped to 0, so a starting point can only be set after the
        // film is prepared. With a film of 5 seconds, 7 becomes 5. SeekCompleted follows in the
        // next update either way.
        set => (m_Time, m_IsSeeking) = (Math.Clamp(value, 0, m_Film != null ? m_Film.Seconds : 0), true);
    }

    /// <summary>Does nothing when it has the film already; another one ends.</summary>
    public void Prepare()
    {
        // No PrepareCompleted follows here, as nothing is loaded.
        if (IsPrepared && Url == m_Loaded) return;
        Stop();
        m_IsPreparing = true;
    }

    public void Play()
    {
        if (m_Film == null || IsPlaying) return;
        // Going on after a pause is no new start, so Started stays silent then.
        bool isFirst = !IsPaused;
        (IsPlaying, IsPaused) = (true, false);
        m_Film.Object.SetActive(true);
        if (isFirst) Started?.Invoke();
    }

    /// <summary>The last picture stays.</summary>
    public void Pause()
    {
        if (!IsPlaying) return;
        (IsPlaying, IsPaused) = (false, true);
        m_Film.Live()?.Object.SetActive(false);
    }

    public void Stop()
    {
        (IsPlaying, IsPaused, m_IsPreparing, m_Time) = (false, false, false, 0);
        m_Film.Live()?.Object.Destroy();
        (m_Film, m_Camera) = (null, null);
    }

    protected override void OnUpdate()
    {
        if (m_IsPreparing) Load();
        if (m_IsSeeking)
        {
            m_IsSeeking = false;
            SeekCompleted?.Invoke();
        }
        if (!IsPlaying || m_Film == null) return;
        m_Time += World.Clock.RealDelta;
        if (m_Time < m_Film.Seconds) return;
        // The overshoot is kept: 5.02 in a film of 5 seconds goes on at 0.02. A film without
        // length takes the other branch, because a remainder by 0 is not a number.
        if (IsLooping && m_Film.Seconds > 0) m_Time %= m_Film.Seconds;
        else
        {
            m_Time = m_Film.Seconds;
            Pause();
            // Pause has just marked the film as paused. One that ended is not, and the next Play
            // raises Started again.
            IsPaused = false;
        }
        LoopPointReached?.Invoke();
    }

    protected override void OnDestroyed() => Stop();

    void Load()
    {
        (m_IsPreparing, m_Loaded) = (false, Url);
        var stage = World.Assets.Load<SceneObject>(Url)?.Copy();
        m_Film = stage.Live()?.Get<Film>();
        m_Camera = stage.Live()?.GetBelow<Camera>();
        // Scene, film and camera are all needed. A half-usable copy is destroyed and IsPrepared
        // stays false.
        if (stage == null || m_Film == null || m_Camera == null)
        {
            stage.Live()?.Destroy();
            m_Film = null;
            ErrorReceived?.Invoke($"There is no film '{Url}'.");
            return;
        }
        // Sixteen places in a row, x from 0 to 900; the seventeenth load takes the first place
        // again.
        stage.Position = new Vector3(c_Apart * (s_Stages++ % 16), c_Far, 0);
        m_Camera.Target = TargetTexture;
        stage.SetActive(false);
        PrepareCompleted?.Invoke();
    }
}
