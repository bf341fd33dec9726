using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Announcements;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Shows the announcements of one kind, one after the other.</summary>
public sealed class AnnouncementQueue : TQObject
{
    const string c_Fade = "Fade", c_Call = "call", c_DeepCall = "call-deep";

    /// <summary>Deeper colours stand on a light outline.</summary>
    const float c_Light = 0.6f;

    readonly List<Announcement> m_AnnouncementList = [];
    Text? m_AnnouncementText;

    /// <summary>What appears and goes: the plate that a text stands on, or the text alone.</summary>
    SceneObject? m_Line;
    Announcement? m_CurrentAnnouncement;

    /// <summary>When the current one begins to fade. None while nothing is shown and while it fades.</summary>
    double? m_NextClearTime;

    public bool IsShowing => m_CurrentAnnouncement != null;

    public void Setup(Text label)
    {
        m_AnnouncementText = label;
        label.Value = "";
        m_Line = label.Object.Parent is { } plate && plate.Name.EndsWith("Line") ? plate : label.Object;
        label.Object.SetActive(false);
        m_Line.SetActive(false);
    }

    /// <param name="interrupt">The one on screen makes room for it at once.</param>
    public void Add(Announcement announcement, bool interrupt)
    {
        if (MatchSettingsRSD.Instance == null) return;
        if (!interrupt)
        {
            m_AnnouncementList.Add(announcement);
            return;
        }
        m_AnnouncementList.Insert(0, announcement);
        if (m_NextClearTime != null) m_NextClearTime = World.Clock.Time;
    }

    /// <summary>Nothing is shown, nothing waits.</summary>
    public void Clear()
    {
        ClearCurrent();
        m_AnnouncementList.Clear();
    }

    public override void Update()
    {
        base.Update();
        if (m_CurrentAnnouncement == null && m_AnnouncementList is [var next, ..]) Show(next);
        if (m_NextClearTime is not { } end || World.Clock.Time <= end) return;
        m_NextClearTime = null;
        AnimActivator.PlayAnimations(m_Line.Live(), c_Fade, mirrored: true, ClearCurrent);
    }

    void Show(Announcement next)
    {
        m_CurrentAnnouncement = next;
        m_AnnouncementList.Remove(next);
        next.Start();
        m_NextClearTime = World.Clock.Time + next.Duration;
        if (m_AnnouncementText.Live() is not { } label) return;
        label.Object.SetActive(true);
        m_Line!.SetActive(true);
        if (next.Box is { } box && m_Line.Get<Image>() is { } plate) plate.Style = box;
        if (next.Icon is { } icon && m_Line.Find("Icon")?.Get<Image>() is { } sign) sign.Icon = icon;
        if (m_Line.Find("PlayerName")?.Get<Text>() is { } name) name.Value = next.Name ?? "";
        label.Value = next.Message;
        if (next.Color is { } color) label.Color = color;
        if (label.Style is c_Call or c_DeepCall) label.Style = IsDeep(next, label.Color) ? c_DeepCall : c_Call;
        AnimActivator.PlayAnimations(m_Line, c_Fade);
    }

    /// <param name="shown">Its own, or what the last one has left.</param>
    static bool IsDeep(Announcement next, Color shown) => next.Color == null && next.Message.Contains("<color=") || 0.3f * shown.R + 0.59f * shown.G + 0.11f * shown.B < c_Light;

    void ClearCurrent()
    {
        if (m_CurrentAnnouncement is not { } ended) return;
        // First, since an animation that is stopped calls back too.
        (m_CurrentAnnouncement, m_NextClearTime) = (null, null);
        if (m_Line.Live() is { } line)
        {
            AnimActivator.StopAnimations(line, c_Fade);
            line.SetActive(false);
            m_AnnouncementText!.Object.SetActive(false);
        }
        ended.End();
    }
}
