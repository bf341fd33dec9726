using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Looks;

/// <summary>Surrounds its object with copies, each a little larger and farther on than the one before. Waits for its first user.</summary>
public sealed class ObjectCloner : TQBehaviour
{
    [Setting] int m_Count = 20;
    [Setting] Vector3 m_Size = new(0.5f, 0.5f, 1.5f);
    [Setting] Vector3 m_Position = new(0, 0, -0.75f);
    [Setting] EEasing m_Curve;
    [Setting] bool m_Copy;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Copy)
        {
            Destroy();
            return;
        }
        m_Copy = true;
        for (int i = 0; i < m_Count; i++) Clone(m_Curve.At(i / (float)m_Count));
    }

    void Clone(float t)
    {
        var clone = Object.Copy(Object.Parent);
        clone.LocalRotation = Quaternion.Identity;
        clone.Scale = Object.Scale + t * m_Size;
        clone.Position = Object.Position;
        clone.LocalPosition += t * m_Position;
    }
}
