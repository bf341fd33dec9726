using PawBrawl.App.Boot;
using PawBrawl.UI.Films;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Start;

/// <summary>On devices that show films well, a trailer comes first, then the title before a moving picture.</summary>
public sealed partial class TitleMenuState
{
    VideoPlayerSelector? m_VideoPlayerMenuIntro, m_VideoPlayerTrailer;

    /// <summary>False when the still title has to do.</summary>
    bool PrepareFilms()
    {
        var loop = FindFilm("Loop");
        m_VideoPlayerMenuIntro = FindFilm("Intro");
        m_VideoPlayerTrailer = FindFilm("Trailer");
        if (Main.IsArtifactDeviceDetected || m_VideoPlayerTrailer == null) return false;
        if (m_VideoPlayerMenuIntro != null)
        {
            if (loop != null) m_VideoPlayerMenuIntro.OnEnded += () => loop.StartVx(true);
            m_VideoPlayerTrailer.OnEnded += SkipTrailer;
        }
        m_VideoPlayerTrailer.OnStarted += () => LockedBlackFadeOut();
        m_VideoPlayerTrailer.StartVx();
        return true;
    }

    VideoPlayerSelector? FindFilm(string which)
    {
        if (!FindGameObject(out var film, "TitleTrailerBackground" + which, setActive: !Main.IsArtifactDeviceDetected) || film.Get<VideoPlayerSelector>() is not { } player) return null;
        if (Main.IsArtifactDeviceDetected) return player;
        player.InitVx();
        player.PrepareVideo();
        return player;
    }

    void SkipTrailer()
    {
        if (m_VideoPlayerTrailer.Live() is { } trailer)
            AnimActivator.PlayAnimations(m_GuiPrefab, "TrailerPop", onEndAnimation: () =>
            {
                trailer.Object.SetActive(false);
                trailer.StopVx();
            });
        m_VideoPlayerMenuIntro.Live()?.StartVx();
        PopContent();
    }
}
