using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>
/// The strength that a wild creature has left. What the last game took stays to be seen behind it, in a colour of its own,
/// until the net touches.
/// </summary>
public sealed class CaptureLifeBar : TQBehaviour
{
    const float c_Slide = 0.25f;

    [Setting] Color m_PerfectColor = Color.White;
    [Setting] Color m_GoodColor = Color.White;

    float m_LifeSlotNbr = 8, m_LifeMax = 10, m_Life = 10, m_ColorFactor;
    Color m_TrailColor = Color.White;
    Image m_LifeBarImg = null!, m_LastLifeBarImg = null!;
    SlotRow? m_Row;
    TQTimer m_ReduceLastLife = null!, m_ChangeColorFactor = null!;
    float m_ReduceFrom, m_ReduceTo;

    /// <summary>What was taken has run out of the bar.</summary>
    public event Action? OnReduceLifeEnd;

    /// <summary>Never 0.</summary>
    [NotSetting]
    public float LifeMax
    {
        get => m_LifeMax;
        set
        {
            m_LifeMax = Math.Max(value, float.Epsilon);
            m_Life = Math.Min(m_Life, m_LifeMax);
            RefreshLifeBar(false);
        }
    }

    [NotSetting]
    public float Life
    {
        get => m_Life;
        set
        {
            m_Life = Math.Clamp(value, 0, m_LifeMax);
            RefreshLifeBar(false);
        }
    }

    /// <summary>Parts that marks divide it into, at least 1.</summary>
    [NotSetting]
    public float SlotNbr
    {
        get => m_LifeSlotNbr;
        set
        {
            m_LifeSlotNbr = Math.Max(value, 1);
            BuildLifeBarSlot();
        }
    }

    public float GetLifeRatio() => m_Life / m_LifeMax;

    /// <summary>Does nothing while what was taken still runs out.</summary>
    public void RefreshLifeBar(bool reduceLifeOverTime)
    {
        if (m_ReduceLastLife.TQActive || m_LifeBarImg == null) return;
        m_LifeBarImg.FillAmount = GetLifeRatio();
        if (!reduceLifeOverTime) return;
        (m_ReduceFrom, m_ReduceTo) = (m_LastLifeBarImg.FillAmount, m_LifeBarImg.FillAmount);
        m_ReduceLastLife.StartTimer(c_Slide, deltaTime: EDeltaTime.Unscaled);
    }

    /// <summary>Full, and at rest.</summary>
    public void ResetLifeBarFillAmount()
    {
        foreach (var timer in (TQTimer[])[m_ReduceLastLife, m_ChangeColorFactor])
            if (timer.TQActive) timer.StopTimer(callOnEnd: false);
        m_LifeBarImg.FillAmount = m_LastLifeBarImg.FillAmount = 1;
    }

    public void ChangeColorLastLifeBar(bool isPerfect)
    {
        m_TrailColor = isPerfect ? m_PerfectColor : m_GoodColor;
        SetColorFactorLastLifeBar(m_ColorFactor);
    }

    /// <summary>Fades what was taken to white.</summary>
    /// <param name="duration">Seconds.</param>
    public void ChangeColorFactorLastLifeBar(float duration)
    {
        if (!m_ChangeColorFactor.TQActive) m_ChangeColorFactor.StartTimer(duration, deltaTime: EDeltaTime.Unscaled);
    }

    /// <param name="colorFactor">0 shows the colour, 1 white.</param>
    public void SetColorFactorLastLifeBar(float colorFactor)
    {
        m_ColorFactor = colorFactor;
        if (m_LastLifeBarImg != null) m_LastLifeBarImg.Color = Color.Lerp(m_TrailColor, Color.White, colorFactor);
    }

    /// <summary>One of so many places side by side on what was taken.</summary>
    public Vector3 GetCurrentFillAmountWorldPos(int idPos, int nbPos)
    {
        var bar = m_LifeBarImg.Area.Rect;
        float taken = Math.Abs(GetLifeRatio() - m_LastLifeBarImg.FillAmount);
        return m_LifeBarImg.Object.ToWorld(new(bar.X + bar.Width * (GetLifeRatio() + (idPos + 0.5f) * taken / nbPos), bar.Center.Y, 0));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_ReduceLastLife = ComponentContainer.AddTQComponent<TQTimer>();
        m_ReduceLastLife.SetValue = t => m_LastLifeBarImg.FillAmount = float.Lerp(m_ReduceFrom, m_ReduceTo, t);
        m_ReduceLastLife.OnEnd = () => OnReduceLifeEnd?.Invoke();
        m_ChangeColorFactor = ComponentContainer.AddTQComponent<TQTimer>();
        m_ChangeColorFactor.SetValue = SetColorFactorLastLifeBar;
        m_ReduceLastLife.CallOnEndAtShutdown = false;
        FindComponent(out m_LifeBarImg, "Full");
        FindComponent(out m_LastLifeBarImg, "LastFull");
        if (!FindGameObject(out var slot, "LifeSlot") || !FindGameObject(out _, "BarMask") || m_LifeBarImg == null) return;
        m_Row = new(slot.Parent!.Get<Area>()!, slot);
        BuildLifeBarSlot();
    }

    void BuildLifeBarSlot()
    {
        if (m_Row != null) m_Row.Build((int)m_LifeSlotNbr - 1, i => (i + 1) / m_LifeSlotNbr);
        else TQLog.Error("BuildLifeBarSlot fail, cause null references");
    }
}
