using PawBrawl.App.Flow;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>A notice with one button.</summary>
public sealed class InfoPopUp() : BasePopUpState(ECommonState.Info)
{
    string m_Info = "", m_DebugInfo = "";
    Action? m_OnExitPopup;

    public override void ReceiveData(object? reference, params object?[] args)
    {
        base.ReceiveData(reference, args);
        if (args.Length == 0 || reference is not ("Info" or "DebugInfo")) return;
        if (reference is "Info") (m_Info, m_OnExitPopup) = (args[0] as string ?? "", args.ElementAtOrDefault(1) as Action);
        else m_DebugInfo = args[0] as string ?? "";
        if (Active) ShowTexts(); else Open();
    }

    public override void Enter()
    {
        m_PopUpName = "InfoPopUp";
        base.Enter();
        ShowTexts();
        m_PopUpRenderer?.ActivateButton(EPopUpButton.Close, true);
    }

    public override void Exit()
    {
        base.Exit();
        m_OnExitPopup?.Invoke();
    }

    protected override void OnPopUpButton(EPopUpButton button) => CloseWithAnim(() => m_Info = m_DebugInfo = "");

    void ShowTexts()
    {
        m_PopUpRenderer?.SetText(m_Info);
        m_PopUpRenderer?.SetDebugText(m_DebugInfo);
    }
}
