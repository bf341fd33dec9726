using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Photos;

/// <summary>
/// What models of menus stand on. It keeps itself in the middle below the followers it was given, is seen as long as they
/// are, and goes with the first that goes.
/// </summary>
public sealed class Pedestal : TQBehaviour
{
    const string c_Visual = "Visual", c_Scaling = "ScalingPedestal";

    /// <summary>How high its top lies: feet stand there.</summary>
    const float c_Top = 0.2f;

    /// <summary>Beside one who stands alone it would be too much as wide as in a row.</summary>
    static readonly Vector3 s_OnStage = new(0.84f, 1, 0.84f);

    static int c_ReadyID => Animator.Id("Ready");
    static int c_WaitingID => Animator.Id("Waiting");
    static int c_LocalID => Animator.Id("Local");

    readonly List<ScreenUIToWorldObject> m_SUIWObjects = [];
    readonly List<Action> m_Unsubscribe = [];
    Animator m_Animator = null!;
    SceneObject m_VisualObject = null!;

    /// <summary>Shown with a follower that is added from now on.</summary>
    public bool HasEnabledEvents { get; set; } = true;

    /// <summary>Hidden with a follower that is added from now on.</summary>
    public bool HasDisabledEvents { get; set; } = true;

    public void AddObject(SceneObject? follower)
    {
        if (follower != null && follower.Get<ScreenUIToWorldObject>() is { } found) AddSUITWObject(found);
    }

    public void AddSUITWObject(ScreenUIToWorldObject follower)
    {
        bool shows = HasEnabledEvents, hides = HasDisabledEvents;
        m_SUIWObjects.Add(follower);
        follower.OnDestroyEvt += Object.Destroy;
        follower.OnUpdatedTransformEvt += InitializeTransform;
        if (shows) follower.OnEnabledEvt += Show;
        if (hides) follower.OnDisabledEvt += Hide;
        m_Unsubscribe.Add(() =>
        {
            follower.OnDestroyEvt -= Object.Destroy;
            follower.OnUpdatedTransformEvt -= InitializeTransform;
            if (shows) follower.OnEnabledEvt -= Show;
            if (hides) follower.OnDisabledEvt -= Hide;
        });
    }

    public void InitializeTransform()
    {
        if (this == null || m_VisualObject == null || m_SUIWObjects.Count == 0) return;
        var sum = Vector3.Zero;
        foreach (var follower in m_SUIWObjects)
            if (follower) sum += follower.Object.Position;
        if (m_SUIWObjects[0] is not { } first || !first) return;
        Object.Position = sum / m_SUIWObjects.Count - Vector3.UnitY * (c_Top * m_VisualObject.LocalScale.Y * first.Object.Scale.Y);
        Object.Rotation = first.Object.Rotation;
        Object.LocalScale = first.Object.Scale;
    }

    /// <param name="isPlayingImmediatly">Stands there at once instead of growing.</param>
    public void PlayScalingAnimation(Action? onEndAnimation = null, bool isPlayingImmediatly = false) => CoroutineManager.DelayOneFrame(() =>
    {
        InitializeTransform();
        if (!isPlayingImmediatly)
        {
            AnimActivator.PlayAnimations(Object, c_Scaling, onEndAnimation: onEndAnimation);
            return;
        }
        Object.GetBelow<UI_CommonAnimator>().Live()?.Destroy();
        onEndAnimation?.Invoke();
    }, this);

    public void InitAtFirstFrame() => AnimActivator.InitAtFirstFrame(Object, c_Scaling, false);

    public void ChangeState(EPedestalState state)
    {
        if (m_Animator == null) return;
        if (state == EPedestalState.Ready) m_Animator.SetTrigger(c_ReadyID);
        else if (state == EPedestalState.Waiting) m_Animator.SetTrigger(c_WaitingID);
        else if (state == EPedestalState.Local) m_Animator.SetTrigger(c_LocalID);
    }

    /// <summary>Where nobody has to get ready, the toes of light look away.</summary>
    public void TurnAway() => (m_VisualObject.LocalAngles, m_VisualObject.LocalScale) = (new(0, 180, 0), s_OnStage);

    public void ApplyLayer(SceneObject o) => Object.SetLayer(o.Layer);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindGameObject(out m_VisualObject, c_Visual);
        FindComponent(out m_Animator, c_Visual);
    }

    protected override void OnDisabled()
    {
        foreach (var unsubscribe in m_Unsubscribe) unsubscribe();
        m_Unsubscribe.Clear();
        m_SUIWObjects.Clear();
    }

    void Show() => m_VisualObject.Live()?.SetActive(true);
    void Hide() => m_VisualObject.Live()?.SetActive(false);
}
