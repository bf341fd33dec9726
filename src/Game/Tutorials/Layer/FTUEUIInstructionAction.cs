using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Tutorials.Layer;

/// <summary>The doctor says some things.</summary>
public sealed class FTUEUIInstructionAction(params FTUEInstructionData[] instructions) : FTUEUIAction
{
    FTUESpeech? m_Speech;

    static PBLobbyFTUEMenuState? Menu => Manager.Live()?.FTUEMenuState;

    public override void Execute()
    {
        if (Menu is not { } menu) return;
        m_Speech = new(menu, instructions, Disable);
        m_Speech.Begin();
    }

    public override void Disable()
    {
        Menu?.HideInstruction();
        base.Disable();
    }

    public override void Drop() => m_Speech?.Stop();
}
