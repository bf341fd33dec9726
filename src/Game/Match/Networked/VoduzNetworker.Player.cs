using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Skills;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Networked;

/// <summary>What only its own player sees.</summary>
public sealed partial class VoduzNetworker
{
    const float c_UltimateShot = 1.5f;

    /// <summary>What the music hears of it changes by so much a second.</summary>
    const float c_ProgressiveHealthRatioSpeed = 1;
    const string c_PlayerHealth = "PlayerHealth";

    float m_ProgressiveHealthRatio;
    bool m_HasLowHealth;

    public event Action? OnLowHealthEnter, OnLowHealthExit;

    protected override void UpdateInput()
    {
        base.UpdateInput();
        TellMusic();
        bool isLow = Life <= LifeMax * PBGameplayRSD.Instance.VoduzLowHealth;
        if (isLow == m_HasLowHealth) return;
        m_HasLowHealth = isLow;
        (isLow ? OnLowHealthEnter : OnLowHealthExit)?.Invoke();
    }

    /// <summary>Fights outside of a match bring cameras of their own.</summary>
    void FocusCamera()
    {
        if (CameraManager.HasShot(ECameraType.PawBrawlVoduz)) VoduzManager.SetCameraFocus();
    }

    void TellMusic()
    {
        float ratio = Math.Clamp(GetLifeFillAmount(), 0, 1), step = c_ProgressiveHealthRatioSpeed * World.Clock.Delta;
        if (ratio == m_ProgressiveHealthRatio || !FmodAudioPlayer.IsInstanciated) return;
        m_ProgressiveHealthRatio += Math.Clamp(ratio - m_ProgressiveHealthRatio, -step, step);
        FmodAudioPlayer.Instance.SendMusicParameter(c_PlayerHealth, m_ProgressiveHealthRatio);
    }

    /// <summary>The picture's edges pulse with each hit that no shield takes, and all the time while there is little life left.</summary>
    void ShowHealthAtEdges()
    {
        OnLowHealthEnter += static () => Edges.Live()?.StartFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette, isLooping: true);
        OnLowHealthExit += static () => Edges.Live()?.StopFullScreenPRFAnim(EFullScreenPRF.SideFadeVignette);
        OnDamaged += OnDamageReceived;
    }

    void OnDamageReceived(int damage, UnitNetworker? attacker, EDamageSource source)
    {
        if (!Killed && Shield <= 0) Edges.Live()?.StartFullScreenPRFAnimOnce(EFullScreenPRF.SideFadeVignette);
    }

    void ReceiveOnCrunchTime() => Edges.Live()?.StartFullScreenPRFAnim(EFullScreenPRF.CrunchTimeVignette, isLooping: true);

    void ReceiveCameraUltimate()
    {
        CameraManager.SwapCamera(ECameraType.PawBrawlVoduzUltimate, null, VoduzManager.CameraTarget, cut: false);
        CoroutineManager.Delay(c_UltimateShot, () =>
        {
            if (IsMainPlayerSet && !MainPlayer.Killed) VoduzManager.SetCameraFocus();
        }, VoduzManager);
    }

    static RendererFeaturesManager? Edges => RendererFeaturesManager.IsInstanciated ? RendererFeaturesManager.Instance : null;
}
