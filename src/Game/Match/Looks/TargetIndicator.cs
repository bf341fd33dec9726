using System.Numerics;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>Hovers over whom the player's next blow will go to.</summary>
public sealed class TargetIndicator : TQBehaviour
{
    const float c_TargetVisualElevation = 0.4f;

    /// <summary>The arrow stands over an avatar's name; the ring stays on the ground.</summary>
    const float c_OverName = 0.8f;

    [Setting] Vector3 m_Offset = Vector3.UnitY;
    SceneObject? m_Target;
    float m_Higher;

    /// <summary>None hides it.</summary>
    public void SetTarget(EntityNetworker? entity)
    {
        m_Target = entity != null ? entity.Object : null;
        m_Higher = entity is VoduzNetworker ? c_OverName : 0;
        DisplayTarget(m_Target != null);
    }

    public void DisplayTarget(bool shown)
    {
        if (Object.Active != shown) Object.SetActive(shown);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Offset *= c_TargetVisualElevation;
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (m_Target == null) DisplayTarget(false);
        else Object.Position = m_Target.Position + m_Offset + Vector3.UnitY * m_Higher;
    }
}
