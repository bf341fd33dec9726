using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Bots;

/// <summary>On the host: bots steer the avatars of their seats from the start, and those of players who leave.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Host)]
sealed class BotStandIn : TQObject
{
    public BotStandIn(VoduzNetworker avatar)
    {
        avatar.OnPlayerDisconnected += avatar.ReplaceAsBot;
        if (avatar.NetworkPlayerStatus is { IsBot: true } && ServerNetworker.Instance.Live() is { } match) match.OnAllPlayerReady += avatar.SetupBot;
    }
}

public static class BotSteering
{
    extension(VoduzNetworker avatar)
    {
        /// <summary>For the host, once: a bot steers it from now on.</summary>
        public void SetupBot()
        {
            if (avatar == null) return;
            avatar.Object.Name = $"VoduzBot{avatar.UID}{avatar.Team}";
            avatar.VoduzManager.ComponentContainer.AddTQComponent<VoduzBotApp>().SetupVoduzBotApp(avatar);
        }

        /// <summary>For the host: a bot fights on for its player. It keeps score, buddies and place; its player's absence counts against him.</summary>
        public void ReplaceAsBot()
        {
            avatar.ControllerPilot = EPBControllerPilot.InputBot;
            if (avatar.NetworkPlayerStatus is not { IsBot: false } seat) return;
            var preparing = ServerNetworker.Instance.Live() is { IsPreparing: true } match ? match : null;
            seat.HandToBot(isInFight: preparing == null);
            if (preparing == null && BattleSettleState.IsOrdered) BattleSettleState.TellFighters();
            // During the preparation the bot waits until all players see its avatar.
            if (preparing != null) preparing.OnAllPlayerReady += avatar.SetupBot;
            else
            {
                avatar.SetupBot();
                if (MatchmakingData.Enabled && NetworkPlayerStatus.GetAllNetworkPlayerStatus().Any(static other => !other.IsBot))
                    foreach (var bot in VoduzBotBaseApp.Instances) bot.SuitPlayers();
            }
            if (GameplayEventsManager.Instance.Live() is not { } events) return;
            int since = avatar.MatchTime;
            events.OnEndGame += AddAFKTime;

            void AddAFKTime()
            {
                events.OnEndGame -= AddAFKTime;
                avatar.PerformanceTracker?.Add(EPTStat.DurationAFK, avatar.MatchTime - since, reportToVoduzMaster: false);
            }
        }

        /// <summary>Whole seconds since the session began.</summary>
        int MatchTime => (int)(avatar.Runner!.Tick * avatar.Runner.DeltaTime);
    }
}
