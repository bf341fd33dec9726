/*
 * Shows a text label at the canvas position of a world object. The first instance created
 * registers itself in s_Instance and hides; CreateUIName() copies it under the same parent and
 * hands the copy its target and text. From then on OnLateUpdate() moves each copy, so a template
 * must exist before any name is asked for.
 */
using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>A name that follows something in the world across the screen. The first one of a scene is the template of all others.</summary>
public sealed class IOName : TQBehaviour
{
    static IOName? s_Instance;

    SceneObject? m_ToFollow;
    Area? m_ParentTransform;
    Text m_Text = null!;

    /// <summary>It goes when what it follows is destroyed.</summary>
    public static IOName? CreateUIName(SceneObject toFollow, string name)
    {
        if (s_Instance == null)
        {
            TQLog.Error("IOName.CreateUIName() failed - s_Instance == null");
            return null;
        }
        var made = s_Instance.Object.Copy(s_Instance.Object.Parent).Get<IOName>()!;
        (made.m_ToFollow, made.m_ParentTransform) = (toFollow, s_Instance.Object.Parent.Live()?.Get<Area>());
        made.Object.SetActive(true);
        made.m_Text.Value = name;
        return made;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Text = Get<Text>()!;
        // Copies return here, as the template is already registered, and so are not hidden.
        if (s_Instance != null) return;
        s_Instance = this;
        Object.SetActive(false);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (m_ToFollow is not { } followed || m_ParentTransform.Live() is not { } parent) return;
        // The reference was found non-null above, so this is true only for a destroyed object.
        if (followed == null)
        {
            Object.Destroy();
            return;
        }
        m_Text.Enabled = followed.ActiveInHierarchy;
        if (CameraManager.Camera is not { } camera) return;
        // The offset is a share of the parent's height: 0.05 on a height of 1000 adds 50.
        Get<Area>()!.AnchoredPosition = CanvasUtility.WorldToCanvasPosition(parent, camera, followed.Position) + SettingsRSD.Instance.IONameOffset * parent.Height * Vector2.UnitY;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (ReferenceEquals(s_Instance, this)) s_Instance = null;
    }
}
