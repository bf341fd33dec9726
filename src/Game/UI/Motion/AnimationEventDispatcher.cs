using PawBrawl.Engine.Animation;

namespace PawBrawl.UI.Motion;

/// <summary>
/// Tells when a clip of the animator beside it begins and ends, and can clear the object away then. The clips carry an event
/// for each, see <see cref="CreateAnimationEvent"/>. Waits for its first user.
/// </summary>
public sealed class AnimationEventDispatcher : TQBehaviour, IAnimatorListener
{
    public const string c_StartFunctionName = "AnimationStartHandler", c_EndFunctionName = "AnimationEndHandler";

    [Setting] bool m_DeactivateAtAnimEnd;
    [Setting] bool m_DestroyAtAnimEnd;
    [Setting] string m_StartNameState = "";
    Animator? m_Animator;

    public event Action? OnAnimationStart;
    public event Action? OnAnimationEnd;

    public static void CreateAnimationEvent(Clip? clip, bool atStartClip, string functionName) =>
        clip?.AddEvent(atStartClip ? 0 : clip.Seconds, functionName, clip.Name);

    public void PlayStartState() => m_Animator.Live()?.Play(m_StartNameState);

    public void AnimationStartHandler(string clipName) => OnAnimationStart?.Invoke();

    public void AnimationEndHandler(string clipName)
    {
        OnAnimationEnd?.Invoke();
        if (m_DeactivateAtAnimEnd) Object.SetActive(false);
        if (m_DestroyAtAnimEnd) Object.Destroy();
    }

    void IAnimatorListener.OnClipEvent(string name, object? argument)
    {
        string clip = argument as string ?? "";
        if (name == c_StartFunctionName) AnimationStartHandler(clip);
        else if (name == c_EndFunctionName) AnimationEndHandler(clip);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Animator = Get<Animator>();
        m_Animator.IsValid("AnimationEventDispatcher.m_Animator");
    }
}
