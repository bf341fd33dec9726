using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>Tells of errors, all that came since it was last closed. A picture of the screen and the log are kept for whoever looks into them.</summary>
[StateOf<Main>]
public sealed class ErrorPopUp() : BasePopUpState(ECommonState.Error)
{
    string m_Errors = "", m_DebugErrors = "";

    public bool IsShownOrWaiting => Active || Fsm?.IsNextState(Reference) == true;

    protected override Guid AppearSound => EFmodEvent.Menu_PopUp_Warning;

    public override void ReceiveData(object? reference, params object?[] args)
    {
        base.ReceiveData(reference, args);
        if (args.Length == 0 || reference is not ("Error" or "DebugError")) return;
        if (reference is "Error") m_Errors += args[0] + "\n"; else m_DebugErrors += args[0] + "\n";
        if (Active) ShowErrors(); else Open();
    }

    public override void Enter()
    {
        m_PopUpName = "PawBrawl/Common/ErrorBluePopup";
        base.Enter();
        ShowErrors();
        m_PopUpRenderer?.ActivateButton(EPopUpButton.Close, true);
    }

    public override void Exit()
    {
        MobileMain.CaptureScreenshot();
        Main.KeepLog();
        base.Exit();
        // Errors that were added while it was closing are shown in a new one.
        if (IsOver() && m_Errors.Length > 0) Open();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindGameObject(out var view, "ScrollView")) view.GetOrAdd<PointerClickRelay>().Clicked += CloseAndForget;
    }

    protected override void OnPopUpButton(EPopUpButton button) => CloseAndForget();

    void CloseAndForget()
    {
        if (IsUnsafeUIEvent) return;
        CloseWithAnim();
        m_Errors = m_DebugErrors = "";
    }

    void ShowErrors()
    {
        m_PopUpRenderer?.SetText(m_Errors.TrimEnd());
        m_PopUpRenderer?.SetDebugText(m_DebugErrors.TrimEnd());
    }
}
