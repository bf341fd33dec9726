namespace PawBrawl.Match.Announcements;

/// <summary>Calls out the great moments. Whoever can show them listens.</summary>
static class Announcer
{
    public static event Action<EAnnouncementType, Announcement, bool>? OnCall;

    /// <summary>Nothing more is called out in this match.</summary>
    public static event Action? OnEnd;

    public static void Call(EAnnouncementType type, Announcement words, bool interrupt = false) => OnCall?.Invoke(type, words, interrupt);
    public static void Call(EAnnouncementType type, string words, float? duration = null, bool interrupt = false) => Call(type, new Announcement(words, duration), interrupt);
    public static void End() => OnEnd?.Invoke();
}
