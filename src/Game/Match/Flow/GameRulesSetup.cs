using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Session;

namespace PawBrawl.Match.Flow;

/// <summary>Finds the match's rules and tells clock, scores and events what they say.</summary>
public static class GameRulesSetup
{
    const int c_Endless = 100000;

    extension(GameRules)
    {
        /// <summary>On every peer, once the host has told which.</summary>
        public static void SetCurrentGameRules(string hash, bool isRetry = false)
        {
            if (hash.Length == 0) return;
            GameRules.Current = Array.Find(GameRules.GetGameRulesTable(), rules => rules.GetGameRulesHash() == hash);
            if (PBPlayFast.Instance.Live() is { ActivateCustomGameRules: true } quick) GameRules.Current = quick.CreateGameRules();
            if (GameRules.Current != null) SetupRules();
            else if (!ClientPlayFabManager.IsTitleDataReady) CoroutineManager.DelayUntil(static () => ClientPlayFabManager.IsTitleDataReady, () => SetCurrentGameRules(hash));
            else if (!isRetry) TryToFixIncorrectGameRules(hash);
            else TQLog.Error("The match's GameRules are not known here");
        }

        /// <summary>They may have been changed since this program read them.</summary>
        static void TryToFixIncorrectGameRules(string hash)
        {
            TQLog.Warning("GameRules have changed since they were read");
            ClientPlayFabManager.TitleDataModule?.Refresh(() => SetCurrentGameRules(hash, isRetry: true), static error => TQLog.Error("The match's GameRules are not known here. " + error.GenerateErrorReport()));
        }

        /// <summary>Tells the others what the rules say.</summary>
        public static void SetupRules()
        {
            if (GameRules.Current is not { } rules) return;
            TQLog.Info($"GameRules :\nName:{rules.Name}\n\n{rules}");
            NetworkTimer.SetGameSessionTimeMax(rules.Time.Activated ? rules.Time.TimeMax : c_Endless);
            if (rules.Goal.Activated) GlobalScoreManager.Instance.Live()?.SetGoalType(rules.Goal.Type);
            GameplayEventsManager.Instance.Live()?.InitEvents();
            // The screen asks for the rules when the player's avatar comes; these have come after it.
            if (VoduzNetworker.IsMainPlayerSet) MatchScreens.Controls?.SetupGameRuleUI();
        }
    }
}
