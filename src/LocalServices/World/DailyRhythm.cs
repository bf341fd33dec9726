namespace PawBrawl.LocalServices.World;

/// <summary>An islander plays twice a day, half a day apart, at hours of their own: somebody is always there.</summary>
/// <param name="Came">When they last came online.</param>
/// <param name="LastSeen">Now, or when they left.</param>
readonly record struct DailyRhythm(DateTimeOffset Came, DateTimeOffset LastSeen, bool IsOnline)
{
    public static DailyRhythm Of(string islander, DateTimeOffset now)
    {
        var habit = Habit.Of(islander);
        var today = new DateTimeOffset(now.UtcDateTime.Date, TimeSpan.Zero);
        var visits = from day in new[] { today.AddDays(-1), today }
                     from half in new[] { 0, 1 }
                     let came = day.AddMinutes(habit % 700 + half * 720)
                     select (Came: came, Left: came.AddMinutes(30 + (habit + half) % 90));
        var last = visits.Last(visit => visit.Came <= now);
        return new DailyRhythm(last.Came, last.Left < now ? last.Left : now, last.Left >= now);
    }
}
