using PawBrawl.Match.Bots.Missions.Tutorial;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>What the tutorial may ask of its bot. It patrols, that is it stands and waits, while nothing is asked.</summary>
public sealed class BotFTUEMissionApp(VoduzBotFTUEApp bot) : BotMissionBaseApp(bot,
    new FTUEAttackAppState(bot), new FTUEHarvestAppState(bot), new PatrolAppState(bot), new FTUEImmobileAttackMeleeAppState(bot),
    new FTUEAttackMeleeAppState(bot), new FTUESummonRidevOnceAppState(bot), new FTUEWaitMissionOnce(bot));
