using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Control;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>On the player's own program: what the match's camera looks at.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Player)]
sealed class OwnCamera : TQObject
{
    const float c_UltimateShot = 1.5f;

    /// <summary>Units that a runner sees more in front of him than behind; the shot trails by a part of them.</summary>
    const float c_Ahead = 1.7f, c_TurnRate = 3;

    readonly VoduzNetworker m_Avatar;
    Vector2 m_Ahead;
    bool m_SeesEnd;

    public OwnCamera(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnSpawn += () => Focus(cut: true);
        avatar.OnRespawn += () => Focus(cut: false);
        avatar.Charge.OnUltimateShown += ShowUltimate;
    }

    public override void Update()
    {
        base.Update();
        if (MatchCourse.IsGameOver && !m_SeesEnd) ShowEnd();
        var wanted = m_Avatar.Killed || m_Avatar.IsImmobile ? Vector2.Zero : PlayerControls.Move * c_Ahead;
        m_Ahead = Vector2.Lerp(m_Ahead, wanted, Math.Min(1, c_TurnRate * World.Clock.Delta));
        if (m_Avatar.VoduzManager.CameraTarget is { } target && target != m_Avatar.Object) target.Position = m_Avatar.Object.Position + m_Ahead.ToVector3XZ();
    }

    /// <summary>Whoever lies on the ground when the match ends sees who is ahead, not an empty place.</summary>
    void ShowEnd()
    {
        m_SeesEnd = true;
        if (m_Avatar.Killed && VoduzNetworker.Players.Where(static other => !other.Killed).MaxBy(static other => other.CrystalCount) is { } best)
            CameraManager.SwapCamera(ECameraType.PawBrawlVoduz, null, best.Object, cut: true);
    }

    void ShowUltimate()
    {
        CameraManager.SwapCamera(ECameraType.PawBrawlVoduzUltimate, null, m_Avatar.VoduzManager.CameraTarget, cut: false);
        CoroutineManager.Delay(c_UltimateShot, () =>
        {
            if (VoduzNetworker.IsMainPlayerSet && !VoduzNetworker.MainPlayer.Killed) m_Avatar.VoduzManager.SetCameraFocus();
        }, m_Avatar.VoduzManager);
    }

    /// <summary>Fights outside of a match bring cameras of their own.</summary>
    void Focus(bool cut)
    {
        if (CameraManager.HasShot(ECameraType.PawBrawlVoduz)) m_Avatar.VoduzManager.SetCameraFocus(cut);
    }
}
