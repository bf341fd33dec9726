using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.Data.Loadouts;
using PawBrawl.Online.MetaGames;
using PawBrawl.Tutorials.Adventure;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Tutorials.Lobby;

/// <summary>
/// Some rewards of the side games are explained when they are won for the first time. The explanation follows as soon as the player has seen the
/// reward; whoever wants to go on after that waits for <see cref="OnAllRewardEventDone"/>, which also comes when there is nothing to explain.
/// </summary>
public sealed class FTUERewardFlag
{
    static FTUERewardFlag? s_Instance;

    public static readonly RewardKey FirstBuddy = new(MGRewardSource.BuddyAdventure, "Fluffkin");

    readonly Explanations m_Rewards = new(), m_Features = new();
    PBRewardEarnedManager? m_RewardEarnedManager;

    FTUERewardFlag()
    {
        ExplainReward(FirstBuddy, FluffkinEarnedFromBuddyAdventure);
        ExplainFeature(FirstBuddy, UnlockBuddyForMatches);
        MGGraphQLRequestsManager.OnMGRewardEarned += OnMGRewardEarned;
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureCloseRewardPopup += FireAllRewardFlag;
    }

    public event Action? OnAllRewardEventDone { add => m_Rewards.Done += value; remove => m_Rewards.Done -= value; }

    /// <summary>The same for new things to do. Waits for its first user.</summary>
    public event Action? OnAllFeatureEventDone { add => m_Features.Done += value; remove => m_Features.Done -= value; }

    public static FTUERewardFlag Instance => s_Instance ?? CreateInstance();

    /// <summary>Replaces the former player's.</summary>
    public static FTUERewardFlag CreateInstance()
    {
        s_Instance?.StopListening();
        return s_Instance = new();
    }

    /// <summary>The player has come to that step of the lobby's tour, or may begin it next.</summary>
    public static bool IsUIStepUnlock(int step) =>
        PBFTUEManager.CurrentStepUI >= step || PBFTUEManager.CurrentStepUI + 1 == step && PBFTUEManager.FTUETypeNotEnded == FTUEType.UI;

    /// <summary>Sets what explains a reward when it is won for the first time. The explanation has to call <see cref="EndARewardFlag"/> at its end.</summary>
    public void ExplainReward(RewardKey key, Action explanation) => m_Rewards.Add(key, explanation);

    /// <summary>The same for a new feature; that explanation has to call <see cref="EndAFeatureFlag"/>.</summary>
    public void ExplainFeature(RewardKey key, Action explanation) => m_Features.Add(key, explanation);

    public void RaiseRewardFlag(RewardKey key) => m_Rewards.Raise(key);
    public void RaiseFeatureFlag(RewardKey key) => m_Features.Raise(key);
    public void FireAllRewardFlag() => m_Rewards.Fire();
    public void FireAllFeatureFlag() => m_Features.Fire();
    public void EndARewardFlag() => m_Rewards.End();
    public void EndAFeatureFlag() => m_Features.End();

    /// <summary>Fluffkin was hurt on its way, and gets well in a team.</summary>
    void FluffkinEarnedFromBuddyAdventure() => Explain(EPBRewardEarnedSubState.Instruction, manager => [new FirstBuddyBuddyAdventure(manager), new EndRewardFlag(manager, this)]);

    /// <summary>The next step of the lobby's tour shows how a buddy comes into the team.</summary>
    void UnlockBuddyForMatches() => Explain(EPBRewardEarnedSubState.End, manager => [new EndFeatureAndUnlockNextUI(manager, this)]);

    /// <summary>Begins as soon as there is a screen on which the doctor can speak.</summary>
    void Explain(EPBRewardEarnedSubState first, Func<PBRewardEarnedManager, PBRewardEarnedSubState[]> steps)
    {
        var manager = m_RewardEarnedManager = m_RewardEarnedManager.Live() ?? PBFTUEManager.InstantiateFTUERewardEarnedManager();
        CoroutineManager.DelayUntil(() => manager.MenuState.InstructionRenderer != null, () => manager.SetState(steps(manager), first), manager);
    }

    void OnMGRewardEarned(MGRewardSource source, List<InventoryItemData> rewards)
    {
        foreach (var reward in rewards)
            if (reward.FriendlyId is { } id) RaiseRewardFlag(new(source, id));
    }

    void StopListening()
    {
        MGGraphQLRequestsManager.OnMGRewardEarned -= OnMGRewardEarned;
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureCloseRewardPopup -= FireAllRewardFlag;
    }

    sealed class Explanations
    {
        readonly Dictionary<RewardKey, Action> m_Known = [];
        readonly List<Action> m_Raised = [];
        int m_Running;

        public event Action? Done;

        public void Add(RewardKey key, Action explanation) => m_Known[key] = explanation;

        public void Raise(RewardKey key)
        {
            if (m_Known.Remove(key, out var explanation)) m_Raised.Add(explanation);
        }

        public void Fire()
        {
            if (m_Raised.Count == 0)
            {
                Done?.Invoke();
                return;
            }
            var raised = m_Raised.ToArray();
            m_Raised.Clear();
            // Whoever left in the middle of an explanation never heard its end.
            m_Running = raised.Length;
            foreach (var explain in raised) explain();
        }

        public void End()
        {
            m_Running = Math.Max(0, m_Running - 1);
            if (m_Running == 0) Done?.Invoke();
        }
    }
}
