using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.UI.Effects;

/// <summary>The shadow of a model on the ground, fading from one colour to another.</summary>
public class DecalShadow : TQBehaviour
{
    const string c_Color = "_BaseColor";

    Color m_StartColor, m_EndColor;

    /// <summary>On the same object; none when it is missing.</summary>
    protected DecalProjector? Decal { get; private set; }

    public void SetStartColor(Color color)
    {
        m_StartColor = color;
        Show(0);
    }

    public void SetEndColor(Color color) => m_EndColor = color;

    /// <param name="seconds">Game time.</param>
    public void StartFade(float seconds)
    {
        if (Decal == null) return;
        var timer = ComponentContainer.AddTQComponent<TQTimer>();
        timer.SetValue = Show;
        timer.OnEnd = () => ComponentContainer.RemoveTQComponent(timer);
        timer.StartTimer(seconds);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Decal = Get<DecalProjector>();
        if (!Decal.IsValid("DecalShadow.DecalProjector")) Enabled = false;
    }

    void Show(float part) => Decal.Live()?.Material.SetColor(c_Color, Color.Lerp(m_StartColor, m_EndColor, part));
}
