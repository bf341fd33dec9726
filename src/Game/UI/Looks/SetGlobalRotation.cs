using System.Numerics;

namespace PawBrawl.UI.Looks;

/// <summary>
/// Turns its object in the world, not against its parent, when it is made. After that it does nothing. Waits for its first
/// user.
/// </summary>
public sealed class SetGlobalRotation : TQBehaviour
{
    [Setting] Vector3 m_GlobalRotation;

    protected override void OnCreate()
    {
        base.OnCreate();
        Object.Rotation = Angles.ToRotation(m_GlobalRotation);
    }
}
