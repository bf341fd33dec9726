using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Takes part when all elements of a tag are mirrored, such as the match's controls for the left hand. Later ones follow.</summary>
public class UIInverser : TQBehaviour
{
    static readonly Dictionary<string, List<UIInverser>> s_Instances = [];
    static readonly Dictionary<string, bool> s_State = [];

    [Setting] string m_Tag = "";
    [Setting] bool m_OnlyInvertHorizontalScale;
    [Setting] UIInverserTransformData m_CustomInversedValues = new();
    Vector3 m_OriginalScale;
    (Vector2 Pivot, Vector2 AnchorMin, Vector2 AnchorMax, Vector2 Position, Vector2 SizeDelta) m_Original;
    bool m_Added;

    protected bool IsMirrored { get; set; }

    public static bool IsInversed(string tag) => s_State.GetValueOrDefault(tag);

    public static void Inverse(string tag)
    {
        s_State[tag] = true;
        foreach (var element in s_Instances.GetValueOrDefault(tag) ?? []) element.Inverse();
    }

    public static void Reset(string tag)
    {
        s_State[tag] = false;
        foreach (var element in s_Instances.GetValueOrDefault(tag) ?? []) element.Reset();
    }

    public static void Switch(string tag)
    {
        s_State[tag] = !IsInversed(tag);
        foreach (var element in s_Instances.GetValueOrDefault(tag) ?? []) element.Switch();
    }

    public void Switch()
    {
        if (IsMirrored) Reset();
        else Inverse();
    }

    /// <summary>About the middle of what lies around it.</summary>
    public virtual void Inverse()
    {
        if (IsMirrored || Get<Area>() is not { } area) return;
        IsMirrored = true;
        if (m_OnlyInvertHorizontalScale)
        {
            m_OriginalScale = Object.LocalScale;
            Object.LocalScale = m_OriginalScale with { X = -m_OriginalScale.X };
            return;
        }
        m_Original = (area.Pivot, area.AnchorMin, area.AnchorMax, area.AnchoredPosition, area.SizeDelta);
        if (m_CustomInversedValues is { Activated: true } custom)
        {
            (area.Pivot, area.AnchorMin, area.AnchorMax) = (custom.Pivot, custom.AnchorMin, custom.AnchorMax);
            if (custom.UseOffset) (area.OffsetMin, area.OffsetMax) = (custom.OffsetMin, custom.OffsetMax);
            else (area.AnchoredPosition, area.SizeDelta) = (custom.AnchroredPosition, custom.SizeDelta);
            return;
        }
        area.Pivot = m_Original.Pivot with { X = 1 - m_Original.Pivot.X };
        area.AnchorMin = m_Original.AnchorMin with { X = 1 - m_Original.AnchorMax.X };
        area.AnchorMax = m_Original.AnchorMax with { X = 1 - m_Original.AnchorMin.X };
        area.AnchoredPosition = m_Original.Position with { X = -m_Original.Position.X };
    }

    public virtual void Reset()
    {
        if (!IsMirrored || Get<Area>() is not { } area) return;
        IsMirrored = false;
        if (m_OnlyInvertHorizontalScale) Object.LocalScale = m_OriginalScale;
        else
        {
            (area.Pivot, area.AnchorMin, area.AnchorMax) = (m_Original.Pivot, m_Original.AnchorMin, m_Original.AnchorMax);
            area.SizeDelta = m_Original.SizeDelta;
            area.AnchoredPosition = m_Original.Position;
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Register();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        Register();
        if (IsInversed(m_Tag)) Inverse();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Added) s_Instances[m_Tag].Remove(this);
    }

    void Register()
    {
        if (m_Added) return;
        m_Added = true;
        if (!s_Instances.TryGetValue(m_Tag, out var elements)) s_Instances[m_Tag] = elements = [];
        elements.Add(this);
    }
}
