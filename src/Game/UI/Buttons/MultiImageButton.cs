using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Buttons;

/// <summary>A button whose pictures all light up and sink with it, not only its own box.</summary>
public class MultiImageButton : Button
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Object.FollowControl();
    }
}

/// <summary>Its label gets darker with it too. Waits for its first user.</summary>
public sealed class MultiImageTextButton : MultiImageButton
{
    static readonly Color s_Pressed = new(0.84f, 0.84f, 0.84f), s_Disabled = new(0.6f, 0.6f, 0.6f);

    [Setting] Text? m_TargetText;
    Color m_OwnColor;
    bool m_IsTinted;

    protected override void OnCreate()
    {
        base.OnCreate();
        StateChanged += TintLabel;
    }

    void TintLabel(EControlState state)
    {
        if (m_TargetText == null) return;
        if (!m_IsTinted) m_OwnColor = m_TargetText.Color;
        m_IsTinted = state is EControlState.Pressed or EControlState.Disabled;
        m_TargetText.Color = state switch { EControlState.Pressed => m_OwnColor * s_Pressed, EControlState.Disabled => m_OwnColor * s_Disabled, _ => m_OwnColor };
    }
}

/// <summary>Waits for its first user.</summary>
public sealed class MultiImageToggle : Toggle
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Object.FollowControl();
    }
}

static class MultiImage
{
    public static void FollowControl(this SceneObject control)
    {
        foreach (var image in control.GetAll<Image>(includeInactive: true)) image.FollowsControl = true;
    }
}
