namespace PawBrawl.Services.Platform;

/// <summary>Logs the time between two marks made on the same thing, such as a package that is loaded.</summary>
public static class TimeProfiler
{
    const string c_Tag = "TimeProfiler";

    sealed class CTimeProfile
    {
        public int Step;
        public double Time;
    }

    static Dictionary<object, CTimeProfile>? s_ReferenceToStartTime;

    /// <summary>Until this is called, marks cost nothing and say nothing.</summary>
    public static void ActivateTimeProfiler() => s_ReferenceToStartTime ??= [];

    public static void MarkTime(object reference, bool removeReference = false)
    {
        if (s_ReferenceToStartTime == null) return;
        var now = World.Clock.RealTime;
        if (!s_ReferenceToStartTime.TryGetValue(reference, out var profile))
        {
            if (!removeReference) s_ReferenceToStartTime[reference] = new() { Time = now };
            return;
        }

        profile.Step++;
        TQLog.Log(c_Tag, $"TimeProfiler.MarkTime('{reference}') -> '{profile.Step}' - {now - profile.Time}");
        if (removeReference) s_ReferenceToStartTime.Remove(reference);
        else profile.Time = now;
    }
}
