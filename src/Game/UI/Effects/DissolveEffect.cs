/*
 * Reveals models by raising a cut-off height in their materials. A run goes through
 * InitializeEffect, which collects the materials and sets the starting height, then moves the
 * height frame by frame, and ends in Finish, which lifts the cut and starts the outline's fade.
 * Play does this for one model and PlayAll for those of the whole scene, both as coroutines of
 * CoroutineManager. ResetMaterials gives the renderers their first materials back.
 */
using System.Collections;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;

namespace PawBrawl.UI.Effects;

/// <summary>Lets a model appear from its feet up; its outline and shadow follow.</summary>
public sealed class DissolveEffect : TQBehaviour
{
    public const float c_MaxCutOffHeight = 100_000;
    const string c_CutOff = "_CutOff_Height", c_OutlineColor = "_OutlineColor", c_Pivot = "DissolveEffectPivot";
    const float c_OutlineTime = 1, c_ShadowTimeAfterAll = 0.5f, c_TimeAtStart = 1;

    static Color ShadowColor => Color.Black.Faded(0.55f);
    /// <summary>
    /// Shared by all effects: a new PlayAll stops the one before, whose onComplete is then not
    /// called.
    /// </summary>
    static Routine? s_PlayAllCoroutine;

    [Setting] bool m_IsPlayingAtStart;
    [Setting] float m_CutOff = -100;
    [Setting] float m_Delay = 0.1f;

    readonly List<Material> m_Materials = [];
    /// <summary>
    /// What each renderer had when it was first seen, for ResetMaterials.
    /// </summary>
    readonly Dictionary<Renderer, Material[]> m_MaterialsByMeshes = new(ReferenceEqualityComparer.Instance);
    TQTimer? m_FadingOutlineTimer;
    Routine? m_PlayCoroutine;
    DecalShadow? m_Shadow;
    SceneObject? m_PivotGo;
    bool m_IsDestroyed;

    /// <summary>Of the model, in units.</summary>
    public float Height { get; set; } = 2;

    /// <summary>Plays the effect of an object, if it has one.</summary>
    public static void Play(SceneObject? root, float duration, Action? onComplete = null)
    {
        if (root.Live()?.Get<DissolveEffect>() is { } effect) effect.Play(duration, onComplete);
    }

    /// <summary>From the beginning, also when it runs already.</summary>
    public void Play(float duration, Action? onComplete = null)
    {
        // Otherwise two runs would set the height in turn. The callback of the stopped one is not
        // called.
        Stop();
        m_PlayCoroutine = CoroutineManager.StartCoroutine(PlayCoroutine(duration, onComplete));
    }

    /// <summary>All models of the scene at the same pace, in game time.</summary>
    public static void PlayAll(float duration, Action? onComplete = null)
    {
        CoroutineManager.StopCoroutine(s_PlayAllCoroutine);
        s_PlayAllCoroutine = CoroutineManager.StartCoroutine(PlayAllCoroutine(duration, onComplete));
    }

    /// <summary>Hides all below an object, or of the whole scene.</summary>
    public static List<DissolveEffect> ResetAll(SceneObject? root = null)
    {
        List<DissolveEffect> effects = root != null ? root.GetAll<DissolveEffect>() : [.. World.Scenes.Roots().SelectMany(r => r.GetAll<DissolveEffect>())];
        foreach (var effect in effects) effect.InitializeEffect();
        return effects;
    }

    public void Stop() => CoroutineManager.StopCoroutine(m_PlayCoroutine);

    public void InitializeEffect()
    {
        // An outline fade left from an earlier run would raise the alpha again after it is set to
        // 0 below.
        m_FadingOutlineTimer?.Reset();
        CopyMaterialProperties();
        SetOutlinesGradientAlpha(0);
        SetFloatCutOff(m_CutOff);
    }

    /// <summary>As before the first play.</summary>
    public void ResetMaterials()
    {
        foreach (var (renderer, materials) in m_MaterialsByMeshes)
            if (renderer) renderer.SharedMaterials = materials;
        // From here on setting the height or the outline changes nothing, until InitializeEffect
        // collects the materials again.
        m_Materials.Clear();
    }

