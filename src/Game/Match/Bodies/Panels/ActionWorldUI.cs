using PawBrawl.App.Cameras;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>Interface that belongs to a world object: on that one's own canvas, or on the screen's, following it. It shows while the object is on the screen.</summary>
public class ActionWorldUI : TQBehaviour
{
    ActionWorldObject? m_ReferenceObject;
    SceneObject? m_Attach;
    Area m_RectTransform = null!;

    /// <summary>Stands in the world, above its object.</summary>
    public bool ActionWorldCanvas { get; set; }

    public bool Visible { get; private set; } = true;

    public void SetVisible(bool visible)
    {
        Visible = visible;
        Object.SetActive(visible);
    }

    /// <param name="attach">What it follows on the screen; the object itself by default.</param>
    public void SetReferenceObject(ActionWorldObject reference, SceneObject? attach = null)
    {
        Forget();
        (m_ReferenceObject, m_Attach) = (reference, attach.Live() ?? reference.Object);
        reference.OnScreenIn += RefreshVisibility;
        reference.OnScreenOut += RefreshVisibility;
    }

    protected virtual void RefreshVisibility() => SetVisible(m_ReferenceObject!.OnScreen);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RectTransform = Get<Area>()!;
        m_RectTransform.IsValid("BuddyStats.m_RectTransform");
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (ActionWorldCanvas || m_Attach == null || CanvasUtility.GameCanvas is not { } canvas || CameraManager.Camera is not { } camera) return;
        m_RectTransform.AnchoredPosition = CanvasUtility.WorldToCanvasPosition(canvas.Area, camera, m_Attach.Position);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Forget();
    }

    void Forget()
    {
        if (m_ReferenceObject is not { } reference) return;
        reference.OnScreenIn -= RefreshVisibility;
        reference.OnScreenOut -= RefreshVisibility;
    }
}
