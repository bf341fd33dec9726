using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input.SixAxis;

/// <summary>
/// Moves and turns its object as a pad in the player's hand moves. While L is held it moves along its own axes. Waits for its
/// first user.
/// </summary>
public sealed class IntegratedVirtualSixAxis : TQBehaviour
{
    [Setting] EHandleType m_Handle;
    [Setting] int m_PlayerIdx;

    Vector3 m_Velocity;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Object.Rotation = GamepadController.GetSixAxisRotation(m_Handle, m_PlayerIdx);
        bool isLocal = World.Loop.TryGet<InputDevices>() is { } input && input.IsHeld(EKey.L);
        Object.Position += GamepadController.GetPositionOffset(ref m_Velocity, m_Handle, m_PlayerIdx, isLocal);
    }
}
