using PawBrawl.UI.Events;

namespace PawBrawl.UI.Motion;

static class Clicks
{
    /// <summary>In place of the animation that shows the control selected; nothing while controls are locked.</summary>
    public static void PlayClick(this AnimActivator activator)
    {
        if (RegisterUI.IsLockedUIEvents) return;
        activator.Get<UI_SelectedAnimActivator>()?.StopAnimations();
        activator.PlayAnimations(false, null, null, false);
    }
}
