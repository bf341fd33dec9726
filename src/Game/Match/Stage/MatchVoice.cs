using PawBrawl.Engine.Sound;

namespace PawBrawl.FX.Manager;

/// <summary>
/// The voice of the match. It never talks over itself: phases of the match cut a knock-out short, a newer knock-out takes the place of one that
/// still waits, and what would come too late is left out.
/// </summary>
public static class MatchVoice
{
    readonly record struct Line(Guid Sound, bool IsPhase, double At, string? Parameter, object? Value);

    /// <summary>Seconds.</summary>
    const double c_Latest = 1;

    static readonly List<Line> s_Waiting = [];
    static SoundInstance? s_Speaking;
    static bool s_IsPhase;

    /// <param name="isPhase">It tells how far the match is.</param>
    /// <param name="value">The name of one of the sound's variants.</param>
    public static void Say(Guid sound, bool isPhase = false, string? parameter = null, object? value = null)
    {
        var line = new Line(sound, isPhase, World.Clock.RealTime, parameter, value);
        if (s_Speaking is not { IsPlaying: true })
        {
            Speak(line);
            return;
        }
        s_Waiting.RemoveAll(static waiting => !waiting.IsPhase);
        s_Waiting.Add(line);
        if (isPhase && !s_IsPhase) s_Speaking.Stop(fade: true);
    }

    static void Speak(Line line)
    {
        s_IsPhase = line.IsPhase;
        s_Speaking = SFXManager.CreateSFX(new SoundEvent(line.Sound), parameterName: line.Parameter, parameterValue: line.Value);
        if (s_Speaking != null) s_Speaking.Stopped += Next;
    }

    static void Next()
    {
        s_Waiting.RemoveAll(static line => World.Clock.RealTime - line.At > c_Latest);
        if (s_Waiting.Count == 0) return;
        var line = s_Waiting[0];
        s_Waiting.RemoveAt(0);
        Speak(line);
    }
}