    public void SetFloatCutOff(float height)
    {
        foreach (var material in m_Materials) material.SetFloat(c_CutOff, height);
    }

    /// <summary>From half a height below the pivot to a whole one above it.</summary>
    public float GetFloatCutOff(float t) => (m_PivotGo != null ? m_PivotGo : Object).Position.Y - Height / 2 + Math.Clamp(t, 0, 1) * 1.5f * Height;

    public void SetOutlinesGradientAlpha(float alpha)
    {
        foreach (var material in m_Materials) material.SetColor(c_OutlineColor, (material.Has(c_OutlineColor) ? material.GetColor(c_OutlineColor) : Color.White).Faded(alpha));
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Shadow = Object.GetBelow<DecalShadow>();
        if (m_Shadow == null) return;
        m_Shadow.SetStartColor(Color.Black.Faded(0));
        m_Shadow.SetEndColor(ShadowColor);
    }

    protected override void OnStart()
    {
        base.OnStart();
        m_PivotGo = Object.Find(c_Pivot);
        m_FadingOutlineTimer = ComponentContainer.AddTQComponent<TQTimer>();
        m_FadingOutlineTimer.SetValue = SetOutlinesGradientAlpha;
        // A Play from before the start has initialised already, and doing so again would undo the
        // height it has reached.
        if (m_PlayCoroutine is { IsRunning: true }) return;
        InitializeEffect();
        if (m_IsPlayingAtStart) Play(c_TimeAtStart);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Ends the loop of a running PlayCoroutine, which CoroutineManager drives and nothing
        // stops here.
        m_IsDestroyed = true;
    }

    /// <summary>Everything of the model, but not the effects around it, gets materials that can be cut off.</summary>
    void CopyMaterialProperties()
    {
        m_Materials.Clear();
        foreach (var renderer in Object.GetAll<Renderer>())
        {
            if (renderer is EffectRenderer) continue;
            // Only the first set is kept, and it is taken before Materials is read, so a later run
            // can't replace it with the materials it changes.
            m_MaterialsByMeshes.TryAdd(renderer, renderer.SharedMaterials);
            m_Materials.AddRange(renderer.Materials);
        }
    }

    IEnumerator PlayCoroutine(float duration, Action? onComplete)
    {
        InitializeEffect();
        yield return Wait.Seconds(m_Delay);
        if (!m_IsDestroyed) m_Shadow.Live()?.StartFade(duration);
        // Counts real time, where PlayAllCoroutine counts game time.
        for (float time = 0; time <= duration && !m_IsDestroyed; time += World.Clock.RealDelta)
        {
            // With a height of 2 and the pivot at 0, the cut goes from -1 through 0.5 at half time
            // to 2.
            SetFloatCutOff(GetFloatCutOff(time / duration));
            yield return null;
        }
        if (!m_IsDestroyed) Finish();
        // Also called when the model was destroyed meanwhile, so that a caller waiting for the end
        // still hears of it.
        onComplete?.Invoke();
    }

    static IEnumerator PlayAllCoroutine(float duration, Action? onComplete)
    {
        var effects = ResetAll();
        foreach (var effect in effects) effect.m_Shadow.Live()?.StartFade(duration);
        for (float time = 0; time <= duration; time += World.Clock.Delta)
        {
            // The list was made at the beginning, and models may be destroyed during the run.
            foreach (var effect in effects)
                if (effect) effect.SetFloatCutOff(effect.GetFloatCutOff(time / duration));
            yield return null;
        }
        foreach (var effect in effects)
        {
            if (!effect) continue;
            effect.Finish();
            effect.m_Shadow.Live()?.StartFade(c_ShadowTimeAfterAll);
        }
        onComplete?.Invoke();
    }

    void Finish()
    {
        // Puts the cut far up first, then lets the outline, at alpha 0 since InitializeEffect,
        // come in over c_OutlineTime. There is no timer yet if the run ends before OnStart.
        SetFloatCutOff(c_MaxCutOffHeight);
        m_FadingOutlineTimer?.Reset();
        m_FadingOutlineTimer?.StartTimer(c_OutlineTime);
    }
}
