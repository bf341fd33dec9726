/*
 * Plays a gesture on an avatar and ends itself. Enter subscribes to the avatar's inputs and
 * damage, freezes the client and sets the trigger; Update watches the Emotes layer and ends the
 * state when the gesture is over, while an input or a hit goes through CancelEmote. Exit lifts the
 * freeze and unsubscribes. EmoteId is read in Enter alone, so a later change has no effect on a
 * running gesture.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Animation;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>An avatar stands and shows a gesture until that ends, its player does something else, or somebody hits it.</summary>
public sealed class EmoteState(VoduzNetworker voduz, FighterStateMachine stateMachine) : BaseFighterState(EFighterState.Emote, stateMachine)
{
    const string c_Layer = "Emotes", c_Cancel = "CancelEmote", c_NotInNames = "Gesture";

    int m_Emote;
    bool m_HasStarted;

    /// <summary>Name of the gesture as an item; to be set before each start.</summary>
    public string EmoteId { get; set; } = "";

    public void CancelEmote()
    {
        if (m_Emote != 0 && voduz.NetworkAnimator is { } animator && animator != null)
        {
            animator.ResetTrigger(m_Emote);
            animator.SetTrigger(c_Cancel);
        }
        EndState();
    }

    public override void Enter()
    {
        base.Enter();
        voduz.OnActionInput += OnActionInput;
        voduz.OnBuddyInput += OnBuddyInput;
        voduz.OnDamaged += OnDamaged;
        voduz.RPC_SetFreezClient(true);
        m_HasStarted = false;
        // One id serves as trigger and as animator state: GestureWave becomes Wave. Without a name
        // it is 0, and Update then never ends the state.
        m_Emote = EmoteId.Length > 0 ? Animator.Id(EmoteId.Replace(c_NotInNames, "", StringComparison.Ordinal)) : 0;
        if (m_Emote == 0 || voduz.NetworkAnimator is not { } animator) return;
        animator.ResetTrigger(c_Cancel);
        animator.SetTrigger(m_Emote);
    }

    public override void Update()
    {
        base.Update();
        if (m_Emote == 0 || voduz.NetworkAnimator.Live()?.Animator is not { } animator) return;
        bool plays = animator.StateId(animator.FindLayer(c_Layer)) == m_Emote;
        // The layer may take a while to reach the gesture, so its absence means the end only after
        // it has been seen once.
        if (m_HasStarted && !plays) EndState();
        m_HasStarted |= plays;
    }

    public override void Exit()
    {
        base.Exit();
        if (voduz.InNetworkPipeline) voduz.RPC_SetFreezClient(false);
        voduz.OnActionInput -= OnActionInput;
        voduz.OnBuddyInput -= OnBuddyInput;
        voduz.OnDamaged -= OnDamaged;
    }

    void OnActionInput(EVoduzActionInput input) => CancelEmote();
    void OnBuddyInput(EUnitType unit) => CancelEmote();
    void OnDamaged(int damage, UnitNetworker? attacker, EDamageSource source) => CancelEmote();
}
