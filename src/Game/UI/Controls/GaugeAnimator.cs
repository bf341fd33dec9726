using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>Two fills one over the other; the lower one follows more slowly, so that a loss leaves a short trail.</summary>
public sealed class GaugeAnimator : TQBehaviour
{
    const int c_NbImage = 2;
    const int c_Under = 0, c_Above = 1;

    /// <summary>One fill on its way.</summary>
    struct Layer
    {
        public Image Image;
        public float Duration, From, To, Time;
        public bool IsMoving;
    }

    [Setting] Color m_GaugeColorAbove = Color.White;
    [Setting] Color m_GaugeColorUnder = Color.White;
    [Setting] Slider? m_Slider;
    [Setting] float m_StartFillAmount = -1;
    [Setting] float m_DurationAnimAbove = 0.1f;
    [Setting] float m_DurationAnimUnder = 0.3f;
    [Setting] bool m_UseUnscaledDeltaTime;
    readonly Layer[] m_Layers = new Layer[c_NbImage];
    bool m_IsInitialized;

    [NotSetting] public Action? OnGaugeFull { get; set; }
    [NotSetting] public Action? OnGaugeEmpty { get; set; }

    public void OnSliderValueChanged(float value) => SetFillAmount(value, false);

    /// <summary>Nothing happens while the gauge is hidden.</summary>
    public void SetFillAmount(float fillAmount, bool immediate)
    {
        if (!m_IsInitialized || !Object.ActiveInHierarchy) return;
        m_Layers[c_Under].Image.FillAmount = Math.Max(m_Layers[c_Under].Image.FillAmount, m_Layers[c_Above].Image.FillAmount);
        fillAmount = Math.Clamp(fillAmount, 0, 1);
        for (int i = 0; i < c_NbImage; i++)
        {
            ref var layer = ref m_Layers[i];
            (layer.From, layer.To, layer.Time, layer.IsMoving) = (layer.Image.FillAmount, fillAmount, 0, !immediate);
            if (immediate) layer.Image.FillAmount = fillAmount;
        }
    }

    /// <summary>Builds the two fills now instead of at the first frame.</summary>
    public void ForceInitialization()
    {
        if (m_IsInitialized || Get<Image>() is not { } under) return;
        var copy = Object.Copy(Object);
        foreach (var child in copy.Children.ToArray()) child.DestroyNow();
        copy.Get<GaugeAnimator>()!.DestroyNow();
        copy.Name = $"Above{Name}";
        copy.LocalScale = System.Numerics.Vector3.One;
        var area = copy.Get<Area>()!;
        (area.AnchorMin, area.AnchorMax, area.OffsetMin, area.OffsetMax) = (new(0), new(1), new(0), new(0));
        m_Layers[c_Under] = new Layer { Image = under, Duration = m_DurationAnimUnder };
        m_Layers[c_Above] = new Layer { Image = copy.Get<Image>()!, Duration = m_DurationAnimAbove };
        under.Color = m_GaugeColorUnder;
        if (under.LowerColor != null) under.LowerColor = m_GaugeColorUnder;
        m_Layers[c_Above].Image.Color = m_GaugeColorAbove;
        if (m_StartFillAmount >= 0)
            foreach (var layer in m_Layers) layer.Image.FillAmount = m_StartFillAmount;
        m_IsInitialized = true;
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_Slider != null)
        {
            m_Slider.ShowsFill = false;
            m_Slider.Changed += OnSliderValueChanged;
        }
        ForceInitialization();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!m_IsInitialized) return;
        float dt = m_UseUnscaledDeltaTime ? World.Clock.RealDelta : World.Clock.Delta;
        for (int i = 0; i < c_NbImage; i++)
            if (Advance(ref m_Layers[i], dt) && i == c_Above) Report(m_Layers[i].To);
    }

    /// <summary>True when it arrives.</summary>
    static bool Advance(ref Layer layer, float dt)
    {
        if (!layer.IsMoving) return false;
        layer.Time += dt;
        float part = layer.Duration > 0 ? Math.Min(1, layer.Time / layer.Duration) : 1;
        layer.Image.FillAmount = layer.From + (layer.To - layer.From) * part;
        layer.IsMoving = part < 1;
        return part >= 1;
    }

    void Report(float fill)
    {
        if (fill == 0) OnGaugeEmpty?.Invoke();
        else if (fill == 1) OnGaugeFull?.Invoke();
    }
}
