using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;

namespace PawBrawl.Match.Units;

/// <summary>On the host: lets an avatar do what its player or bot wants, if it may.</summary>
public sealed class PBVoduzController(VoduzNetworker voduzControlled)
{
    /// <summary>Seconds that a player's attack may come before its time: the line is not even. The next one waits for it.</summary>
    const float c_Tolerance = 0.25f;

    public VoduzNetworker VoduzControlled => voduzControlled;

    /// <summary>Where a bot steers it.</summary>
    public Vector2 MoveInput { get; set; }

    /// <param name="direction">On the ground; zero aims at nobody.</param>
    public void VoduzActionTargeting(Vector2 direction) => voduzControlled.Orders.FireActionTargeting(direction);
    public void VoduzActionReleaseTarget() => voduzControlled.Orders.FireActionReleaseTarget();

    /// <summary>Nothing happens for what has left the arena in this moment.</summary>
    public void VoduzActionTapTarget(EntityNetworker entity)
    {
        if (entity.InNetworkPipeline) voduzControlled.Orders.FireActionTapTarget(entity);
    }

    /// <param name="spawnedBuddy">Who comes; one of the avatar's own team for players.</param>
    /// <param name="onSuccessed">Called at once, or the other one, if the invoker is in a state to answer.</param>
    public void BuddyInvokerInput(EUnitType unit, BuddySlot spawnedBuddy, EBuddyInvokerInput input, Vector3? position = null, Action? onSuccessed = null, Action? onCancelled = null)
    {
        if (voduzControlled is { MayAct: true, Killed: false } && voduzControlled.Buddies.Summoner?.Ask(unit, spawnedBuddy, input, position ?? Vector3.Zero, onSuccessed, onCancelled) == true)
            voduzControlled.Buddies.FireBuddyInput(unit);
    }

    /// <summary>An attack that comes too soon is told back; an ultimate without its charge does nothing.</summary>
    public void VoduzAction(EButtonInput button, EVoduzActionInput input)
    {
        // An action taken while the avatar falls would only be carried out after its return.
        if (!voduzControlled.MayAct || voduzControlled.Life <= 0 || voduzControlled.FighterStateMachine?.IsUnderSkillControl != false || voduzControlled.CooldownController is not { } cooldowns) return;
        bool isBot = voduzControlled.ControllerPilot == EPBControllerPilot.InputBot;
        if (input == EVoduzActionInput.Ultimate)
        {
            if (voduzControlled.UltimateCharge >= voduzControlled.UltimateChargeCost) voduzControlled.Orders.FireActionInput(input);
        }
        else if (cooldowns.IsReady(input, isBot ? 0 : c_Tolerance))
        {
            cooldowns.StartCooldownAfterLast(input);
            voduzControlled.Orders.FireActionInput(input);
        }
        else if (!isBot) voduzControlled.RPC_VoduzActionInputRollback(button, input);
    }
}
