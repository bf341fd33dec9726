using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level.Steps;

/// <summary>The doctor says something, one text after the other; a tap goes on. The arena waits: the player's stick lies still.</summary>
public abstract class FTUEInstructionState(PBLevelFTUEManager manager, EPBLevelFTUESubState step, EPBLevelFTUESubState? next, params FTUEInstructionData[] instructions) : PBLevelFTUESubState(manager, step)
{
    int m_CurrentInstructionIndex;

    bool ShowArrow => m_CurrentInstructionIndex + 1 < instructions.Length;

    public override void Exit()
    {
        base.Exit();
        if (IsCleared && next is { } following) GoTo(following);
    }

    /// <summary>Hides the bubble. The step ends when that is gone.</summary>
    public override void SkipState()
    {
        if (Menu.InstructionRenderer == null) return;
        m_CurrentInstructionIndex = instructions.Length;
        DropListeners();
        HideInstruction();
    }

    protected override void StartStep()
    {
        base.StartStep();
        // After a knock-out this step may start a second time: its words begin anew, and no tap may count twice.
        DropListeners();
        m_CurrentInstructionIndex = 0;
        ShowInstruction(ShowArrow);
    }

    /// <summary>Another step has come between.</summary>
    protected override void ExitStep()
    {
        base.ExitStep();
        DropListeners();
    }

    protected override void ResetStepOnKO()
    {
        base.ResetStepOnKO();
        HideInstruction();
        DropListeners();
        // The step starts again, and brings new rivals with it.
        PBLevelFTUEManager.Killbots(BotToKill);
    }

    protected override void ResetStepOnRespawn()
    {
        base.ResetStepOnRespawn();
        StartStep();
    }

    /// <summary>Nobody waits for somebody who cannot speak.</summary>
    protected virtual void ShowInstruction(bool showArrow)
    {
        if (Menu.InstructionRenderer is not { } speech)
        {
            ObjectiveReach();
            return;
        }
        speech.OnAppearAnimationEnded += InstructionAppearAnimationEnded;
        PBLevelFTUEManager.Listen(true);
        Menu.ShowDarkOverlay();
        Menu.ShowInstruction(instructions[m_CurrentInstructionIndex], showArrow);
    }

    protected virtual void HideInstruction()
    {
        Menu.HideInstruction();
        Menu.HideDarkOverlay();
        if (Menu.InstructionRenderer is { } speech) speech.OnDisappearAnimationEnded += InstructionDisappearAnimationEnded;
    }

    /// <summary>Only now a tap counts.</summary>
    protected virtual void InstructionAppearAnimationEnded()
    {
        Menu.OnClick += OnUserClick;
        Menu.InstructionRenderer!.OnAppearAnimationEnded -= InstructionAppearAnimationEnded;
    }

    protected virtual void InstructionDisappearAnimationEnded()
    {
        Menu.InstructionRenderer!.OnDisappearAnimationEnded -= InstructionDisappearAnimationEnded;
        PBLevelFTUEManager.Listen(false);
        if (m_CurrentInstructionIndex >= instructions.Length - 1 && !IsCleared) ObjectiveReach();
    }

    protected virtual void OnUserClick()
    {
        Menu.OnClick -= OnUserClick;
        if (++m_CurrentInstructionIndex < instructions.Length) ShowInstruction(ShowArrow);
        else HideInstruction();
    }

    /// <summary>Hands the rivals that it has called to the step in which they are to be beaten.</summary>
    protected void SpawnBotsFor(EPBLevelFTUESubState fight)
    {
        SpawnBots();
        (Fsm!.GetState(fight) as PBLevelFTUESubState)?.SetBotToKill(BotToKill);
    }

    protected static FTUEInstructionData Says(string key, EDrZavaruzaExpression face, EBuddyToShow buddy = EBuddyToShow.None) => new(key, EFTUELocalizationKey.FTUEInstruction, face, buddy);

    void DropListeners()
    {
        Menu.OnClick -= OnUserClick;
        if (Menu.InstructionRenderer is not { } speech) return;
        speech.OnAppearAnimationEnded -= InstructionAppearAnimationEnded;
        speech.OnDisappearAnimationEnded -= InstructionDisappearAnimationEnded;
    }
}
