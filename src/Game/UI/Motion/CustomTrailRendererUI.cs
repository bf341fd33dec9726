using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

/// <summary>Leaves a line behind an element that moves over the screen. At rest it eats its own tail. Waits for its first user.</summary>
public sealed class CustomTrailRendererUI : TQBehaviour
{
    const float c_Still = 0.001f;

    [Setting] float m_Lifetime = 5;
    [Setting] float m_MinimumVertexDistance = 0.1f;
    Polyline m_Line = null!;

    /// <summary>On the screen; the first is always the head.</summary>
    readonly List<Vector3> m_Points = [];
    readonly Queue<double> m_SpawnTimes = new();
    readonly List<Vector2> m_Shown = [];
    Vector3 m_OldPos;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Line = Get<Polyline>()!;
        m_Line.IsValid("CustomTrailRendererUI.m_Line");
        m_OldPos = Object.Position;
        m_Points.Add(m_OldPos);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Line == null) return;
        var head = Object.Position;
        bool isStill = Vector3.DistanceSquared(head, m_OldPos) < c_Still;
        if (m_Points.Count > 1 && (isStill || World.Clock.Time - m_SpawnTimes.Peek() > m_Lifetime))
        {
            m_Points.RemoveAt(m_Points.Count - 1);
            m_SpawnTimes.Dequeue();
        }
        if (m_Points.Count < 2 || Vector3.Distance(head, m_Points[1]) > m_MinimumVertexDistance)
        {
            m_Points.Insert(1, head);
            m_SpawnTimes.Enqueue(World.Clock.Time);
        }
        m_Points[0] = m_OldPos = head;
        Show();
    }

    /// <summary>The line belongs to the moving element, so its points are measured anew in each frame.</summary>
    void Show()
    {
        m_Shown.Clear();
        foreach (var point in m_Points) m_Shown.Add(Object.ToLocal(point).XY());
        m_Line.Points = m_Shown;
    }
}
