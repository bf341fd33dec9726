using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>On the player's own program: what the match's camera looks at.</summary>
sealed class OwnCamera
{
    const float c_UltimateShot = 1.5f;

    readonly VoduzNetworker m_Avatar;

    public OwnCamera(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnSpawn += Focus;
        avatar.OnRespawn += Focus;
    }

    public void ShowUltimate()
    {
        CameraManager.SwapCamera(ECameraType.PawBrawlVoduzUltimate, null, m_Avatar.VoduzManager.CameraTarget, cut: false);
        CoroutineManager.Delay(c_UltimateShot, () =>
        {
            if (VoduzNetworker.IsMainPlayerSet && !VoduzNetworker.MainPlayer.Killed) m_Avatar.VoduzManager.SetCameraFocus();
        }, m_Avatar.VoduzManager);
    }

    /// <summary>Fights outside of a match bring cameras of their own.</summary>
    void Focus()
    {
        if (CameraManager.HasShot(ECameraType.PawBrawlVoduz)) m_Avatar.VoduzManager.SetCameraFocus();
    }
}
