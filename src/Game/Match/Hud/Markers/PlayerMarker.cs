using PawBrawl.App.Panels;
using PawBrawl.Backend.Requests;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.UI.Motion;

namespace PawBrawl.Match.Hud.Markers;

/// <summary>Points to a teammate, with his face and what he says.</summary>
public sealed class PlayerMarker : TargetMarker
{
    /// <summary>Units between two faces; the share of their way apart that keeps them from changing sides all the time.</summary>
    const float c_Apart = 52, c_Stays = 0.25f;

    /// <summary>Units from a face's middle in which somebody is behind it.</summary>
    const float c_Covers = 44;

    static readonly List<PlayerMarker> s_Markers = [];

    [Setting] Color c_AllyColor = Color.Parse("7FF2FF");
    [Setting] Color c_EnemyColor = Color.Parse("FF5F57");

    Image m_AvatarIcon = null!, m_BorderImg = null!, m_ArrowBorder = null!, m_OnTopCommunicationImage = null!, m_NextToCommunicationImage = null!;
    CanvasGroup m_Face = null!;
    VoduzNetworker? m_Avatar;
    NetworkPlayerStatus? m_Seat;
    Routine? m_OnTopEnd, m_NextToEnd;
    float m_Angle, m_Aside;

    public void SetupPlayerMarker()
    {
        if (!NetworkerTarget.IsValid("Networker targeted") || !TargetOwner.IsValid("player marker owner")) return;
        var color = NetworkerTarget.Team == TargetOwner.Team ? c_AllyColor : c_EnemyColor;
        ChangeAvatarIcon();
        ChangeAvatarBorderColor(color);
        ChangeArrowBorderColor(color);
    }

    public void ChangeAvatarBorderColor(Color color)
    {
        if (m_BorderImg != null) m_BorderImg.Color = color;
    }

    public void ChangeArrowBorderColor(Color color)
    {
        if (m_ArrowBorder != null) m_ArrowBorder.Tint = color;
    }

    /// <param name="duration">Seconds.</param>
    public void DisplayCommunicationOnTopOfMarker(FriendlyID friendlyID, float duration) => DisplayCommunication(m_OnTopCommunicationImage, ref m_OnTopEnd, "ShowOnTopCommunication", friendlyID, duration);
    public void DisplayCommunicationNextToMarker(FriendlyID friendlyID, float duration) => DisplayCommunication(m_NextToCommunicationImage, ref m_NextToEnd, "ShowNextToCommunication", friendlyID, duration);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Face, "Face");
        FindComponent(out m_AvatarIcon, "Avatar");
        FindComponent(out m_BorderImg, "BorderAvatar");
        FindComponent(out m_ArrowBorder, "Border");
        FindComponent(out m_OnTopCommunicationImage, "OnTopCommunication");
        FindComponent(out m_NextToCommunicationImage, "NextToCommunication");
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        s_Markers.Add(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        s_Markers.Remove(this);
    }

    /// <summary>Faces of teammates in the same direction stand side by side.</summary>
    protected override float PlaceOnRing(float angle, float radius)
    {
        m_Angle = angle;
        float aside = 0;
        int own = s_Markers.IndexOf(this);
        for (int i = 0; i < s_Markers.Count; i++)
        {
            var other = s_Markers[i];
            if (other == this || !other.IsShown) continue;
            float way = MathF.IEEERemainder(angle - other.m_Angle, MathF.Tau), side = way + (m_Aside - other.m_Aside) * c_Stays;
            int sign = side > 0 || side == 0 && own > i ? 1 : -1;
            aside += sign * MathF.Max(0, c_Apart / radius - sign * way) / 2;
        }
        m_Aside += (aside - m_Aside) * MathF.Min(1, c_Speed * World.Clock.Delta);
        return angle + m_Aside;
    }

    protected override void OnStart()
    {
        base.OnStart();
        // The portrait may have been taken while this marker was still hidden.
        if (m_Seat is { } seat) ShowFace(seat.AvatarThumbnail);
        m_Avatar = NetworkerTarget as VoduzNetworker;
        if (m_Avatar == null) return;
        m_Avatar.OnKilled += Hide;
        m_Avatar.OnRespawn += Show;
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (IsShown && m_Face != null) GivesWay.Fade(m_Face, CoversSomebody());
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Seat is { } seat) seat.OnAvatarThumbnailChangedEvt -= ShowFace;
        if (m_Avatar is not { } avatar) return;
        avatar.OnKilled -= Hide;
        avatar.OnRespawn -= Show;
    }

    bool CoversSomebody() => Get<Area>()?.Parent is { } ring && GivesWay.Covers(ring, new Rect(Object.LocalPosition.X, Object.LocalPosition.Y, 0, 0).Grow(c_Covers), deposits: true);

    void Hide() => Object.SetActive(false);
    void Show() => Object.SetActive(true);

    void ChangeAvatarIcon()
    {
        if (!(NetworkerTarget as VoduzNetworker).IsValid("voduzNetworker") || !((VoduzNetworker)NetworkerTarget!).NetworkPlayerStatus.IsValid("voduzNetworker.NetworkPlayerStatus")) return;
        m_Seat = ((VoduzNetworker)NetworkerTarget!).NetworkPlayerStatus!;
        m_Seat.OnAvatarThumbnailChangedEvt += ShowFace;
        ShowFace(m_Seat.AvatarThumbnail);
    }

    void ShowFace(Sprite? portrait)
    {
        if (m_AvatarIcon != null && portrait != null) m_AvatarIcon.Sprite = AvatarPortraits.Face(portrait);
    }

    static void DisplayCommunication(Image bubble, ref Routine? end, string animation, FriendlyID id, float duration)
    {
        if (bubble == null) return;
        if (bubble.Object.GetAll<Image>(includeInactive: true) is [_, var picture, ..]) picture.Sprite = MainLobbyHelper.GetInventoryItemSprite(id);
        bubble.Object.SetActive(true);
        AnimActivator.PlayAnimations(bubble.Object, animation);
        // Stops the timer of the message before, which would hide this one too early.
        end?.Stop();
        end = CoroutineManager.Delay(duration, () => AnimActivator.PlayAnimations(bubble.Live()?.Object, animation, mirrored: true, onEndAnimation: () => bubble.Live()?.Object.SetActive(false)));
    }
}
