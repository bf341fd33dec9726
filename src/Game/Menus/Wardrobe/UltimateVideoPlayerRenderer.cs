/*
 * Shows the ultimate given by UltimateID as a film or a still picture. OnSetRoot chooses by device
 * and fills only one of m_VideoPlayer and m_Image, so UpdateVideo serves whichever is set. A film
 * is prepared first and starts in OnPrepareDone; a picture is set at once and fades in a frame
 * later.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Films;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Wardrobe;

/// <summary>Shows an ultimate: its film on devices that show films well, else its picture.</summary>
public sealed class UltimateVideoPlayerRenderer : StateRenderer
{
    const string c_FadingPreview = "FadingPreview", c_UltimateVideoPath = "Ultimates/{0}";

    VideoPlayerSelector? m_VideoPlayer;
    Image? m_Image;

    [NotSetting]
    public FriendlyID? UltimateID
    {
        get;
        set
        {
            // Setting the same ID again restarts the film. An ID set before OnSetRoot is only
            // kept, and nothing shows until UpdateVideo is called again.
            field = value;
            UpdateVideo();
        }
    }

    public void UpdateVideo()
    {
        if (UltimateID == null) return;
        if (m_VideoPlayer != null)
        {
            m_VideoPlayer.StopVx(); // it begins anew each time it is looked at
            m_VideoPlayer.PrepareVideo(string.Format(c_UltimateVideoPath, UltimateID));
        }
        if (m_Image == null || MainLobbyHelper.GetUltimateImage(UltimateID) is not { } picture) return;
        m_Image.Sprite = picture;
        // The root may be gone a frame later, hence Live at the time of the call.
        CoroutineManager.DelayOneFrame(() => AnimActivator.PlayAnimations(Root.Live(), c_FadingPreview));
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        if (Main.IsArtifactDeviceDetected)
        {
            m_Image = Root!.Find("Picture")?.Get<Image>();
            return;
        }
        if (!FindComponent(out VideoPlayerSelector film, "VideoPlayer", setActive: true)) return;
        m_VideoPlayer = film;
        film.InitVx();
        film.OnPrepareDone += OnPrepareDone;
    }

    void OnPrepareDone()
    {
        AnimActivator.PlayAnimations(Root.Live(), c_FadingPreview);
        m_VideoPlayer.Live()?.StartVx();
    }
}
