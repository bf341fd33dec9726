namespace PawBrawl.Match.Bots.Missions;

/// <summary>What a bot may do in an arena. Of two that look equally good it takes the first.</summary>
public sealed class BotMissionApp(VoduzBotApp bot) : BotMissionBaseApp(bot,
    new HarvestAppState(bot), new AttackAppState(bot), new FleeAppState(bot), new HealthPickUpAppState(bot),
    new PatrolAppState(bot), new CrystalPickUpAppState(bot), new HideInBushAppState(bot), new HelpFriendAppState(bot));
