using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Looks;

/// <summary>
/// On the player's own program: the music follows how much life he has left. The picture's edges pulse with each hit that
/// no shield takes, and all the time while there is little left.
/// </summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Player)]
sealed class OwnHealth : TQObject
{
    /// <summary>What the music hears of it changes by so much a second.</summary>
    const float c_ProgressiveHealthRatioSpeed = 1;
    const string c_PlayerHealth = "PlayerHealth";

    readonly VoduzNetworker m_Avatar;
    float m_ProgressiveHealthRatio;
    bool m_HasLowHealth;

    public OwnHealth(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        OnLowHealthEnter += static () => Edges.Live()?.StartFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette, isLooping: true);
        OnLowHealthExit += static () => Edges.Live()?.StopFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette);
        avatar.OnDamaged += (_, _, _) =>
        {
            if (!avatar.Killed && avatar.Shield <= 0) Edges.Live()?.StartFullScreenPRFAnimOnce(EFullScreenPRF.SideFadeVignette);
        };
    }

    public event Action? OnLowHealthEnter, OnLowHealthExit;

    static RendererFeaturesManager? Edges => RendererFeaturesManager.IsInstanciated ? RendererFeaturesManager.Instance : null;

    public override void Update()
    {
        base.Update();
        TellMusic();
        bool isLow = !m_Avatar.Killed && m_Avatar.Life <= m_Avatar.LifeMax * PBGameplayRSD.Instance.VoduzLowHealth;
        if (isLow == m_HasLowHealth) return;
        m_HasLowHealth = isLow;
        (isLow ? OnLowHealthEnter : OnLowHealthExit)?.Invoke();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_HasLowHealth) OnLowHealthExit?.Invoke();
    }

    /// <summary>Not after the whistle: what is played then is about the match, not about him.</summary>
    void TellMusic()
    {
        if (m_Avatar.LifeMax <= 0 || MatchCourse.IsGameOver) return;
        float ratio = Math.Clamp(m_Avatar.GetLifeFillAmount(), 0, 1), step = c_ProgressiveHealthRatioSpeed * World.Clock.Delta;
        if (ratio == m_ProgressiveHealthRatio || !FmodAudioPlayer.IsInstanciated) return;
        m_ProgressiveHealthRatio += Math.Clamp(ratio - m_ProgressiveHealthRatio, -step, step);
        FmodAudioPlayer.Instance.SendMusicParameter(c_PlayerHealth, m_ProgressiveHealthRatio);
    }
}
