using System.Numerics;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// A value between two ends. The object "Fill" below it is stretched up to the value, "Handle" is moved there. One that
/// is not interactable serves as a bar.
/// </summary>
public class Slider : Control, IDragBegin, IDrag, IMove
{
    float m_Value;

    public float Min { get; set { field = value; Limit(); } }
    public float Max { get; set { field = value; Limit(); } } = 1;

    /// <summary>Only whole numbers.</summary>
    public bool IsWhole { get; set { field = value; Limit(); } }

    /// <summary>From the bottom up instead of from the left.</summary>
    public bool IsUpright { get; set { field = value; Show(); } }

    /// <summary>Off for one whose fill something else moves.</summary>
    public bool ShowsFill { get; set; } = true;

    /// <summary>How far a key moves it, as a part of the whole way.</summary>
    public float KeyStep { get; set; } = 0.05f;

    /// <summary>Setting another value tells it; see <see cref="SetSilently"/>.</summary>
    public float Value { get => m_Value; set => Set(value, tell: true); }

    /// <summary>0 to 1 from one end to the other.</summary>
    [NotSetting]
    public float Fraction
    {
        get => Max > Min ? (m_Value - Min) / (Max - Min) : 0;
        set => Value = Min + value * (Max - Min);
    }

    /// <summary>Only after a real change.</summary>
    public event Action<float>? Changed;

    public void SetSilently(float value) => Set(value, tell: false);

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (e.Id >= -1) Follow(e);
    }

    void IDragBegin.OnDragBegin(PointerEvent e) { }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (e.Id >= -1) Follow(e);
    }

    bool IMove.OnMove(Vector2 direction)
    {
        float by = IsUpright ? direction.Y : direction.X;
        if (by == 0 || !IsInteractable) return false;
        Value = m_Value + by * (IsWhole ? MathF.Max(1, MathF.Round((Max - Min) * KeyStep)) : (Max - Min) * KeyStep);
        return true;
    }

    void Follow(PointerEvent e)
    {
        if (!IsInteractable) return;
        var at = Object.ToLocal(new Vector3(e.Position, Object.Position.Z));
        var rect = Area.Rect;
        Fraction = Math.Clamp(IsUpright ? (at.Y - rect.Y) / MathF.Max(1, rect.Height) : (at.X - rect.X) / MathF.Max(1, rect.Width), 0, 1);
    }

    void Set(float value, bool tell)
    {
        if (float.IsNaN(value)) return;
        if (!IsCreated)
        {
            // The ends may not be known yet.
            m_Value = value;
            return;
        }
        value = Math.Clamp(IsWhole ? MathF.Round(value) : value, Min, MathF.Max(Min, Max));
        if (value == m_Value) return;
        m_Value = value;
        Show();
        if (tell) Changed?.Invoke(value);
    }

    void Limit()
    {
        Set(m_Value, tell: true);
        Show();
    }

    protected override void OnCreate()
    {
        Set(m_Value, tell: false);
        Show();
    }

    void Show()
    {
        if (!IsCreated) return;
        float part = Fraction;
        if (ShowsFill && Object.Find("Fill") is { } fill)
        {
            // An image keeps its round ends when it fills up by itself.
            if (fill.Get<Image>() is { Fill: not EFill.None } image) image.FillAmount = part;
            else if (fill.Get<Area>() is { } area) area.AnchorMax = IsUpright ? new(area.AnchorMax.X, part) : new(part, area.AnchorMax.Y);
        }
        if (Object.Find("Handle")?.Get<Area>() is not { } handle) return;
        handle.AnchorMin = IsUpright ? new(handle.AnchorMin.X, part) : new(part, handle.AnchorMin.Y);
        handle.AnchorMax = IsUpright ? new(handle.AnchorMax.X, part) : new(part, handle.AnchorMax.Y);
    }
}
