/*
 * Copies the effect prefab onto the button of the same object at each click. Activate and
 * Deactivate only set a flag that CreateFx checks, so the click stays subscribed until the object
 * is destroyed.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Effects;

/// <summary>Puts an effect on a button with each click. Waits for its first user.</summary>
public sealed class FXOnClick : TQBehaviour
{
    [Setting] SceneObject? m_FXPrefab;
    [Setting] bool m_Enable = true;
    Button? m_Button;

    public void Activate() => m_Enable = true;
    public void Deactivate() => m_Enable = false;

    public void CreateFx()
    {
        // Direct calls are held to the same conditions as clicks.
        if (m_Enable && m_FXPrefab != null && m_Button != null) m_FXPrefab.Copy(m_Button.Object);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Button = Get<Button>();
        if (m_Button.IsValid("FXOnClick.m_Button")) m_Button.Clicked += CreateFx;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Button != null) m_Button.Clicked -= CreateFx;
    }
}
