using PawBrawl.UI.Buttons;

namespace PawBrawl.App.PopUps;

/// <summary>
/// A question or notice. Whoever wants it sends its contents with <see cref="ReceiveData"/>, "Info" last of the parts that it
/// needs to open; see <c>Main.PopUp</c>.
/// </summary>
public class PopUp(object reference) : BasePopUpState(reference)
{
    const string c_Template = "PawBrawl/Common/YesNoBluePopup";

    readonly Action?[] m_OnPopupButton = new Action?[(int)EPopUpButton.Count];
    string m_Info = "", m_DebugInfo = "", m_Title = "", m_Toggle = "";
    string? m_Yes, m_No;
    bool m_ToggleState;
    Action<bool>? m_OnPopupToggle;
    Action? m_OnExitPopup;

    /// <summary>It was asked for and is about to come.</summary>
    public bool IsWaitingForActivation { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        m_PopUpName = c_Template;
    }

    public override void ReceiveData(object? reference, params object?[] args)
    {
        base.ReceiveData(reference, args);
        if (args.Length == 0) return;
        switch (reference)
        {
            case "Info": TakeInfo(args); break;
            case "DebugInfo":
                m_DebugInfo = Localization.Join("{0}{1}\n", m_DebugInfo, args[0]);
                m_PopUpRenderer?.SetDebugText(m_DebugInfo);
                break;
            case "Title":
                m_Title = args[0] as string ?? "";
                m_PopUpRenderer?.SetTitle(m_Title);
                break;
            case "Toggle" when args.Length == 3:
                (m_Toggle, m_OnPopupToggle, m_ToggleState) = (args[0] as string ?? "", args[1] as Action<bool>, args[2] is true);
                ShowToggle();
                break;
            case "Answers": (m_Yes, m_No) = (args[0] as string, args.ElementAtOrDefault(1) as string); break;
            case EPopUpButton button: m_OnPopupButton[(int)button] = args[0] as Action; break;
        }
    }

    public override void Enter()
    {
        IsWaitingForActivation = false;
        base.Enter();
        if (m_PopUpRenderer == null) return;
        m_PopUpRenderer.SetText(m_Info);
        m_PopUpRenderer.SetDebugText(m_DebugInfo);
        m_PopUpRenderer.SetTitle(m_Title);
        m_PopUpRenderer.SetAnswer(EPopUpButton.Validate, m_Yes);
        m_PopUpRenderer.SetAnswer(EPopUpButton.Cancel, m_No);
        ShowToggle();
        for (var button = EPopUpButton.Cancel; button < EPopUpButton.Count; button++) m_PopUpRenderer.ActivateButton(button, m_OnPopupButton[(int)button] != null);
        if (m_OnPopupButton.All(b => b == null)) m_PopUpRenderer.ActivateButton(EPopUpButton.Close, true);
    }

    public override void Exit()
    {
        base.Exit();
        Forget();
        m_OnExitPopup?.Invoke();
    }

    /// <summary>As if the player had closed it, at once.</summary>
    public void Dismiss()
    {
        if (!Active || IsOver()) return;
        var onClose = m_OnPopupButton[(int)EPopUpButton.Close];
        // A pop-up that is still fading out must not answer twice.
        Array.Clear(m_OnPopupButton);
        CloseImmediatly();
        onClose?.Invoke();
    }

    protected override void OnPopUpButton(EPopUpButton button) => CloseWithAnim(() =>
    {
        Forget();
        m_OnPopupButton[(int)button]?.Invoke();
    });

    protected override void OnPopUpToggle(bool onOff) => m_OnPopupToggle?.Invoke(onOff);

    void TakeInfo(object?[] args)
    {
        IsWaitingForActivation = !Active;
        m_Info = args[0] as string ?? "";
        m_OnExitPopup = args.ElementAtOrDefault(1) as Action;
        m_VariantPopUpName = args.ElementAtOrDefault(2) as string ?? "";
        if (Active) m_PopUpRenderer?.SetText(m_Info); else Open();
    }

    void ShowToggle()
    {
        m_PopUpRenderer?.SetToggleText(m_Toggle);
        m_PopUpRenderer?.SetToggleState(m_ToggleState);
    }

    void Forget() => (m_Info, m_DebugInfo, m_Title, m_Toggle, m_ToggleState, m_Yes, m_No) = ("", "", "", "", false, null, null);
}
