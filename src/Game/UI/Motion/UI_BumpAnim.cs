using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>A short swell, authored on an object or given to any object once.</summary>
public sealed class UI_BumpAnim : UI_CommonAnimator
{
    public const float c_DefaultBumpStrenght = 0.2f;
    const float c_OnceTime = 0.2f;

    [Setting] float m_AnimStrength = 1;
    [Setting] bool m_LogCurves;

    /// <summary>Swells once and leaves no trace. Nothing happens, and nobody is called back, while it is swelling already.</summary>
    public static void BumpOnceAndDelete(SceneObject? o, SceneObject? anchor = null, Action? onEndAnimation = null, float animStrength = 1)
    {
        if (o == null || o.Get<UI_BumpAnim>() != null) return;
        var bump = o.Add<UI_BumpAnim>();
        bump.PlayOnceIn(c_OnceTime);
        bump.ScaleOnly();
        bump.CreateDefaultCurves(animStrength * c_DefaultBumpStrenght);
        bump.Play(anchor, onEndAnimation, null);
    }

    public override void CreateDefaultCurves(float magicValue)
    {
        if (ScaleCurve.IsEmpty)
        {
            ScaleCurve = new Curve([new(0, 1, 0.12f, 0.12f, 0), new(0.5f, 1 + magicValue, 0, 0), new(1, 1, -0.12f, -0.12f, OutWeight: 0)]);
            return;
        }
        if (!m_LogCurves) return;
        foreach (var kf in ScaleCurve.Keys)
            TQLog.Info($"scale : kf.time: {kf.Time} - kf.value: {kf.Value} - kf.inTangent: {kf.In} - kf.outTangent: {kf.Out} - kf.inWeight: {kf.InWeight} - kf.outWeight: {kf.OutWeight}", this);
    }

    protected override void OnStart()
    {
        ScaleOnly();
        base.OnStart();
        CreateDefaultCurves(m_AnimStrength * c_DefaultBumpStrenght);
    }
}
