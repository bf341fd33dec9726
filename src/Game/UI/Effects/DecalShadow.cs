using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.UI.Effects;

/// <summary>The shadow of a model on the ground, fading from one colour to another.</summary>
public sealed class DecalShadow : TQBehaviour
{
    const string c_Color = "_BaseColor";

    Color m_StartColor, m_EndColor;
    DecalProjector? m_Decal;

    public void SetStartColor(Color color)
    {
        m_StartColor = color;
        Show(0);
    }

    public void SetEndColor(Color color) => m_EndColor = color;

    /// <param name="seconds">Game time.</param>
    public void StartFade(float seconds)
    {
        var timer = ComponentContainer.AddTQComponent<TQTimer>();
        timer.SetValue = Show;
        timer.OnEnd = () => ComponentContainer.RemoveTQComponent(timer);
        timer.StartTimer(seconds);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Decal = Get<DecalProjector>();
    }

    void Show(float part) => m_Decal.Live()?.Material.SetColor(c_Color, Color.Lerp(m_StartColor, m_EndColor, part));
}
