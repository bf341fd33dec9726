using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Tutorials.Hand;

/// <summary>The streak behind a hand that drags: the faster, the longer.</summary>
public sealed class TutorialHandTrail : TQBehaviour
{
    const int c_AverageNumberOfFrame = 5;
    const float c_SlowestTime = 0.1f, c_FastestPart = 0.25f;

    /// <summary>Of its length at full speed.</summary>
    [Setting] float m_MaxScaleFactor = 1;

    /// <summary>Full speed, in quarters of the screen's height a second.</summary>
    [Setting] float m_MaxSpeedFactor = 1;

    readonly Queue<float> m_Speeds = [];
    Vector2 m_PrevScreenPos;

    Vector2 ScreenPos => CanvasUtility.WorldToScreenPoint(Object.Position).XY();

    public void Clear()
    {
        m_Speeds.Clear();
        m_PrevScreenPos = ScreenPos;
        SetLength(0);
    }

    protected override void OnEnabled() => Clear();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Clock.TimeScale < c_SlowestTime || World.Clock.Delta <= 0 || UserInterface.Current is not { } ui) return;
        var way = ScreenPos - m_PrevScreenPos;
        m_PrevScreenPos += way;
        Object.LocalAngles = Object.LocalAngles with { Z = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI };
        m_Speeds.Enqueue(way.Length() / World.Clock.Delta);
        if (m_Speeds.Count > c_AverageNumberOfFrame) m_Speeds.Dequeue();
        SetLength(m_MaxScaleFactor * TutorialHand.Smooth(m_Speeds.Average() / (m_MaxSpeedFactor * ui.ScreenSize.Y * c_FastestPart)));
    }

    void SetLength(float length) => Object.LocalScale = Object.LocalScale with { X = length };
}
