using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Menus;

/// <summary>Some things that the doctor says, one after the other. Only a tap on words that are there to be read goes on.</summary>
/// <param name="done">At the tap on the last words, which still stand there.</param>
/// <param name="hasArrows">An arrow tells when there is more to come.</param>
public sealed class FTUESpeech(PBFTUEInstructionMenuState menu, FTUEInstructionData[] instructions, Action done, bool hasArrows = true)
{
    int m_CurrentInstructionIndex;

    public void Begin()
    {
        if (menu.InstructionRenderer is not { } bubble) return;
        bubble.OnAppearAnimationEnded += AppearAnimationEnded;
        menu.ShowInstruction(instructions[m_CurrentInstructionIndex], showArrow: hasArrows && m_CurrentInstructionIndex + 1 < instructions.Length);
    }

    /// <summary>Taps no longer count.</summary>
    public void Stop()
    {
        menu.OnClick -= OnUserClick;
        if (menu.InstructionRenderer is { } bubble) bubble.OnAppearAnimationEnded -= AppearAnimationEnded;
    }

    void AppearAnimationEnded()
    {
        Stop();
        menu.OnClick += OnUserClick;
    }

    void OnUserClick()
    {
        Stop();
        if (++m_CurrentInstructionIndex < instructions.Length) Begin();
        else done();
    }
}
