namespace PawBrawl.UI.Motion;

/// <summary>
/// The one way to play named interface animations: all animators of that name below an object, with a single call back
/// when the last of them has ended. As a component it keeps a name for a control; see the classes derived from it.
/// </summary>
public class AnimActivator : TQBehaviour
{
    public string AnimNameToPlay { get; set; } = "";

    /// <summary>Heard when the animations end.</summary>
    [Setting] SoundEvent m_SoundToPlay;

    protected virtual SoundEvent SoundToPlay => m_SoundToPlay;

    /// <summary>
    /// Plays one name; see <see cref="PlayMultipleAnimations"/>.
    /// </summary>
    public static List<UI_BaseAnimator> PlayAnimations(SceneObject? root, string animName, bool mirrored = false, Action? onEndAnimation = null,
        bool lookInChildren = true, bool stopImmediatly = false, bool logWarningIfNoEventFound = false) =>
        PlayMultipleAnimations(root, [animName], mirrored, onEndAnimation, lookInChildren, stopImmediatly, logWarningIfNoEventFound);

    /// <summary>
    /// Plays every enabled animator with one of the names, on inactive objects too. The callback runs exactly once: when
    /// the last one ends, or inside this call when nothing is left running.
    /// </summary>
    /// <param name="stopImmediatly">Jumps to the last pose within this call.</param>
    public static List<UI_BaseAnimator> PlayMultipleAnimations(SceneObject? root, List<string>? animNames, bool mirrored = false, Action? onEndAnimation = null,
        bool lookInChildren = true, bool stopImmediatly = false, bool logWarningIfNoEventFound = false)
    {
        var started = new List<UI_BaseAnimator>();
        if (root == null)
        {
            onEndAnimation?.Invoke();
            return started;
        }

        var candidates = lookInChildren ? root.GetAll<UI_BaseAnimator>(includeInactive: true) : root.TryGet<UI_BaseAnimator>(out var own) ? [own] : [];
        int waiting = 0;
        bool isStarting = true;
        foreach (var animator in candidates)
        {
            if (!Matches(animator, animNames) || !animator.Enabled) continue;
            // Looping animations never end, so they are not waited for.
            bool ends = !animator.IsLooping;
            if (ends) waiting++;
            animator.Play(null, ends ? EndOne : null, mirrored);
            started.Add(animator);
        }
        if (stopImmediatly)
            foreach (var animator in started) animator.Stop();
        isStarting = false;
        if (waiting > 0) return started;

        if (logWarningIfNoEventFound)
            TQLog.Warning($"AnimActivator.PlayMultipleAnimations() - failed \nGame object {root.Name}\nAnimations {string.Concat(candidates.Select(c => " " + c.AnimName))}", root);
        onEndAnimation?.Invoke();
        return started;

        void EndOne()
        {
            waiting--;
            if (waiting <= 0 && !isStarting) onEndAnimation?.Invoke();
        }
    }

    public static void StopAnimations(SceneObject? root, string animName) => StopMultipleAnimations(root, [animName]);

    public static void StopMultipleAnimations(SceneObject? root, List<string>? animNames)
    {
        foreach (var animator in AllOf(root))
            if (Matches(animator, animNames)) animator.Stop();
    }

    public static void StopAllAnimations(SceneObject? root)
    {
        foreach (var animator in AllOf(root)) animator.Stop();
    }

    public static void InitAtFirstFrame(SceneObject? root, string animName, bool mirrored) => InitAtFirstFrame(root, [animName], mirrored);

    public static void InitAtFirstFrame(SceneObject? root, List<string>? animNames, bool mirrored)
    {
        foreach (var animator in AllOf(root))
            if (Matches(animator, animNames)) animator.InitAtFirstFrame(mirrored);
    }

    /// <summary>Plays the own name, and that with the suffix for a control's state.</summary>
    public List<UI_BaseAnimator> PlayAnimations(bool mirrored, string? alternative, Action? onEndAnimation, bool ignoreSound) =>
        PlayMultipleAnimations(Object, Names(alternative), mirrored, () =>
        {
            try { if (!ignoreSound) SoundToPlay.Play(); }
            finally { onEndAnimation?.Invoke(); }
        });

    public void InitAtFirstFrame(bool mirrored, string? alternative) => InitAtFirstFrame(Object, Names(alternative), mirrored);

    public void StopAnimations() => StopAnimations(Object, AnimNameToPlay);

    List<string> Names(string? alternative) => [AnimNameToPlay, AnimNameToPlay + alternative];

    static List<UI_BaseAnimator> AllOf(SceneObject? root) => root != null ? root.GetAll<UI_BaseAnimator>(includeInactive: true) : [];

    static bool Matches(UI_BaseAnimator animator, List<string>? names) => names != null ? names.Contains(animator.AnimName) : animator.AnimName.Length == 0;
}
