/*
 * Moves the child named "UI" from a scene object into the game's canvas, then keeps it over that
 * object's parent. OnCreate remembers the parent and moves the child, and OnLateUpdate turns the
 * parent's world position into a canvas position. OnDestroyed has to remove the child itself,
 * because once moved it no longer stands below this object.
 */
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Panels;

/// <summary>
/// Interface that belongs to an object of the scene: it moves into the game's canvas and stays over that object. Waits for its
/// first user.
/// </summary>
public sealed class AttachedUI : TQBehaviour
{
    const string c_DynamicLayer = "DynamicLayer";

    SceneObject? m_AttachedObject;
    SceneObject m_UI = null!;
    Area? m_RectTransform;

    public SceneObject UI => m_UI;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_AttachedObject = Object.Parent;
        if (Finder.FindGameObject(out m_UI, Object, "UI"))
        {
            if (GameManager.Instance.Live()?.GameUI is { } game)
            {
                m_UI.SetParent(game.Find(c_DynamicLayer) ?? game, keepWorld: false);
                m_UI.LocalScale = Vector3.One;
            }
            m_RectTransform = m_UI.Get<Area>();
            m_UI.LocalPosition = Vector3.Zero;
            m_UI.Rotation = Quaternion.Identity;
        }
        Get<Canvas>().Live()?.Destroy();
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        // Without a canvas or a camera the interface keeps its last place for this frame.
        if (m_AttachedObject == null || m_RectTransform == null || CanvasUtility.GameCanvas is not { } canvas || CameraManager.Camera is not { } camera) return;
        m_RectTransform.AnchoredPosition = CanvasUtility.WorldToCanvasPosition(canvas.Area, camera, m_AttachedObject.Position);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_UI != null) m_UI.Destroy();
    }
}
