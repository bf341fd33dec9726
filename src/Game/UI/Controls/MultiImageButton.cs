using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>A button whose pictures all light up and sink with it, not only its own box.</summary>
public class MultiImageButton : Button
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        Object.FollowControl();
    }
}

/// <summary>Its label gets darker with it too.</summary>
public sealed class MultiImageTextButton : MultiImageButton
{
    static Color PressedLabel => new(0.84f, 0.84f, 0.84f);

    [Setting] Text? m_TargetText;

    protected override void OnCreate()
    {
        base.OnCreate();
        StateChanged += state => { if (m_TargetText != null) m_TargetText.Color = state == EControlState.Pressed ? PressedLabel : Color.White; };
    }
}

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
