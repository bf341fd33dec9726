/*
 * Common ground of the crowd control states that SpecialStateMachine registers. Its ApplyControl
 * first asks GetDuration for the seconds and changes state only if they are long enough; Enter and
 * Exit then raise the matching events on FighterStateMachine. Subclasses start a looping effect
 * with ShowOnFighter, keep the key, and hand it to EndEffect when they exit.
 */
using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Fighters.States;

/// <summary>One kind of crowd control.</summary>
public abstract class BaseSpecialState(EFighterSpecialState type, SpecialStateMachine stateMachine) : FSMState(type)
{
    protected const float c_AboveAnchor = 0.2f;

    protected readonly SpecialStateMachine m_StateMachine = stateMachine;

    protected FighterStateMachine FighterMachine => m_StateMachine.FighterStateMachine;
    protected UnitNetworker Fighter => m_StateMachine.FighterStateMachine.Fighter;
    protected Navigator? Navigator => Fighter.Navigator;

    /// <summary>Seconds that a control's value means.</summary>
    public virtual float GetDuration(float value, Vector3 sourcePosition) => value;

    public override void Enter()
    {
        base.Enter();
        // NormalState comes through here too, with None, which is how listeners of OnSkillControl
        // learn that no control is left.
        FighterMachine.RaiseControl(type);
    }

    public override void Exit()
    {
        base.Exit();
        FighterMachine.RaiseControlEnd(type);
    }

    /// <summary>A lasting effect on the fighter, on every peer.</summary>
    protected FxKey ShowOnFighter(ENetworkVFX fx, ECharacterAnchor anchor, float above = c_AboveAnchor)
    {
        var key = FxKey.New(Fighter.UID);
        FXNetworkManager.Instance.Live()?.RPC_CreateLoopFXParented(fx, Vector3.UnitY * above, key.FamilyID, key.FXId, Fighter.UID, anchor);
        return key;
    }

    /// <summary>
    /// Needs the key the effect was begun with, for its two ids tell which loop to delete.
    /// </summary>
    protected static void EndEffect(FxKey key) => FXNetworkManager.Instance.Live()?.RPC_DeleteLoopFX(key.FamilyID, key.FXId);
}

/// <summary>Under nobody's control.</summary>
public sealed class NormalState(SpecialStateMachine stateMachine) : BaseSpecialState(EFighterSpecialState.None, stateMachine);
