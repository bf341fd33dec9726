using System.Numerics;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>
/// Sounds under keys of one's own, with groups, fades, delays and places: a tool for scenes that mix by themselves. The
/// game plays through <see cref="FmodAudioPlayer"/>; both use the same banks and buses. Whoever uses it also runs its
/// <see cref="Update"/> each frame.
/// </summary>
public sealed partial class SoundManager : TQManager<SoundManager>
{
    const string c_Tag = "Sound";

    readonly List<AudioElement> m_AudioElements = [], m_MustFadeIn = [], m_MustFadeOut = [], m_MustChangeVolume = [], m_WaitForPlayElements = [];
    readonly Dictionary<AudioClip, List<AudioElement>> m_FreeAudioElements = [];
    SceneObject? m_Sounds3D;

    public Ear? AudioListener { get; private set; }

    /// <summary>Sounds are heard from there while it is set; else from where the game's camera is.</summary>
    public SceneObject? TransformToFollow { get; set; }
    public Vector3 ListenerOffSet { get; set; }

    /// <summary>For elements that are made from now on.</summary>
    public ERolloff RolloffMode { get; set; }

    /// <summary>Also to start anew: it then knows no keys, clips or elements.</summary>
    public override void Initialize()
    {
        AudioListener.Live()?.Object.Destroy();
        m_Sounds3D.Live()?.Destroy();
        base.Initialize();
        foreach (var list in (ReadOnlySpan<List<AudioElement>>)[m_AudioElements, m_MustFadeIn, m_MustFadeOut, m_MustChangeVolume, m_WaitForPlayElements]) list.Clear();
        m_FreeAudioElements.Clear();
        ForgetKeys();
        OpenSave();
        var listener = new SceneObject("AudioListener", GameObject);
        AudioListener = listener.Add<Ear>(ear => ear.Enabled = false);
        listener.Add<AudioListenerInfoScript>();
        m_Sounds3D = new SceneObject("Sound3D", GameObject);
        LoadClipMethod = GetClipFromPath;
    }

    public override void Update()
    {
        base.Update();
        Advance(m_MustChangeVolume, static e => e.ChangingVolume, static e => e.UpdateChangeVolume(), static e => e.ChangeVolumeTimer >= e.ChangeVolumeDuration, static e => e.StopChangeVolume());
        Advance(m_MustFadeIn, static _ => true, static e => e.UpdateFadeInOnce(), static e => e.FadeTimer >= e.FadeOnceDuration, static e => e.StopFadeInOnce());
        Advance(m_MustFadeOut, static _ => true, static e => e.UpdateFadeOutOnce(), static e => e.FadeTimer >= e.FadeOnceDuration, static e => e.StopFadeOutOnce());
        for (int i = m_AudioElements.Count - 1; i >= 0; i--) UpdateElement(m_AudioElements[i]);
        StartWaiting();
        if (AudioListener == null) return;
        AudioListener.Enabled = TransformToFollow != null;
        if (TransformToFollow != null) (AudioListener.Object.Position, AudioListener.Object.Rotation) = (TransformToFollow.Position + ListenerOffSet, TransformToFollow.Rotation);
    }

    /// <summary>The element that uses a source.</summary>
    public AudioElement? GetExistingAudioElement(SoundSource source) => m_AudioElements.Find(element => element.Source == source);

    /// <summary>A sound that is ready but not played. None, with a line in the log, for a key that nobody registered.</summary>
    public AudioElement? GetNewAudioElement(object? clipReference, object? groupKey = null)
    {
        if (!clipReference.IsValid("SoundManager.GetNewAudioElement.clipReference")) return null;
        if (!m_AudioReferences.TryGetValue(clipReference, out var reference))
        {
            TQLog.Error(clipReference + " not found");
            return null;
        }
        reference.OnNewAudioElement();
        if (GetClip(clipReference) is not { } clip) return null;
        var element = GetNewAudioElement(reference, clip, groupKey != null ? m_AudioGroups.GetValueOrDefault(groupKey) : null);
        if (element != null) reference.InitializeAudioElement(element);
        return element;
    }

    /// <summary>A stopped element of that clip, or a new one. None while the group is not allowed.</summary>
    public AudioElement? GetNewAudioElement(AudioReference? reference, AudioClip? clip, AudioGroup? group)
    {
        if (clip == null || !IsGroupAllowed(group)) return null;
        AudioElement element;
        if (m_FreeAudioElements.TryGetValue(clip, out var free) && free.Count > 0)
        {
            element = free[0];
            free.RemoveAt(0);
            element.Renew();
            if (group != null) element.Initialize(reference, group, clip, 0, 0, RolloffMode);
            else element.Initialize(reference, clip, 0, 0, RolloffMode);
        }
        else element = group != null ? new(reference, group, clip, 0, 0, RolloffMode) : new(reference, clip, 0, 0, RolloffMode);
        if (!m_AudioElements.Contains(element)) m_AudioElements.Add(element);
        return element;
    }

    /// <summary>Takes back what a fade or change of volume has reached its end with, and what was called off.</summary>
    static void Advance(List<AudioElement> list, Predicate<AudioElement> isWanted, Action<AudioElement> step, Predicate<AudioElement> hasArrived, Action<AudioElement> end)
    {
        for (int i = list.Count - 1; i >= 0; i--)
        {
            var element = list[i];
            if (isWanted(element)) step(element);
            else element.ChangeVolumeTimer = 0;
            if (isWanted(element) && !hasArrived(element)) continue;
            list.RemoveAt(i);
            if (isWanted(element)) end(element);
        }
    }

    void UpdateElement(AudioElement element)
    {
        if (element.Source == null)
        {
            m_AudioElements.Remove(element);
            return;
        }
        element.FollowTransform();
        if (!element.Fading && element.Clip != null) element.UpdateUsualFadeAndVolume();
        bool hasEnded = element is { WasPlaying: true, IsPlaying: false, IsPaused: false, Time: 0 };
        bool isAlone = element.TransformToFollow.Live() is { } followed ? !followed.ActiveInHierarchy : element.Is3D;
        if (hasEnded || isAlone && element.WasPlaying && !element.ContinueAfterObjectFollowedDestruction) Stop(element);
    }

    static void Log(AudioElement element, string message)
    {
        if (!TQLog.CanLog(c_Tag)) return;
        if (element.Clip is { } clip) message += $" - Clip: '{clip.Name}'";
        if (element.Group?.GroupReference is { } group) message += $" - Group: '{group}'";
        TQLog.Log(c_Tag, message);
    }
}
