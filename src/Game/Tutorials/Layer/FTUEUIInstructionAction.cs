using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The doctor says some things, and a tap goes on. Only a tap on words that are there to be read counts.</summary>
public sealed class FTUEUIInstructionAction(params FTUEInstructionData[] instructions) : FTUEUIAction
{
    int m_CurrentTextIndex;

    static PBLobbyFTUEMenuState? Menu => Manager.Live()?.FTUEMenuState;

    bool ShowArrow => m_CurrentTextIndex < instructions.Length - 1;

    public override void Execute()
    {
        if (Menu is not { InstructionRenderer: { } speech } menu) return;
        speech.OnAppearAnimationEnded += InstructionAppearanceEnded;
        menu.ShowInstruction(instructions[m_CurrentTextIndex], ShowArrow);
    }

    public override void Disable()
    {
        Menu?.HideInstruction();
        base.Disable();
    }

    public override void Drop()
    {
        if (Menu is not { } menu) return;
        menu.OnClick -= OnUserClick;
        if (menu.InstructionRenderer is { } speech) speech.OnAppearAnimationEnded -= InstructionAppearanceEnded;
    }

    void InstructionAppearanceEnded()
    {
        Drop();
        Menu!.OnClick += OnUserClick;
    }

    void OnUserClick()
    {
        Drop();
        if (++m_CurrentTextIndex < instructions.Length) Execute();
        else Disable();
    }
}
