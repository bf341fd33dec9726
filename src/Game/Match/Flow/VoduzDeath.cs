using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Flow;

/// <summary>On the host: a knock-out, until the avatar is back.</summary>
public sealed class VoduzDeath
{
    readonly VoduzNetworker m_VoduzNetworker;

    public VoduzDeath(VoduzNetworker avatar)
    {
        m_VoduzNetworker = avatar;
        CoroutineManager.Delay(GetRespawnDuration(), Respawn, avatar.VoduzManager);
    }

    /// <summary>Seconds.</summary>
    public static float GetRespawnDuration() =>
        PBGameplayRSD.Instance.VoduzRespawnTime * (GameRules.Current?.Gameplay.RespawnTimeFactor is > 0 and var factor ? factor : 1);

    void Respawn()
    {
        if (PBPlayAppState.Instance is not { IsGameOver: true }) m_VoduzNetworker.Respawn(ArenaSpawner.GetBestRespawn());
    }
}
