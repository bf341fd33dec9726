using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Sound;

namespace PawBrawl.Services.Audio;

/// <summary>
/// All that the game plays: music, one ambience, sounds, and the four buses they run through. Events are members of
/// <see cref="EFmodEvent"/>. Until the master banks are loaded everything is ignored.
/// </summary>
public sealed partial class FmodAudioPlayer : TQBehaviourManager<FmodAudioPlayer>
{
    static readonly Dictionary<string, Guid> s_FindGUIDCache = [];

    readonly Dictionary<Guid, FmodEventSoundInstance> m_EventsSound = [];
    SoundInstance? m_AmbiantTrack;
    bool m_AwakeFailed;

    /// <summary>Writes a line for everything that is played.</summary>
    public static bool DebugLogSounds { get; set; }

    public FmodAudioBankManager BankManager { get; private set; } = null!;

    /// <summary>Samples per second that the device is given.</summary>
    public int SampleRate { get; private set; }

    /// <summary>Whether it could not start; it then stays silent for good.</summary>
    public bool IsError => m_AwakeFailed;

    bool AreEffectsRefused => m_AwakeFailed || BusEffects is not { IsLocked: false };

    public static void Log(string message)
    {
        if (DebugLogSounds) TQLog.Info("Audio: " + message);
    }

    /// <summary>Starts a sound and gives it to the caller. None while the effects bus is locked.</summary>
    /// <param name="position">Where it sounds in the world; without it and <paramref name="attach"/> it has no place.</param>
    /// <param name="release">Without it the caller may start it again later.</param>
    /// <param name="paramValue">A number or a label.</param>
    /// <param name="attach">The object that it moves with.</param>
    /// <param name="volume">From its first moment on, like <paramref name="pitch"/>: set later, a blow would begin at full level.</param>
    public SoundInstance? PlaySound(Guid guid, Vector3? position = null, bool release = true, string? parameterName = null, object? paramValue = null, SceneObject? attach = null, float volume = 1, float pitch = 1)
    {
        if (AreEffectsRefused || CreateInstance(guid) is not { } sound) return null;
        (sound.Position, sound.Volume, sound.Pitch) = (position, volume, pitch);
        if (attach != null) AttachSound(sound, attach);
        sound.Start();
        if (parameterName != null) ApplyParameter(sound, parameterName, paramValue);
        if (release) sound.Release();
        return sound;
    }

    /// <summary>A sound that is ready but not started.</summary>
    public SoundInstance? GetEvent(Guid guid, Vector3? position = null)
    {
        if (m_AwakeFailed || CreateInstance(guid) is not { } sound) return null;
        sound.Position = position;
        return sound;
    }

    /// <summary>Lets a sound move with an object. It stays where the object was last once that is gone.</summary>
    public void AttachSound(SoundInstance sound, SceneObject attach)
    {
        if (AreEffectsRefused) return;
        sound.Follow(() => attach != null ? attach.Position : null);
    }

    public void PlayAmbiant(Guid guid)
    {
        if (AreEffectsRefused) return;
        Log("Play ambiant " + NameOf(guid));
        End(ref m_AmbiantTrack);
        m_AmbiantTrack = CreateInstance(guid);
        m_AmbiantTrack?.Start();
    }

    /// <summary>Plays a sound and calls back when it has ended; at once if no bank has it.</summary>
    /// <exception cref="ArgumentException">The same event is still playing this way.</exception>
    public void PlaySoundEvent(Guid guid, Action? onStopped)
    {
        if (AreEffectsRefused) return;
        var sound = new FmodEventSoundInstance(guid, onStopped);
        m_EventsSound.Add(guid, sound);
        if (!sound.IsPlaying) sound.FmodEventCallback();
    }

    public void RemoveSoundEvent(Guid guid)
    {
        if (!m_AwakeFailed && m_EventsSound.Remove(guid, out var sound)) sound.Dispose();
    }

    /// <summary>An event by its path, such as "event:/Menu/PopUp/Open".</summary>
    public static Guid? FindGUID(string? path)
    {
        if (path == null) return null;
        if (s_FindGUIDCache.TryGetValue(path, out var known)) return known;
        if (EFmodEvent.Find(path.Replace("event:/", "").Replace('/', '_')) is not { } found) return null;
        return s_FindGUIDCache[path] = found;
    }

    internal static SoundInstance? CreateInstance(Guid guid) => EFmodEvent.NameOf(guid) is { } name ? SoundEngine.Current.Create(name) : null;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!IsRegistered) return;
        try
        {
            SampleRate = SoundFormat.SampleRate;
            BankManager = new();
            Object.Add<Ear>();
        }
        catch (Exception e)
        {
            TQLog.Error("FmodAudioPlayer.Awake() failed due to excepetion:\n" + e);
            m_AwakeFailed = true;
        }
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_AwakeFailed) return;
        if (Visuals.Current.MainCamera is { } camera) (Object.Position, Object.Rotation) = (camera.Object.Position, camera.Object.Rotation);
        for (var i = 0; i < m_SoundTransitions.Count;)
        {
            if (m_SoundTransitions[i].FireUpdate()) m_SoundTransitions.RemoveAt(i);
            else i++;
        }
    }

    /// <summary>A number sets a numeric parameter, a text a label; anything else is the caller's fault.</summary>
    static void ApplyParameter(SoundInstance sound, string name, object? value)
    {
        if (value is float number) sound.SetParameter(name, number);
        else sound.SetParameter(name, (string?)value ?? "");
    }

    static void End(ref SoundInstance? track, bool fade = false)
    {
        track?.Stop(fade);
        track?.Release();
        track = null;
    }

    static string NameOf(Guid guid) => EFmodEvent.NameOf(guid) ?? guid.ToString();
}
