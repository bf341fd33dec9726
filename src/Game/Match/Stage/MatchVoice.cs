using PawBrawl.Engine.Sound;
using PawBrawl.Match.Rules;

namespace PawBrawl.FX.Manager;

/// <summary>What the voice of the match has to say, from the least important.</summary>
public enum ECall { Fight, Team, Phase }

/// <summary>
/// The voice of the match. It never talks over itself: what matters more cuts short what it says, and so does each new phase of the match. Anything else waits, the
/// newest in place of the one before, and is left out when it would come too late.
/// </summary>
public static class MatchVoice
{
    sealed record Line(Guid Sound, ECall Rank, double At, string? Parameter, object? Value);

    /// <summary>Seconds.</summary>
    const double c_Latest = 1;

    static Line? s_Next;
    static SoundInstance? s_Speaking;
    static ECall s_Rank;

    /// <summary>A call that no bank has takes nobody's place. After the whistle only the match itself is spoken of.</summary>
    /// <param name="value">The name of one of the sound's variants.</param>
    public static void Say(Guid sound, ECall rank = ECall.Fight, string? parameter = null, object? value = null)
    {
        if (rank < ECall.Phase && MatchCourse.IsDecided) return;
        if (World.Options.Headless || EFmodEvent.NameOf(sound) is not { } name || !SoundEngine.Current.Events.Contains(name)) return;
        var line = new Line(sound, rank, World.Clock.RealTime, parameter, value);
        if (s_Speaking is not { IsPlaying: true })
        {
            Speak(line);
            return;
        }
        if (s_Next is { } waiting && waiting.Rank > rank) return;
        s_Next = line;
        if (rank > s_Rank || rank == ECall.Phase) s_Speaking.Stop(fade: true);
    }

    static void Speak(Line line)
    {
        (s_Next, s_Rank) = (null, line.Rank);
        s_Speaking = SFXManager.CreateSFX(new SoundEvent(line.Sound), parameterName: line.Parameter, parameterValue: line.Value);
        if (s_Speaking != null) s_Speaking.Stopped += Next;
    }

    static void Next()
    {
        if (s_Next is not { } line) return;
        s_Next = null;
        if (World.Clock.RealTime - line.At <= c_Latest) Speak(line);
    }
}
