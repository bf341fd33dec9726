using System.Numerics;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Summoning;

/// <summary>
/// On the host: one of the three places for buddies that an avatar has. It calls the buddy, or several of a kind, takes them
/// home and lets them rest. Only one place has its buddies in the field. Whoever is gone, however it came, rests next.
/// </summary>
public sealed partial class BuddyInvoker
{
    /// <summary>Seconds before the end of a match at which all go home.</summary>
    const int c_LastSecond = 1;

    readonly DynamicFSM m_StateMachine = new("BuddyInvoker");
    readonly List<BuddyNetworker> m_CurrentBuddies = [];
    bool m_IsRecalling;

    public BuddyInvoker(BuddySlot buddy, VoduzNetworker voduzMaster, EUnitType unit)
    {
        (Buddy, VoduzMaster, Unit) = (buddy, voduzMaster, unit);
        BuddyData = new PBBuddyData(FriendlyID.Get(buddy.IDBuddy ?? ""));
        if (unit is EUnitType.None or EUnitType.Count) TQLog.Error("BuddyInvoker is setted on EUnitType.None");
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var state in (ReadOnlySpan<BuddyInvokerState>)
            [new BuddyInvokerStateInvocation(this), new BuddyInvokerStateRecall(this), new BuddyInvokerStateCooldown(this), new BuddyInvokerStateKO(this), new BuddyInvokerStateInactive(this)])
            m_StateMachine.RegisterState(state);
        m_StateMachine.SetState(EBuddyInvokerUIState.Invocation);
        m_StateMachine.Update(); // ready at once
        NetworkTimer.Instance.Live()?.AddEventAtTimeLeft(c_LastSecond, InstantRecall);
        voduzMaster.OnKilled += () =>
        {
            if (GoesHomeWithMaster) StartRecalling();
        };
        voduzMaster.OnTeamChanged += ChangeBuddiesTeam;
    }

    /// <summary>What the player shall see of it.</summary>
    public event Action<EBuddyInvokerUIState>? OnViewChange;

    /// <summary>The rules want buddies to leave the field with their master.</summary>
    internal static bool GoesHomeWithMaster => GameRules.Current is { Gameplay.RecallBuddiesAtDeath: true };

    public BuddySlot Buddy { get; }
    public PBBuddyData BuddyData { get; }
    public VoduzNetworker VoduzMaster { get; }
    public EUnitType Unit { get; }

    /// <summary>Those in the field. The last one to leave begins the rest.</summary>
    public IReadOnlyList<BuddyNetworker> CurrentBuddies => m_CurrentBuddies;

    /// <summary>The last time ended in a knock-out, so the rest is longer.</summary>
    public bool BuddyKilled { get; internal set; }

    public BuddyInvokerState? CurrentState => m_StateMachine.TopState as BuddyInvokerState;

    /// <summary>One of them is just arriving: until it is done nobody else can be called.</summary>
    public bool IsEntrySkill => m_CurrentBuddies.Exists(static b => b.IsEntrySkillState);

    /// <summary>The same of another one of its master's.</summary>
    public bool IsJustInvokingAnotherBuddies => Others.Any(static o => o.IsEntrySkill);

    public void ChangeBuddiesTeam(EPawBrawlTeam team) => m_CurrentBuddies.ForEach(b => b.ChangeTeam(team));
    public void SetState(EBuddyInvokerUIState state) => m_StateMachine.ChangeState(state);
    public void ChangeView(EBuddyInvokerUIState state) => OnViewChange?.Invoke(state);

    /// <param name="spawnedBuddy">Who comes.</param>
    /// <param name="onSuccessed">Called before this returns, or the other one.</param>
    public void FireInput(EBuddyInvokerInput input, BuddySlot spawnedBuddy, Vector3 pos, Action? onSuccessed = null, Action? onCancelled = null) =>
        CurrentState?.FireInput(input, spawnedBuddy, pos, onSuccessed, onCancelled);

    public void FireUpdate(float delta)
    {
        m_StateMachine.Update();
        CurrentState?.FireUpdate(delta);
    }

    /// <summary>They walk home. Who lies on the ground is taken there.</summary>
    public void StartRecalling()
    {
        if (m_CurrentBuddies.Count == 0 || m_IsRecalling || IsEntrySkill) return;
        m_IsRecalling = true;
        foreach (var buddy in m_CurrentBuddies.ToArray())
        {
            if (buddy.Killed) ReturnInDeck(buddy, fromKO: true);
            else
            {
                buddy.Mind.OnRecallEnd += () => RecallingBuddyEnd(buddy);
                buddy.Mind.PrepareRecall();
            }
        }
        if (m_CurrentBuddies.Count > 0) SetState(EBuddyInvokerUIState.Inactive);
    }

    /// <summary>They are gone at once, unless one is just arriving or they are on their way.</summary>
    public void InstantRecall()
    {
        if (!m_IsRecalling && !IsEntrySkill) ReturnAll(fromKO: false);
    }

    public void ReturnAllInDeckFromKO() => ReturnAll(fromKO: true);

    /// <param name="factor">Of the rest that is to be over: with 1 it is ready. Does nothing while it does not rest.</param>
    public void SetCooldownProgress(float factor) => (CurrentState as BuddyInvokerStateCooldown)?.SetProgress(factor);

    /// <summary>Called by its state, which tells the player. False when it cannot come now or not there.</summary>
    internal bool InvokeBuddy(BuddySlot spawnedBuddy, Vector3 spawnPosition)
    {
        if (m_CurrentBuddies.Count > 0 || VoduzMaster.Runner == null || IsJustInvokingAnotherBuddies || !InvocationIsValide(VoduzMaster, spawnPosition)) return false;
        BuddyData.GetStats(FriendlyID.Get(spawnedBuddy.IDBuddy ?? ""));
        var places = GetPlaces(spawnPosition, Math.Max(1, BuddyData.BuddyStats?.HordeCount ?? 1));
        if (places.Count == 0 || Template(spawnedBuddy) is not { } template) return false;
        // The others go home only now that the new one is sure to come. That includes those on their way, whose end would
        // take away the new one's passive skill.
        foreach (var other in Others) other.ReturnAll(fromKO: false);
        for (int i = 0; i < places.Count; i++) CreateBuddy(template, spawnedBuddy, places[i], places.Count, i);
        AnalyticsNetworker.LogCount(VoduzMaster, Unit, ECountType.DeployCount, 1, spawnPosition);
        AnalyticsNetworker.StartDuration(VoduzMaster, Unit, EDurationType.ActiveDurationWithDeath);
        AnalyticsNetworker.StartDuration(VoduzMaster, Unit, EDurationType.ActiveDurationWithoutDeath);
        SetState(EBuddyInvokerUIState.Recall);
        return true;
    }
}
