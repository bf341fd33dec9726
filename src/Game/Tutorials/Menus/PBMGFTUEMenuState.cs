using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Tutorials.Menus;

/// <summary>Tips in the mini-games: a hand on each control that can be used. Waits for its first user.</summary>
public sealed class PBMGFTUEMenuState() : PBFTUEInstructionMenuState(EAppState.PBMGFTUEMenu)
{
    /// <summary>This button moves, and the hand at it follows.</summary>
    const string c_MovingButton = "ShelterBuddyButton";

    readonly List<Hand.TutorialInput> m_TutorialsAnims = [];

    public void PlayAllClickAnim(IReadOnlyList<Control>? controls)
    {
        foreach (var control in controls ?? [])
            if (PlayClickAnim(control.Object, null, control.Name == c_MovingButton ? control.Object.Parent : null) is { } hand) m_TutorialsAnims.Add(hand);
    }

    public void StopAllClickAnim()
    {
        foreach (var hand in m_TutorialsAnims) hand.Live()?.StopAndDestroy();
        m_TutorialsAnims.Clear();
    }
}
