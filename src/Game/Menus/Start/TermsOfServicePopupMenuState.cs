using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Start;

/// <summary>One of the texts that a player agrees to, to scroll through; see <see cref="LegalPages"/>.</summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed class TermsOfServicePopupMenuState : BaseMainLobbyMenuState
{
    ScrollView? m_ScrollRect;

    public TermsOfServicePopupMenuState() : base(EPBAppState.TermsOfServicePopup) =>
        (m_HasBackButton, m_HasSettings, IsFullscreenState, m_SortingLayer) = (false, false, false, ECanvasSortingLayer.ImportantUI);

    public override void Enter()
    {
        base.Enter();
        // The text gets its height at the end of this frame.
        CoroutineManager.DelayOneFrame(() =>
        {
            if (m_ScrollRect.Live() is { } view) view.Enabled = true;
        });
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        var type = ReadValue(EStateExchange.TermsOfServiceType, ETermsOfServiceType.PrivacyPolicy);
        string texts = type == ETermsOfServiceType.EULA ? "Eula" : type.ToString();
        Write("TitleText", "TermsOfServicePopupState.m_Title", texts + "Title");
        Write("ContentText", "TermsOfServicePopupState.m_Text", texts + "Text");
        m_ScrollRect = m_GuiPrefab!.Find("ScrollView")?.Get<ScrollView>();
        if (m_ScrollRect.IsValid("TermsOfServicePopupState.m_ScrollRect")) m_ScrollRect!.Enabled = false;
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }

    void Write(string name, string label, string textId)
    {
        var text = m_GuiPrefab!.Find(name)?.Get<Text>();
        if (text.IsValid(label)) text!.Value = Localization.GetLocalizedText(textId);
    }
}
