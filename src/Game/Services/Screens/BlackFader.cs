using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Services.Screens;

public enum EFade { None, In, Out }

/// <summary>
/// Fades the whole screen to black and back, in real time. Every request calls back exactly once, at once when there is
/// nothing to fade: without a screen, or in the direction shown already. While a fade runs the next ones wait for its end, so
/// the last one asked for is what stays.
/// </summary>
public sealed class BlackFader : TQBehaviour
{
    const string c_Template = "Common/BlackFader";
    const float c_LongestStep = 1 / 30f;

    static readonly Queue<Action> s_Waiting = new();
    static SceneObject? s_BlackFader;
    static TQTimer? s_FadeTimer;
    static Action? s_OnEndFade;
    static EFade s_Fade;

    [Setting] bool m_StartActive;
    Image m_BlackFaderImage = null!;
    TQTimer? m_FadeTimer;

    public static bool IsFading => s_FadeTimer is { TQActive: true };

    /// <summary>Black, or on the way from or to it.</summary>
    public static bool IsCovering => s_BlackFader.Live() is { Active: true };

    /// <summary>From clear to black.</summary>
    public static void FadeIn(Action? onEndFade = null, float fadeTime = 0.5f) => Start(EFade.In, ETimerStyle.SquareRoot, onEndFade, fadeTime);

    /// <summary>From black to clear.</summary>
    public static void FadeOut(Action? onEndFade = null, float fadeTime = 0.5f) => Start(EFade.Out, ETimerStyle.Linear, onEndFade, fadeTime);

    public static void UpdateSortingOrder()
    {
        if (s_BlackFader != null) CanvasUtility.SetSortingOrder(s_BlackFader, ECanvasSortingLayer.BlackFader, 0);
    }

    static void Start(EFade fade, ETimerStyle style, Action? onEndFade, float fadeTime)
    {
        if (IsFading || s_Waiting.Count > 0) s_Waiting.Enqueue(() => Run(fade, style, onEndFade, fadeTime));
        else Run(fade, style, onEndFade, fadeTime);
    }

    static void Run(EFade fade, ETimerStyle style, Action? onEndFade, float fadeTime)
    {
        if (s_FadeTimer == null || s_BlackFader == null || s_BlackFader.Active == (fade == EFade.In) || s_Fade == fade)
        {
            Answer(onEndFade);
            return;
        }
        s_OnEndFade = onEndFade;
        s_Fade = fade;
        s_BlackFader.SetActive(true);
        s_FadeTimer.StartTimer(fadeTime, style, fade == EFade.In, EDeltaTime.Unscaled);
    }

    /// <summary>The callback may ask for the next fade: it comes after those that wait already.</summary>
    static void Answer(Action? onEndFade)
    {
        try { onEndFade?.Invoke(); }
        finally { if (!IsFading && s_Waiting.TryDequeue(out var next)) next(); }
    }

    protected override void OnStart()
    {
        base.OnStart();
        // A server has no picture, and loading this would keep players waiting.
        if (World.Options.IsServer) return;
        AssetLoader.LoadAssetPackageAsync(EBundle.UI, success => { if (success && this) LoadBlackFader(); }, persistent: true);
    }

    protected override void OnEnabled()
    {
        if (m_FadeTimer != null) s_FadeTimer = m_FadeTimer;
    }

    /// <summary>Nobody would move it on any more: a fade that runs ends now, and those to come are answered at once.</summary>
    protected override void OnDisabled()
    {
        if (m_FadeTimer == null || !ReferenceEquals(s_FadeTimer, m_FadeTimer)) return;
        s_FadeTimer = null;
        if (!m_FadeTimer.TQActive) return;
        SetFaderValue(s_Fade == EFade.In ? 1 : 0);
        m_FadeTimer.StopTimer();
    }

    void LoadBlackFader()
    {
        s_BlackFader = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Template, instantiate: true);
        if (!s_BlackFader.IsValid(c_Template)) return;
        s_BlackFader.SetParent(Finder.FindRoot(ERoot.Canvas), keepWorld: false);
        UpdateSortingOrder();
        m_BlackFaderImage = s_BlackFader.Find("Fader")?.Get<Image>()!;
        if (m_BlackFaderImage.IsValid("BlackFader.Fader.Image")) CreateTimer();
        s_BlackFader.SetActive(m_StartActive);
        SetFaderValue(m_StartActive ? 1 : 0);
    }

    void CreateTimer()
    {
        s_FadeTimer = m_FadeTimer = ComponentContainer.AddTQComponent<TQTimer>(false);
        s_FadeTimer.SetValue = SetFaderValue;
        s_FadeTimer.OnEnd = OnFaderEnd;
        s_FadeTimer.MaxDeltaTime = c_LongestStep;
    }

    void SetFaderValue(float value)
    {
        if (s_BlackFader.Live()?.Get<CanvasGroup>() is { } curtain) curtain.Alpha = value;
    }

    /// <summary>Hidden first: the next fade may begin at once.</summary>
    void OnFaderEnd()
    {
        if (s_Fade == EFade.Out) s_BlackFader!.SetActive(false);
        var onEnd = s_OnEndFade;
        s_OnEndFade = null;
        Answer(onEnd);
    }
}
