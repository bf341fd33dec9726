/*
 * Holds a fighter in place by switching its movement off, while it stays free to act. Enter
 * remembers the place and Update compares it with the present one; more than 1.5 units between
 * them ends the control through StopAllControl. Exit gives movement back and replaces the looping
 * effect with a closing one.
 */
using System.Numerics;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States;

/// <summary>Fights on but cannot walk, until somebody pushes it off its place.</summary>
public sealed class RootState(SpecialStateMachine stateMachine) : BaseSpecialState(EFighterSpecialState.Root, stateMachine)
{
    const float c_DetachRootDistance = 1.5f, c_EndScale = 4;

    Vector3 m_RootPosition;
    FxKey m_RootFX;

    public void DetachRoot() => m_StateMachine.StopAllControl();

    public override void Enter()
    {
        base.Enter();
        m_RootPosition = Fighter.Object.Position;
        SetMoveOff(true);
        // Unlike the loops of ShowOnFighter, this one stays at the remembered place and does not
        // follow the fighter.
        m_RootFX = new FxKey("RootFX", Fighter.UID);
        FXNetworkManager.Instance.Live()?.RPC_CreateLoopFX(ENetworkVFX.RootStart, m_RootPosition, m_RootFX.FamilyID, m_RootFX.FXId);
    }

    public override void Update()
    {
        base.Update();
        if (Vector2.Distance(Fighter.Object.Position.XZ(), m_RootPosition.XZ()) > c_DetachRootDistance) DetachRoot();
    }

    public override void Exit()
    {
        base.Exit();
        SetMoveOff(false);
        EndEffect(m_RootFX);
        FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.RootEnd, m_RootPosition, c_EndScale);
    }

    /// <summary>An avatar's player must know too, for he moves it ahead of the host.</summary>
    void SetMoveOff(bool moveOff)
    {
        if (Fighter is VoduzNetworker avatar) avatar.RPC_MoveOFF(moveOff);
        else Navigator?.SetMoveOFF(moveOff);
    }
}
