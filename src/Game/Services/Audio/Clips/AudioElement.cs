using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio.Clips;

/// <summary>
/// A sound with an object of its own, its volume, fades and place. The <see cref="SoundManager"/> makes, drives and reuses
/// them.
/// </summary>
public sealed partial class AudioElement : TQObject
{
    /// <summary>Stopped, and not set up or played since: another element may have its object.</summary>
    bool m_IsSpent;

    public AudioElement(AudioReference? reference, AudioClip clip, float fadeIn, float fadeOut, ERolloff rolloffMode) =>
        Initialize(reference, clip, fadeIn, fadeOut, rolloffMode);

    public AudioElement(AudioReference? reference, AudioGroup? group, AudioClip clip, float fadeIn, float fadeOut, ERolloff rolloffMode) =>
        Initialize(reference, group, clip, fadeIn, fadeOut, rolloffMode);

    public SceneObject? GameObject { get; private set; }
    public SoundSource? Source { get; private set; }
    public AudioReference? Reference { get; private set; }

    /// <summary>Writing it leaves the lists of both groups alone.</summary>
    public AudioGroup? Group { get; set; }

    public bool DestroySourceOnStop { get; set; }
    public bool UnloadClipOnStop { get; set; }

    /// <summary>Between <see cref="Play"/> and <see cref="Stop"/>, also when its clip has ended meanwhile.</summary>
    public bool WasPlaying { get; set; }

    /// <summary>Kept for callers.</summary>
    public bool PlayInTimelessReplay { get; set; }

    /// <summary>Seconds of the clip that are left out at the start.</summary>
    public float StartTime { get; set; }

    /// <summary>Seconds left until it is played.</summary>
    public float WaitingTime { get; set; }

    public SceneObject? TransformToFollow { get; set; }
    public bool Is3D { get; private set; }
    public bool IsPaused { get; private set; }
    public bool ContinueAfterObjectFollowedDestruction { get; set; }

    public AudioClip? Clip
    {
        get => Source != null ? field : null;
        set
        {
            if (Source == null) return;
            field = value;
            Source.Event = value?.Name ?? "";
        }
    }

    public float Time { get => Source.Live()?.Time ?? 0; set { if (Source != null) Source.Time = value; } }
    public bool IsPlaying => Source is { IsPlaying: true };
    public bool Loop { get => Source is { Loop: true }; set { if (Source != null) Source.Loop = value; } }
    public bool Mute { get => Source is { Mute: true }; set { if (Source != null) Source.Mute = value; } }
    public float Pitch { get => Source.Live()?.Pitch ?? 0; set { if (Source != null) Source.Pitch = value; } }
    public float SourceVolume { get => Source.Live()?.Volume ?? 0; set { if (Source != null) Source.Volume = value; } }

    /// <summary>0 matters most. Kept for callers: there is room for all sounds, only equal ones make room for each other.</summary>
    public int Priority { get => Source != null ? field : 0; set { if (Source != null) field = value; } }

    public bool HasGroupRootAsParent => GameObject.Live() is { } obj && Group != null && Group.Holds(obj);

    public void Initialize(AudioReference? reference, AudioGroup? group, AudioClip clip, float fadeIn, float fadeOut, ERolloff rolloffMode)
    {
        if (group == null)
        {
            TQLog.Error("AudioElement.Initialize AudioGroup is null");
            return;
        }
        if (GameObject == null) GameObject = TakeParked(group, clip);
        Initialize(reference, clip, fadeIn, fadeOut, rolloffMode);
        if (Group != group)
        {
            Group?.RemoveElement(this);
            Group = group;
            group.AddElement(this);
        }
        GameObject!.SetParent(group.LoadedRoot);
        GameObject.LocalPosition = default;
    }

    public void Initialize(AudioReference? reference, AudioClip clip, float fadeIn, float fadeOut, ERolloff rolloffMode)
    {
        (Reference, m_IsSpent) = (reference, false);
        if (GameObject == null) GameObject = new SceneObject(clip.Name);
        if (GameObject.Name != clip.Name) TQLog.Error("Using an invalid audio element " + GameObject.Name);
        if (Source == null)
        {
            GameObject.GetOrAdd<AudioSourceInfoScript>();
            Source = GameObject.GetOrAdd<SoundSource>();
        }
        Source.Rolloff = rolloffMode;
        Clip = clip;
        (m_FadeInDuration, m_FadeOutDuration) = (fadeIn, fadeOut);
        SourceVolume = AbsoluteVolume;
    }

    /// <summary>From its start time, or from where it was paused.</summary>
    public void Play()
    {
        MoveTo(Group?.PlayingRoot);
        (WasPlaying, m_IsSpent) = (true, false);
        if (Source == null) return;
        if (IsPaused) Source.Resume();
        else
        {
            SourceVolume = AbsoluteVolume;
            Source.Play(StartTime);
        }
        IsPaused = false;
    }

    public void Pause()
    {
        MoveTo(Group?.PausedRoot);
        Source.Live()?.Pause();
        IsPaused = true;
    }

    public void Stop()
    {
        Source.Live()?.Stop();
        if (DestroySourceOnStop) DestroySource();
        if (Group != null) GameObject.Live()?.SetParent(Group.LoadedRoot);
        (IsPaused, WasPlaying, m_IsSpent) = (false, false, true);
    }

    /// <summary>Takes the place of what it follows.</summary>
    public void FollowTransform()
    {
        if (TransformToFollow.Live() is { } followed && GameObject.Live() is { } obj) obj.Position = followed.Position;
    }

    /// <summary>Lets it sound from where another object is.</summary>
    internal void Setup3dSound(bool continueToFollow, SceneObject transformToFollow, SceneObject? parent)
    {
        (TransformToFollow, ContinueAfterObjectFollowedDestruction, Is3D) = (transformToFollow, continueToFollow, true);
        if (Source != null) Source.HasPlace = true;
        GameObject.Live()?.SetParent(parent, keepWorld: false);
        FollowTransform();
    }

    /// <summary>Whoever gets it next finds nothing left of its last sound but what to do at a stop.</summary>
    internal void Renew()
    {
        (Volume, Pitch, Loop, Mute, StartTime) = (1, 1, false, false, 0);
        (TransformToFollow, ContinueAfterObjectFollowedDestruction, Is3D) = (null, false, false);
        if (Source != null) Source.HasPlace = false;
    }

    /// <summary>An object of that clip that no other element still needs.</summary>
    static SceneObject? TakeParked(AudioGroup group, AudioClip clip)
    {
        foreach (var parked in group.LoadedRoot.Children.Where(parked => parked.Name == clip.Name))
        {
            var owner = group.GetElements().Find(element => element.GameObject == parked);
            if (owner is { m_IsSpent: false }) continue;
            owner?.GiveUpObject();
            return parked;
        }
        return null;
    }

    void GiveUpObject()
    {
        Renew();
        Group!.RemoveElement(this);
        (GameObject, Source, Group) = (null, null, null);
    }

    /// <summary>The object of an element with a group stays for the next one, unless its clip goes as well.</summary>
    void DestroySource()
    {
        if (GameObject.Live() is not { } obj) return;
        if (UnloadClipOnStop || Group == null)
        {
            obj.Destroy();
            GameObject = null;
            Group?.RemoveElement(this);
        }
        else
            foreach (var component in obj.Components.ToArray()) component.DestroyNow();
        Source = null;
    }

    /// <summary>An object that its owner has moved elsewhere stays there.</summary>
    void MoveTo(SceneObject? root)
    {
        if (HasGroupRootAsParent) GameObject!.SetParent(root);
    }
}
