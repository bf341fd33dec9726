using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.Abilities;

/// <summary>
/// On the host: an avatar's ultimate charges by itself while he is on his feet. Whoever has used none late in his first match
/// gets one, so that he knows what it is.
/// </summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Host)]
sealed class UltimateCharger : TQObject
{
    /// <summary>Seconds before the end.</summary>
    const int c_FTUEGiveUltimateAtTime = 70;

    /// <summary>The charge travels in whole ones of these.</summary>
    const float c_Step = 0.01f;

    readonly VoduzNetworker m_Avatar;
    bool m_FTUEUltimateGiven;

    /// <summary>Less than a step, which would be lost: it comes with a later frame, however short the frames are.</summary>
    float m_Rest;

    public UltimateCharger(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnUltimateUse += () => m_FTUEUltimateGiven = true;
    }

    public override void Update()
    {
        base.Update();
        if (m_Avatar.Killed || !m_Avatar.MayAct) return;
        if (!m_FTUEUltimateGiven && PBFTUEManager.IsFirstGameVSBot && NetworkTimer.Instance.Live() is { Time: < c_FTUEGiveUltimateAtTime })
        {
            m_FTUEUltimateGiven = true;
            m_Avatar.FillUtimate();
        }
        var sheet = PBGameplayRSD.Instance;
        m_Rest += (sheet.Ultimate_ChargePerSecond + (m_Avatar.EngagedInCombat ? sheet.Ultimate_ChargeWhenFighterEngaged : 0)) * World.Clock.Delta;
        float gained = MathF.Round(m_Rest / c_Step) * c_Step;
        m_Rest -= gained;
        m_Avatar.UltimateChargeDuration += gained;
    }
}
