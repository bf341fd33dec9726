using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Menus;

/// <summary>The bubble with the doctor's words, and an arrow while he has more to say, or a tick: one sees where a tap goes on in any case.</summary>
public sealed class InstructionFTUERenderer : FTUERenderer
{
    const string c_ShowInstructionAnim = "ShowInstruction", c_ArrowAnim = "ScaleArrow", c_Nothing = " ";

    Text m_InstructionText = null!;
    SceneObject m_InstructionArrowIcon = null!;
    SceneObject? m_LastIcon;

    /// <summary>Keys and pads press the bubble itself.</summary>
    public Button? Words { get; private set; }

    /// <summary>The bubble is shown or about to be, so the end of an earlier hiding must not take it away.</summary>
    public bool IsWanted { get; private set; }

    /// <summary>The bubble is on the screen, also while it comes or goes.</summary>
    public bool IsSeen => Root.Live() is { Active: true };

    /// <summary>The words can be read. Also raised when they only changed.</summary>
    public event Action? OnAppearAnimationEnded;
    public event Action? OnDisappearAnimationEnded;

    public override void InstantiateTemplate(SceneObject template, bool active)
    {
        base.InstantiateTemplate(template, active);
        IsWanted = active;
        SetNewText(c_Nothing, arrow: false);
    }

    /// <summary>Shows the words, or hides the bubble. New words in a bubble that is there already come without a movement.</summary>
    public void ShowInstruction(bool active, string text = c_Nothing, bool arrow = false)
    {
        if (Root == null) return;
        if (IsWanted == active)
        {
            InstructionAnimationEnded(active, text, arrow);
            return;
        }
        IsWanted = active;
        // The text is set before its bubble appears, and stays until that is gone.
        if (active) SetNewText(text, arrow);
        AnimActivator.PlayAnimations(Root, c_ShowInstructionAnim, !active, () => InstructionAnimationEnded(active, text, arrow), logWarningIfNoEventFound: true);
    }

    public void ShowArrow()
    {
        if (m_InstructionArrowIcon == null) return;
        m_InstructionArrowIcon.SetActive(true);
        m_LastIcon.Live()?.SetActive(false);
        AnimActivator.PlayAnimations(Root, c_ArrowAnim);
    }

    /// <summary>The bubble points at whoever speaks, if he can be seen.</summary>
    public void ShowSpeaker(bool isSeen) => Root.Live()?.Find("Tail")?.SetActive(isSeen);

    /// <summary>Does nothing for an empty text.</summary>
    public void SetNewText(string? text, bool arrow)
    {
        if (m_InstructionText == null || string.IsNullOrEmpty(text)) return;
        m_InstructionArrowIcon.Live()?.SetActive(false);
        m_LastIcon.Live()?.SetActive(true);
        if (arrow) ShowArrow();
        m_InstructionText.Value = text;
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        FindComponent(out m_InstructionText, "Text");
        FindGameObject(out m_InstructionArrowIcon, "ArrowIcon");
        m_LastIcon = Root!.Find("LastIcon");
        Words = Root!.GetBelow<Button>(includeInactive: true);
    }

    void InstructionAnimationEnded(bool active, string text, bool arrow)
    {
        if (active)
        {
            SetNewText(text, arrow);
            OnAppearAnimationEnded?.Invoke();
            return;
        }
        if (!IsWanted)
        {
            SetNewText(text, arrow);
            AnimActivator.StopAnimations(Root, c_ArrowAnim);
            Show(false);
        }
        // A frame later, as callers may add their listener only after the call that hides it.
        CoroutineManager.DelayOneFrame(() => OnDisappearAnimationEnded?.Invoke());
    }
}
