using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

/// <summary>A button that grows when it is chosen and shows when it is locked. Waits for its first user.</summary>
public sealed class ButtonSelectable : TQBehaviour
{
    const float c_Grown = 0.1f, c_Shrunk = -0.05f;

    Area m_Container = null!;
    SceneObject m_Icon = null!, m_Selected = null!, m_Locked = null!;

    public event Action? OnClick;

    public void SetSelected(bool selected, bool locked)
    {
        m_Selected.Live()?.SetActive(selected);
        SetLock(locked);
        if (m_Container == null) return;
        var beyond = new Vector2(selected ? c_Grown : c_Shrunk);
        (m_Container.AnchorMin, m_Container.AnchorMax) = (-beyond, Vector2.One + beyond);
    }

    public void SetLock(bool locked)
    {
        m_Locked.Live()?.SetActive(locked);
        m_Icon.Live()?.SetActive(!locked);
    }

    public void SetBiomeImage(Sprite sprite) => Show(m_Icon, sprite);
    public void SetLockedImage(Sprite sprite) => Show(m_Locked, sprite);

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Container, "Container");
        FindGameObject(out m_Icon, "Icon");
        FindGameObject(out m_Selected, "Selected");
        FindGameObject(out m_Locked, "Locked");
        if (Get<Button>() is { } button) button.Clicked += () => OnClick?.Invoke();
    }

    static void Show(SceneObject? part, Sprite sprite)
    {
        if (part.Live()?.Get<Image>() is { } image) image.Sprite = sprite;
    }
}
