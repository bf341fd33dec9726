namespace PawBrawl.Match.Announcements;

/// <summary>A kind has a line of its own on the screen.</summary>
public enum EAnnouncementType { Big, Normal, Kill, Count }

/// <summary>A line that is shown over the fight for a moment.</summary>
/// <param name="message">May be marked up.</param>
/// <param name="duration">Seconds.</param>
/// <param name="color">Without one the line keeps the last one's.</param>
/// <param name="box">The look of the line's plate, if it has one.</param>
/// <param name="icon">Beside the words, where the line has a place for one.</param>
/// <param name="name">Of the player it is about, in small letters below, where the line has a place for it.</param>
public sealed class Announcement(string message, float? duration = null, Color? color = null, Action? onStart = null, Action? onEnd = null, string? box = null, string? icon = null, string? name = null)
{
    public const float c_DefaultDuration = 3;

    readonly Action? m_OnStart = onStart, m_OnEnd = onEnd;

    public string Message { get; } = message;
    public float Duration { get; } = duration ?? c_DefaultDuration;
    public Color? Color { get; } = color;
    public string? Box { get; } = box;
    public string? Icon { get; } = icon;
    public string? Name { get; } = name;

    public void Start() => m_OnStart?.Invoke();
    public void End() => m_OnEnd?.Invoke();
}
