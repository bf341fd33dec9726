using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Bots.Brain;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

/// <summary>Mines, at the deposit that the lesson names.</summary>
public sealed class FTUEHarvestAppState : FTUEMissionState
{
    public FTUEHarvestAppState(VoduzBotFTUEApp bot) : base(bot, EBotMissionState.FTUEHarvest,
        new GoToProximityActionState(bot), new BotHarvestActionState(bot), new WaitCooldownActionState(bot))
    {
        Blackboard.OnVoduzOpponentEnterSight += AbortMission;
        Blackboard.OnBuddyOpponentEnterSight += AbortMission;
        Blackboard.OnBeingDamage += AbortMission;
    }

    public override bool CanMissionBeSelected() => base.CanMissionBeSelected() && BotCrystalBrain.IsThereAvailableCrystal();

    /// <summary>Where nothing else is allowed, it is done in any case.</summary>
    public override float Evaluate() => Bot.AvailableMission.Count == 1 ? 1 : base.Evaluate();

    protected override bool InitBlackboardMembers() => GoTo((Bot.CrystalForcedTarget.Live() ?? Bot.AIBrain.FindCrystalToMine()).Live()?.Object.Position);
}
