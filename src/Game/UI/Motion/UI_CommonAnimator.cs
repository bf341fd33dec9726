/*
 * Turns a progress from 0 to 1 into colour, scale, rotation and anchored position, each behind its
 * own switch. OnCreate collects the graphics and canvas groups with their colours; the base
 * class's Play calls InitStartValues to fix the starting pose and then drives
 * UpdateSpecificAnimation for each pose shown. Poses are computed from the stored start values and
 * not from the previous frame, so errors do not add up and any progress can be shown directly.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Motion;

/// <summary>
/// Moves, turns, scales and colours an object along curves, around the pose it had when first played. Nearly every
/// interface animation is one of these.
/// </summary>
public class UI_CommonAnimator : UI_BaseAnimator
{
    [Setting] Gradient m_ColorGradient;
    [Setting] Curve m_ColorCurve = Curve.EaseInOut;
    [Setting] bool m_UseColorAnim;
    [Setting] bool m_UseAlphaColorOnly;
    [Setting] Curve m_ScaleCurve = Bump;
    [Setting] bool m_UseScaleAnim;
    [Setting] bool m_UseSeparateAxis;
    [Setting] Vector3Curve? m_ScaleVector3Curve;
    [Setting] bool m_ForceImmediateLayoutUpdate;
    [Setting] Curve m_RotateCurve = Bump;
    [Setting] bool m_UseRotateAnim;
    [Setting] bool m_UseRotateSeparateAxis;
    [Setting] Vector3Curve? m_RotateVector3Curve;
    [Setting] bool m_UseAnchoredPosXAnim;
    [Setting] bool m_UseAnchoredPosYAnim;
    [Setting] bool m_UseStartColorAsGradientLeftColor;
    [Setting] bool m_UseFetchedAlphaColor;
    [Setting] bool m_FetchScaleAtAwake;
    [Setting] bool m_FetchRotateAtAwake;
    [Setting] bool m_ApplyOnChildren = true;

    Graphic[] m_Graphics = [];
    CanvasGroup[] m_CanvasGroups = [];
    /// <summary>
    /// Runs parallel to m_Graphics: entry i is the start colour of graphic i, so both must be
    /// replaced together.
    /// </summary>
    Color[] m_GraphicsColors = [];
    Vector3? m_StartScale, m_StartRotate;
    Vector2? m_StartAnchoredPos;
    Area? m_LayoutGroupRectTr;

    /// <summary>From 1 up to 1.1 and back.</summary>
    internal static Curve Bump => Curve.Bezier(new(0, 1), new(0.12f, 1), new(0.38f, 1.1f), new(0.5f, 1.1f), new(0.62f, 1.1f), new(0.88f, 1), new(1, 1));

    public Curve AnchoredPosXCurve { get; set; } = Curve.EaseInOut;
    public Curve AnchoredPosYCurve { get; set; } = Curve.EaseInOut;

    protected Curve ScaleCurve { get => m_ScaleCurve; set => m_ScaleCurve = value; }

    protected void ScaleOnly() => (m_UseColorAnim, m_UseAnchoredPosXAnim, m_UseAnchoredPosYAnim, m_UseScaleAnim) = (false, false, false, true);

    /// <summary>What is wrong with it as its template has it.</summary>
    internal string? FindFault()
    {
        if (!m_UseColorAnim) return null;
        // Searches afresh, inactive objects included, because m_Graphics is filled only in
        // OnCreate and a template may not have been through that.
        Graphic[] graphics = m_ApplyOnChildren ? [.. Object.GetAll<Graphic>(includeInactive: true)] : Get<Graphic>() is { } own ? [own] : [];
        if (graphics.Length == 0 && (m_ApplyOnChildren ? Object.GetBelow<CanvasGroup>(includeInactive: true) : Get<CanvasGroup>()) == null) return "it colours nothing: there is neither a picture nor a CanvasGroup";
        // Alpha-only mode overwrites the alpha, so a picture authored at 0.5 would end at 1 when
        // the gradient does. Only the first such picture is named.
        if (m_UseAlphaColorOnly && !m_UseFetchedAlphaColor && Array.Find(graphics, static g => g.Color.A is > 0 and < 1) is { } sheer) return $"'{sheer.Name}' would not stay as sheer as it is; useFetchedAlphaColor keeps it so";
        return null;
    }

    protected virtual void SetAlpha(float alpha)
    {
        // With fetched alpha, a graphic that started at 0.5 gets 0.25 for an alpha of 0.5; without
        // it, it gets 0.5. Canvas groups take the plain alpha either way.
        for (int i = 0; i < m_Graphics.Length; i++)
            if (m_Graphics[i]) m_Graphics[i].Color = m_Graphics[i].Color.Faded(m_UseFetchedAlphaColor ? alpha * m_GraphicsColors[i].A : alpha);
        foreach (var group in m_CanvasGroups)
            if (group) group.Alpha = alpha;
    }

    protected virtual void SetColor(Color color)
    {
        for (int i = 0; i < m_Graphics.Length; i++)
            if (m_Graphics[i]) m_Graphics[i].Color = m_UseFetchedAlphaColor ? GetColorAlpha(color, m_GraphicsColors[i].A) : color;
    }

    protected virtual void SetVariableColor(float t, Color finalColor)
    {
        // Each graphic blends from its own start colour, so differently coloured children meet in
        // one final colour.
        for (int i = 0; i < m_Graphics.Length; i++)
            if (m_Graphics[i]) m_Graphics[i].Color = Color.Lerp(m_GraphicsColors[i], finalColor, Math.Clamp(t, 0, 1));
    }

    protected virtual void SetAnchoredPosition(Vector2 offset)
    {
        // Does nothing without an Area, or before InitStartValues has stored a position.
        if (Get<Area>() is { } area && m_StartAnchoredPos is { } start) area.AnchoredPosition = start + offset;
    }

    /// <summary>Takes the graphics' present colours as those to start from.</summary>
    public void FetchStartColors() => m_GraphicsColors = Array.ConvertAll(m_Graphics, g => g.Color);

    /// <summary>
    /// Reads the colours as they are now, so a call in the middle of a fade makes the half-faded
    /// colours the new start.
    /// </summary>
    public void ResetStartColors() => FetchStartColors();

    public static Color GetColorAlpha(Color color, float factor) => color.Faded(color.A * factor);

    protected override void OnCreate()
    {
        m_Graphics = m_ApplyOnChildren ? [.. Object.GetAll<Graphic>()] : Get<Graphic>() is { } own ? [own] : [];
        m_CanvasGroups = m_ApplyOnChildren ? [.. Object.GetAll<CanvasGroup>()] : Get<CanvasGroup>() is { } group ? [group] : [];
        FetchStartColors();
        // Fixes the scale at creation and not at the first play, unless a play has stored one
        // already.
        if (m_FetchScaleAtAwake) m_StartScale ??= Object.LocalScale;
        if (m_FetchRotateAtAwake) m_StartRotate ??= Object.LocalAngles;
        if (m_ForceImmediateLayoutUpdate) m_LayoutGroupRectTr = Object.GetAbove<Engine.Interface.Layout.Stack>()?.Get<Area>();
        // Called last because it may switch the object off; the graphics and colours have been
        // collected by then.
        base.OnCreate();
    }

    protected override void InitStartValues(SceneObject? anchor)
    {
        // Moved before the anchored position is read, so on the first play the offsets count from
        // the anchor.
        if (anchor != null) Object.Position = anchor.Position;
        // Stored once and kept. If a play interrupted at scale 1.05 were taken as the next start,
        // the object would grow with each replay.
        m_StartScale ??= Object.LocalScale;
        m_StartRotate ??= Object.LocalAngles;
        m_StartAnchoredPos ??= Get<Area>()?.AnchoredPosition;
    }

    protected override void UpdateSpecificAnimation(float t)
    {
        // An empty gradient leaves the colours alone even with the colour animation switched on.
        if (m_UseColorAnim && !m_ColorGradient.IsEmpty) UpdateColor(m_ColorCurve.At(t));
        if (m_UseScaleAnim && m_StartScale is { } scale)
        {
            // The curve is a factor: a start scale of 2 at a curve value of 1.1 gives 2.2. An
            // empty single curve keeps the start scale, but an empty axis curve gives 0 and
            // flattens that axis.
            Object.LocalScale = m_UseSeparateAxis && m_ScaleVector3Curve != null ? scale * m_ScaleVector3Curve.Evaluate(t)
                : m_ScaleCurve.IsEmpty ? scale : scale * m_ScaleCurve.At(t);
            // The surrounding stack is laid out again right after the scale has changed, so its
            // other elements follow in step.
            m_LayoutGroupRectTr.Live()?.LayoutNow();
        }
        // Unlike scale, rotation is added in degrees: a start of 10 and a curve value of 15 give
        // 25. The single curve turns around Z only.
        if (m_UseRotateAnim && m_StartRotate is { } turn)
            Object.LocalAngles = m_UseRotateSeparateAxis && m_RotateVector3Curve != null ? turn + m_RotateVector3Curve.Evaluate(t) : turn + new Vector3(0, 0, m_RotateCurve.At(t));
        // An axis that is switched off gets offset 0, which holds it at its stored start position.
        if (m_UseAnchoredPosXAnim || m_UseAnchoredPosYAnim)
            SetAnchoredPosition(new(m_UseAnchoredPosXAnim ? AnchoredPosXCurve.At(t) : 0, m_UseAnchoredPosYAnim ? AnchoredPosYCurve.At(t) : 0));
    }

    void UpdateColor(float at)
    {
        // This mode wins over alpha-only and uses just the right end of the gradient, since the
        // graphics' own colours stand in for the left one.
        if (m_UseStartColorAsGradientLeftColor) SetVariableColor(at, m_ColorGradient.At(1));
        else if (m_UseAlphaColorOnly) SetAlpha(m_ColorGradient.At(at).A);
        else SetColor(m_ColorGradient.At(at));
    }
}
