using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Scrolls a row of copies of one element without an end.</summary>
public sealed class TilingObject : TQBehaviour
{
    /// <summary>Moves along those that are above 0.</summary>
    [Setting] Vector2 m_Axis;

    /// <summary>Units a second.</summary>
    [Setting] float m_Speed = 0.1f;
    [Setting] int m_NbGameObject = 1;
    [Setting] SceneObject? m_Object;

    /// <summary>The room for one copy, where the element itself has no area.</summary>
    [Setting] Vector2 m_Size;

    readonly List<SceneObject> m_TilingObjects = [];
    Vector3 m_StartPos;
    Vector2 m_Boundaries;

    Vector2 Along => new(m_Axis.X > 0 ? 1 : 0, m_Axis.Y > 0 ? 1 : 0);

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Object == null) return;
        var size = (m_Object.Get<Area>()?.Rect.Size ?? m_Size) * Along;
        var half = size / 2 * (m_NbGameObject - 1);
        (m_StartPos, m_Boundaries) = (new(-half, 0), size + half);
        for (int i = 0; i < m_NbGameObject; i++)
        {
            var copy = m_Object.Copy(m_Object.Parent);
            copy.LocalPosition = new(size * i - half, m_Object.LocalPosition.Z);
            m_TilingObjects.Add(copy);
        }
        m_Object.SetActive(false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var step = new Vector3(m_Speed * World.Clock.Delta * Along, 0);
        foreach (var tile in m_TilingObjects)
        {
            if (tile == null) continue;
            var next = tile.LocalPosition + step;
            tile.LocalPosition = next.X > m_Boundaries.X && m_Axis.X > 0 || next.Y > m_Boundaries.Y && m_Axis.Y > 0 ? m_StartPos : next;
        }
    }
}
