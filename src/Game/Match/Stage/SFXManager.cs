using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Sound;

namespace PawBrawl.FX.Manager;

/// <summary>Sounds of the match, quieter from afar, and its music. The same sound at nearly the same moment is heard once.</summary>
public static class SFXManager
{
    const float c_Farthest = 30, c_MusicFade = 0.5f;

    /// <summary>Seconds.</summary>
    const double c_Apart = 0.05;

    static readonly Dictionary<Guid, double> s_StartedAt = [];

    static FmodAudioPlayer? Player => FmodAudioPlayer.IsInstanciated ? FmodAudioPlayer.Instance : null;

    /// <summary>None when nothing is to be heard.</summary>
    /// <param name="parameterValue">A number, or the name of one of the sound's variants.</param>
    /// <param name="quietest">So loud it is even from afar.</param>
    public static SoundInstance? CreateSFX(SoundEvent sound, Vector3? position = null, string? parameterName = null, object? parameterValue = null, float quietest = 0)
    {
        if (!sound.IsSet || World.Options.Headless || FmodAudioPlayer.Instance is not { } player || player == null) return null;
        if (s_StartedAt.TryGetValue(sound.Id, out double last) && World.Clock.Time - last is >= 0 and < c_Apart) return null;
        float volume = Math.Max(quietest, position is { } at ? Volume(at) : 1);
        if (volume <= 0) return null;
        s_StartedAt[sound.Id] = World.Clock.Time;
        var instance = player.PlaySound(sound.Id, position, parameterName: parameterName, paramValue: parameterValue);
        if (instance != null) instance.Volume = volume;
        return instance;
    }

    public static void CreateSFX(Vector3 position, IEnumerable<SoundEvent> sounds)
    {
        foreach (var sound in sounds) CreateSFX(sound, position);
    }

    /// <summary>In place of the music that plays; calm until the fight is near.</summary>
    public static void PlayGameplayMusic() => Player.Live()?.PlayMusic(EFmodEvent.PawBrawl_Music_Gameplay, c_MusicFade, "MatchState", "pre-match");

    /// <param name="value">A number or a label.</param>
    public static void SendMusicParameter(string name, object value) => Player.Live()?.SendMusicParameter(name, value);

    public static void StopMusic()
    {
        if (Player is { } player) player.StopBus(player.BusMusic);
    }

    /// <summary>From the point that the camera looks at.</summary>
    static float Volume(Vector3 position)
    {
        if (Visuals.Current.MainCamera is not { } camera) return 1;
        Vector3 eye = camera.Object.Position, forward = camera.Object.Forward;
        var seen = forward.Y < -0.01f ? eye - forward * (eye.Y / forward.Y) : eye;
        float share = Vector2.Distance(seen.XZ(), position.XZ()) / c_Farthest;
        return Math.Max(0, 1 - share * share);
    }
}
