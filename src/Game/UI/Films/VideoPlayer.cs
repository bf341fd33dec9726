using System.Collections;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.UI.Films;

/// <summary>
/// Plays a short film in a menu: first <see cref="InitVx"/>, then prepare, start and stop. Times are milliseconds.
/// This base shows nothing.
/// </summary>
public class VideoPlayer : Component
{
    /// <summary>Below the folder of all films.</summary>
    public string Filename { get; set; } = "";
    public string AudioFilename { get; set; } = "";
    public bool IsLooping { get; set; }

    /// <summary>Where to begin once it is prepared.</summary>
    [NotSetting] public uint seekTime { get; set; }
    public float volume { get; set; } = 1;
    public Color backgroundColor { get; set; } = Color.Black;

    [NotSetting] public Action? OnPrepareDone { get; set; }
    [NotSetting] public Action? OnStarted { get; set; }

    /// <summary>At the end of each pass.</summary>
    [NotSetting] public Action? OnEnded { get; set; }

    [NotSetting] public virtual TargetTexture? VideoTexture { get => null; set { } }

    public virtual void InitVx() { }

    /// <param name="filename">Nothing takes <see cref="Filename"/>.</param>
    public virtual void PrepareVideo(string filename = "", uint startTime = 0) { }
    public virtual void StartVx(bool? loop = null) { }
    public virtual void UpdateVx() { }

    /// <summary>
    /// Keeps it in step with a clock. Small differences are left alone, one that is ahead waits for the clock; the answer
    /// is 0 unless it is so far behind that the caller must seek.
    /// </summary>
    public virtual long CheckSync(uint timeMs) => 0;

    public virtual bool IsReady() => false;
    public virtual void PauseVx() { }
    public virtual void ResumeVx() { }
    public virtual void StopVx() { }
    public virtual void ShutdownVx() { }
    public virtual uint GetPositionMs() => 0;
    public virtual void SetPositionMs(uint position, bool pauseAfter = false) { }
    public virtual IEnumerator SetPositionMsAsync(uint position, bool pauseAfter = false) { yield break; }
    public virtual uint GetDurationMs() => 0;
    public virtual bool IsPlaying() => false;
}
