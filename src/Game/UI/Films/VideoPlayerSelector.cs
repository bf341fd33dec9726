/*
 * Adds a VideoPlayerEngine to its own object, hands it the settings and forwards calls to it.
 * Until InitVx has run, forwarded calls do nothing and queries answer 0 or false. The picture is
 * joined up only when the film is prepared: Show then provides a texture of the film's size, gives
 * it to the engine and the raw image, and passes OnPrepareDone on.
 */
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Films;

/// <summary>What screens hold: makes the player that works here and shows its picture on the raw image beside it.</summary>
public sealed class VideoPlayerSelector : VideoPlayer
{
    [Setting] bool m_PlayOnAwake;
    VideoPlayerEngine? m_VideoP;
    TargetTexture? m_RenderTexture;
    RawImage? m_RawImg;

    [NotSetting]
    public override TargetTexture? VideoTexture
    {
        get => m_VideoP.Live()?.VideoTexture;
        set { if (m_VideoP != null) m_VideoP.VideoTexture = value; }
    }

    public override void InitVx()
    {
        // The settings below are copied once; later changes to them here do not reach the engine.
        if (m_VideoP != null) return;
        m_VideoP = Object.GetOrAdd<VideoPlayerEngine>();
        (m_VideoP.Filename, m_VideoP.AudioFilename, m_VideoP.IsLooping, m_VideoP.volume, m_VideoP.backgroundColor) = (Filename, AudioFilename, IsLooping, volume, backgroundColor);
        m_RawImg = Get<RawImage>();
        // Plain background until Show puts the picture in and turns the colour white.
        if (m_RawImg != null) m_RawImg.Color = backgroundColor;
        m_VideoP.InitVx();
        m_VideoP.OnPrepareDone = Show;
        // The callback is looked up when the film starts, so one assigned after InitVx is called
        // too.
        m_VideoP.OnStarted = () => OnStarted?.Invoke();
        m_VideoP.OnEnded = () => OnEnded?.Invoke();
    }

    public override void PrepareVideo(string filename = "", uint startTime = 0) => m_VideoP.Live()?.PrepareVideo(filename, startTime);
    public override void StartVx(bool? loop = null) => m_VideoP.Live()?.StartVx(loop);
    public override long CheckSync(uint timeMs) => m_VideoP.Live()?.CheckSync(timeMs) ?? 0;
    public override bool IsReady() => m_VideoP.Live()?.IsReady() ?? false;
    public override void PauseVx() => m_VideoP.Live()?.PauseVx();
    public override void ResumeVx() => m_VideoP.Live()?.ResumeVx();
    public override void StopVx() => m_VideoP.Live()?.StopVx();
    public override uint GetPositionMs() => m_VideoP.Live()?.GetPositionMs() ?? 0;
    public override void SetPositionMs(uint position, bool pauseAfter = false) => m_VideoP.Live()?.SetPositionMs(position, pauseAfter);
    public override uint GetDurationMs() => m_VideoP.Live()?.GetDurationMs() ?? 0;
    public override bool IsPlaying() => m_VideoP.Live()?.IsPlaying() ?? false;

    protected override void OnCreate()
    {
        if (!m_PlayOnAwake) return;
        InitVx();
        PrepareVideo();
        StartVx();
    }

    /// <summary>
    /// The texture is made here and outlives StopVx, so it is released with this component.
    /// </summary>
    protected override void OnDestroyed() => m_RenderTexture.Live()?.Release();

    void Show()
    {
        // The size is known only now, as Width and Height are 0 before the film is prepared. A
        // living texture is used again and fitted to the new film.
        m_RenderTexture = m_RenderTexture.Live() ?? new TargetTexture(m_VideoP!.Width, m_VideoP.Height);
        ExtensionMethods.SetSize(ref m_RenderTexture, m_VideoP!.Width, m_VideoP.Height);
        m_RenderTexture.Clear(backgroundColor);
        m_VideoP.VideoTexture = m_RenderTexture;
        if (m_RawImg != null) (m_RawImg.Texture, m_RawImg.Color) = (m_RenderTexture, Color.White);
        OnPrepareDone?.Invoke();
    }
}
