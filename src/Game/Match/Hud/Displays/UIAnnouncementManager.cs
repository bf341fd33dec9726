using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Announcements;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>What the match calls out over the fight. Each kind's text is the part "NormalAnnouncementText" and so on.</summary>
public sealed class UIAnnouncementManager : TQBehaviour
{
    const string c_TextName = "{0}AnnouncementText", c_Unavailable = "{0} do not exist in the current context, and is not available";

    static UIAnnouncementManager? s_Instance;

    readonly Dictionary<EAnnouncementType, AnnouncementQueue> m_AnnouncementQueues = [];
    bool m_Stoped;

    /// <summary>A line of that kind is on the screen.</summary>
    public static bool IsShowing(EAnnouncementType type) => s_Instance.Live()?.m_AnnouncementQueues.GetValueOrDefault(type) is { IsShowing: true };

    public static void DisplayAnnouncement(EAnnouncementType type, string message, float? duration = null, bool interrupt = false) =>
        DisplayAnnouncement(type, new Announcement(message, duration), interrupt);

    public static void DisplayAnnouncement(EAnnouncementType type, Announcement announcement, bool interrupt = false)
    {
        if (s_Instance.Live() is not { } display) TQLog.Warning(string.Format(c_Unavailable, nameof(UIAnnouncementManager)));
        else if (display.m_Stoped) return;
        else if (MatchSettingsRSD.Instance is not { } settings) TQLog.Warning(string.Format(c_Unavailable, nameof(MatchSettingsRSD)));
        else if (!settings.GameAnouncement) return;
        else if (display.m_AnnouncementQueues.TryGetValue(type, out var queue)) queue.Add(announcement, interrupt);
        else TQLog.Error($"Announcement {type} was not created, or its text is missing");
    }

    public static void Clear()
    {
        if (s_Instance.Live() is not { } display) return;
        foreach (var queue in display.m_AnnouncementQueues.Values) queue.Clear();
    }

    /// <summary>Nothing more is called out in this match.</summary>
    public static void Stop()
    {
        if (s_Instance.Live() is { } display) display.m_Stoped = true;
    }

    static void End()
    {
        Clear();
        Stop();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        s_Instance = this;
        Announcer.OnCall += DisplayAnnouncement;
        Announcer.OnEnd += End;
        foreach (var type in (ReadOnlySpan<EAnnouncementType>)[EAnnouncementType.Normal, EAnnouncementType.Big, EAnnouncementType.Kill])
            if (Object.Find(string.Format(c_TextName, type))?.Get<Text>() is { } label)
                (m_AnnouncementQueues[type] = ComponentContainer.AddTQComponent<AnnouncementQueue>()).Setup(label);
    }

    protected override void OnStart()
    {
        base.OnStart();
        CanvasUtility.SetSortingOrder(Object, ECanvasSortingLayer.AnnouncementUI, 0);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Announcer.OnCall -= DisplayAnnouncement;
        Announcer.OnEnd -= End;
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }
}
