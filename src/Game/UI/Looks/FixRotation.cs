using System.Numerics;

namespace PawBrawl.UI.Looks;

/// <summary>Keeps its object turned the same way in the world, whatever those above it do. Waits for its first user.</summary>
public sealed class FixRotation : TQBehaviour
{
    [Setting] Vector3 m_Rotation;

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Object.Rotation = Angles.ToRotation(m_Rotation);
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        Object.Rotation = Angles.ToRotation(m_Rotation);
    }
}
