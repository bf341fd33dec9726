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

    /// <summary>How much is left of a sound that does not concern the player: near him, if it is another's, and so far away.</summary>
    const float c_Others = 0.75f, c_OthersCrystals = 0.2f, c_Elsewhere = 0.56f, c_Near = 3, c_Away = 10;

    static readonly Dictionary<Guid, (double At, float Volume, SoundInstance? Sound)> s_Started = [];
    static readonly ClimbingSound s_OwnCrystals = new(EFmodEvent.PawBrawl_Pickup_CrystalCollect);

    /// <summary>The player's avatar: what sounds far from it concerns him less.</summary>
    public static SceneObject? Hero { get; set; }

    static FmodAudioPlayer? Player => FmodAudioPlayer.IsInstanciated ? FmodAudioPlayer.Instance : null;

    /// <summary>None when nothing is to be heard.</summary>
    /// <param name="parameterValue">A number, or the name of one of the sound's variants.</param>
    /// <param name="quietest">So loud it is even from afar.</param>
    /// <param name="hero">The avatar that does it, or that it befalls, if it is anybody's.</param>
    public static SoundInstance? CreateSFX(SoundEvent sound, Vector3? position = null, string? parameterName = null, object? parameterValue = null, float quietest = 0, SceneObject? hero = null)
    {
        if (!sound.IsSet || World.Options.Headless || FmodAudioPlayer.Instance is not { } player || player == null) return null;
        float volume = Math.Max(quietest, position is { } at ? Volume(at) : 1);
        if (volume <= 0) return null;
        bool isCrystal = sound.Id == EFmodEvent.PawBrawl_Pickup_CrystalCollect;
        double now = World.Clock.Time;
        bool isRepeated = s_Started.TryGetValue(sound.Id, out var last) && now - last.At is >= 0 and < c_Apart;
        if (isCrystal && hero != null && hero == Hero)
        {
            bool isTaken = isRepeated && last.Sound is { IsPlaying: true };
            s_OwnCrystals.Play(isTaken ? last.Sound : null);
            if (isTaken) s_Started[sound.Id] = last with { Volume = 1 };
            return null;
        }
        if (position is { } place) volume *= Concern(place, hero) * (isCrystal ? c_OthersCrystals : 1);
        if (isRepeated)
        {
            // Two are heard as one: the one that concerns the player more.
            if (volume <= last.Volume || last.Sound is not { IsPlaying: true } heard) return null;
            (heard.Volume, heard.Position) = (volume, position);
            s_Started[sound.Id] = last with { Volume = volume };
            return null;
        }
        var instance = player.PlaySound(sound.Id, position, parameterName: parameterName, paramValue: parameterValue, volume: volume);
        s_Started[sound.Id] = (now, volume, instance);
        return instance;
    }

    public static void CreateSFX(Vector3 position, IEnumerable<SoundEvent> sounds, SceneObject? hero = null)
    {
        foreach (var sound in sounds) CreateSFX(sound, position, hero: hero);
    }

    /// <summary>In place of the music that plays; calm until the fight is near.</summary>
    public static void PlayGameplayMusic() => Player.Live()?.PlayMusic(EFmodEvent.PawBrawl_Music_Gameplay, c_MusicFade, "MatchState", "pre-match");

    /// <param name="value">A number or a label.</param>
    public static void SendMusicParameter(string name, object value) => Player.Live()?.SendMusicParameter(name, value);

    /// <summary>The music of the match ends as it does for the player, and goes on so under the results.</summary>
    public static void SendResult(bool isWon, bool isDraw)
    {
        SendMusicParameter("PlayerHealth", 1f);
        SendMusicParameter("Result", isDraw ? "draw" : isWon ? "won" : "lost");
    }

    public static void StopMusic()
    {
        if (Player is { } player) player.StopBus(player.BusMusic);
    }

    /// <summary>1 for what the player does and what befalls him, wherever it is.</summary>
    static float Concern(Vector3 place, SceneObject? hero)
    {
        if (Hero.Live() is not { } own || hero == own) return 1;
        float near = hero != null ? c_Others : 1, away = Math.Clamp((Vector2.Distance(own.Position.XZ(), place.XZ()) - c_Near) / (c_Away - c_Near), 0, 1);
        return near + (c_Elsewhere - near) * away;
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
