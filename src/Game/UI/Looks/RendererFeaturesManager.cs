namespace PawBrawl.UI.Looks;

/// <summary>Switches the coloured edges of the picture on and off and lets them pulse: hits, low life, the last moments of a match.</summary>
public sealed class RendererFeaturesManager : TQBehaviourManager<RendererFeaturesManager>
{
    [Setting] CustomFullScreenPRF[] m_CustomFullScreenFeatures = [];
    readonly Dictionary<EFullScreenPRF, CustomFullScreenPRF> m_FullScreenFeaturesDic = [];

    public void SetActiveFullScreenPRF(EFullScreenPRF feature, bool active)
    {
        if (Find(feature) is { } found) Switch(found, active);
    }

    /// <summary>A pulse that runs already goes on.</summary>
    public void StartFullScreenPRFAnim(EFullScreenPRF feature, bool isLooping)
    {
        if (Find(feature) is not { } found) return;
        Switch(found, true);
        found.SetLoop(isLooping);
        found.StartAnimation();
    }

    /// <summary>One pulse, unless one runs already.</summary>
    public void StartFullScreenPRFAnimOnce(EFullScreenPRF feature)
    {
        if (Find(feature) is { } found && !found.IsPlaying()) StartFullScreenPRFAnim(feature, false);
    }

    /// <summary>After the present pulse. The edge stays as that leaves it.</summary>
    public void StopFullScreenPRFAnim(EFullScreenPRF feature)
    {
        if (Find(feature) is { } found && found.IsPlaying()) found.SetLoop(false);
    }

    public void SetLoopFullScreenPRFAnim(EFullScreenPRF feature, bool isLooping) => Find(feature)?.SetLoop(isLooping);

    public static void DeactivateRendererFeature(CustomFullScreenPRF feature)
    {
        feature.SetLoop(false);
        feature.StopAnimation();
        feature.InitMaterialByDefault();
        Switch(feature, false);
    }

    public void DeactivateRendererFeatures()
    {
        foreach (var feature in m_FullScreenFeaturesDic.Values) DeactivateRendererFeature(feature);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (IsDestroyed) return;
        foreach (var feature in m_CustomFullScreenFeatures)
        {
            m_FullScreenFeaturesDic.Add(Enum.Parse<EFullScreenPRF>(feature.FullScreenPRF!.Name), feature);
            DeactivateRendererFeature(feature);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        DeactivateRendererFeatures();
    }

    CustomFullScreenPRF? Find(EFullScreenPRF feature) => m_FullScreenFeaturesDic.GetValueOrDefault(feature);

    static void Switch(CustomFullScreenPRF feature, bool active)
    {
        if (feature.FullScreenPRF != null) feature.FullScreenPRF.Enabled = active;
    }
}
