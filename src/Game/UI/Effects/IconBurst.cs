/*
 * Emit creates the icons as children with a random speed, size and spin, and OnUpdate places them
 * by the time since then until the duration is over. Clear removes them at the end, before a new
 * burst and when the component is disabled.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Throws a handful of icons up, which spin, fall and fade. Only to look at.</summary>
public sealed class IconBurst : TQBehaviour
{
    const float c_Gravity = 1100, c_Spin = 400, c_Solid = 0.6f, c_Slowest = 0.5f;

    readonly List<(Image Icon, Vector2 Speed, float Spin)> m_Icons = [];
    [Setting] string m_Icon = "";
    [Setting] int m_Count = 10;
    [Setting] float m_Size = 28;
    [Setting] float m_Speed = 420;
    [Setting] float m_Duration = 0.8f;
    float m_Time;

    public void Emit()
    {
        Clear();
        m_Time = 0;
        // With 10 icons each has a slice of 18 degrees in the upper half circle; the first flies
        // between 3.6 and 14.4 degrees.
        for (int i = 0; i < m_Count; i++)
        {
            // Fanned out evenly, or a few would fly as one.
            var (sin, cos) = MathF.SinCos(MathF.PI * (i + Lehmer.Range(0.2f, 0.8f)) / m_Count);
            var icon = new SceneObject(m_Icon, Object);
            icon.Add<Area>(a => (a.At, a.OutOfLayout) = (EAnchor.Center, true)).SetSize(new(m_Size * Lehmer.Range(0.7f, 1f)));
            m_Icons.Add((icon.Add<Image>(image => (image.Icon, image.CatchesPointer) = (m_Icon, false)), new Vector2(cos, sin) * m_Speed * Lehmer.Range(c_Slowest, 1f), Lehmer.Range(-c_Spin, c_Spin)));
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Icons.Count == 0) return;
        m_Time += World.Clock.RealDelta;
        if (m_Time >= m_Duration)
        {
            Clear();
            return;
        }
        // Solid for the first 0.6 of the duration, then fading evenly: of 0.8 seconds, alpha is 1
        // until 0.48, 0.5 at 0.64 and 0 at the end.
        float alpha = Math.Clamp((1 - m_Time / m_Duration) / (1 - c_Solid), 0, 1);
        foreach (var (icon, speed, spin) in m_Icons)
        {
            // Worked out from the whole time and not added up, so the frame rate doesn't change
            // the path.
            icon.Area.AnchoredPosition = speed * m_Time - new Vector2(0, c_Gravity * m_Time * m_Time / 2);
            icon.Object.LocalAngles = new(0, 0, spin * m_Time);
            icon.Color = Color.White.Faded(alpha);
        }
    }

    protected override void OnDisabled() => Clear();

    void Clear()
    {
        foreach (var (icon, _, _) in m_Icons) icon.Live()?.Object.Destroy();
        m_Icons.Clear();
    }
}
