using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Bots.Brain;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Mines, and leaves when it gets hot or nothing is left.</summary>
public sealed class HarvestAppState : BotMissionState
{
    const float c_StaysHot = 2;

    CrystalBaseNetworker? m_Deposit;

    public HarvestAppState(VoduzBotApp bot) : base(bot, EBotMissionState.Harvest,
        new GoToProximityActionState(bot), new SpawnHarvestBuddyActionState(bot), new BotHarvestActionState(bot), new WaitCooldownActionState(bot))
    {
        Blackboard.OnVoduzOpponentEnterSight += AbortMission;
        Blackboard.OnBuddyOpponentEnterSight += AbortMission;
        Blackboard.OnBeingDamage += AbortMission;
        Blackboard.OnCrystalDespawn += deposit => { if (deposit == m_Deposit) AbortMission(); };
    }

    /// <summary>Nobody goes on mining while he is being hit.</summary>
    public override bool CanMissionBeSelected() => BotCrystalBrain.IsThereAvailableCrystal()
        && (Blackboard.OpponentsInSight.Count == 0 || World.Clock.SinceSceneLoad > Blackboard.HitAt + c_StaysHot);

    protected override bool InitBlackboardMembers() => GoTo((m_Deposit = VoduzBotApp.AIBrain.FindCrystalToMine()).Live()?.Object.Position);
}
