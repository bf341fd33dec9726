/*
 * Remembers one object and turns the body towards it at each FireUpdate, which IA calls after the
 * brain and the movement.
 */
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>Keeps a character turned to something.</summary>
public sealed class IALookAt : TQObject
{
    RigidBodyWrapper? m_RigidBody;
    SceneObject? m_ToLookAt;

    public IALookAt Init(Navigator navigator)
    {
        m_RigidBody = navigator.RigidBody;
        m_RigidBody.IsValid("BuddyIA rigidBody");
        return this;
    }

    public void LookAt(SceneObject toLookAt) => m_ToLookAt = toLookAt;
    public void Stop() => m_ToLookAt = null;

    public void FireUpdate()
    {
        // Without a target the body keeps its facing.
        if (m_ToLookAt != null) m_RigidBody?.Face(m_ToLookAt.Position - m_RigidBody.Position);
    }
}
