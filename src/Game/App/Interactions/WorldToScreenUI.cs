using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Interactions;

/// <summary>An element on the game's canvas that stays over a place or an object of the world. It comes from a pool and goes back by itself.</summary>
public sealed class WorldToScreenUI : TQBehaviour
{
    /// <summary>Units between the edge of the screen and an element that stays on it.</summary>
    const float c_Margin = 8;

    [Setting] EWorldToScreenType m_UIType = EWorldToScreenType.Count;

    /// <summary>It is whole as long as its place or any of it can be seen.</summary>
    [Setting] bool m_StaysWhole;

    /// <summary>How far it steps aside where the screen ends above it, instead of covering what it stands over.</summary>
    [Setting] float m_StepsAside;

    Action<WorldToScreenUI>? m_Release;
    SceneObject? m_TransformToFollow;
    Area? m_CanvasRect;
    UI_CommonAnimator? m_Animator;
    Vector3 m_FollowOffset, m_LastTargetPosition;

    public EWorldToScreenType UIType => m_UIType;
    public bool IsShown { get; private set; } = true;

    /// <summary>Where it belongs on the canvas.</summary>
    public Vector2 Place { get; private set; }

    /// <summary>How far beside and above its place it is shown.</summary>
    public Vector2 Shift
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Move();
        }
    }

    /// <param name="release">Takes it back into its pool.</param>
    public void Initialize(Action<WorldToScreenUI> release)
    {
        m_Release = release;
        Get<Area>().IsValid("WorldToScreenUI.m_RectTransform");
        m_Animator = Object.GetBelow<UI_CommonAnimator>(includeInactive: true);
    }

    /// <param name="followOffset">In the world, from the object's place.</param>
    public void Show(SceneObject target, Vector3 followOffset)
    {
        m_TransformToFollow = target;
        Show(target.Position, followOffset);
    }

    /// <summary>Stays where it is on the screen when the camera moves.</summary>
    public void Show(Vector3 position, Vector3 followOffset)
    {
        m_Animator.Live()?.Play();
        (m_LastTargetPosition, m_FollowOffset, IsShown) = (position, followOffset, true);
        m_CanvasRect = CanvasUtility.GameCanvas.Live()?.Area;
        Follow();
    }

    public void SetOffset(Vector3 followOffset) => m_FollowOffset = followOffset;

    public void Hide(bool hideWithAnimation)
    {
        IsShown = false;
        if (hideWithAnimation && m_Animator != null) m_Animator.PlayMirrored(Release);
        else Release();
    }

    public void Release()
    {
        m_TransformToFollow = null;
        m_Release?.Invoke(this);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CameraManager.OnCameraUpdated += UpdatePosition;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CameraManager.OnCameraUpdated -= UpdatePosition;
    }

    void UpdatePosition(Camera camera)
    {
        if (m_TransformToFollow != null && Object.ActiveInHierarchy) Follow();
    }

    void Follow()
    {
        if (m_CanvasRect == null || CameraManager.Camera is not { } camera || Get<Area>() is not { } area) return;
        var at = CanvasUtility.WorldToCanvasPosition(m_CanvasRect, camera, (m_TransformToFollow != null ? m_TransformToFollow.Position : m_LastTargetPosition) + m_FollowOffset);
        var (screen, own) = (m_CanvasRect.Rect, area.Rect);
        if (m_StaysWhole && (screen.Contains(at) || screen.Overlaps(own with { X = own.X + at.X, Y = own.Y + at.Y })))
        {
            var (lowest, highest) = (screen.Min - own.Min + new Vector2(c_Margin), screen.Max - own.Max - new Vector2(c_Margin));
            float aside = m_StepsAside * Math.Clamp((at.Y - highest.Y) / own.Height * 2, 0, 1);
            at.X += at.X + aside > highest.X ? -aside : aside;
            at = Vector2.Max(lowest, Vector2.Min(at, highest));
        }
        Place = at;
        Move();
    }

    void Move()
    {
        if (Get<Area>() is { } area) area.AnchoredPosition = Place + Shift;
    }
}
