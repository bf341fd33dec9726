/*
 * Shows the credits as a screen of its own, over the menu that opened it, until a button with
 * "Close" in its name is pressed. The names themselves are built by CreditsUI; this state just
 * tells it which of the two lists to use.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Settings;

/// <summary>Who made the game, or who helped, as the exchange table says under CreditsPartnersOnly.</summary>
[StateOf<GameAppState>]
public sealed class CreditScreenMenuState : BaseMainLobbyMenuState
{
    SceneObject m_Credits = null!;

    public CreditScreenMenuState() : base(EPBAppState.CreditsScreen) => (m_HasBackButton, m_HasSettings, m_SortingLayer) = (false, false, ECanvasSortingLayer.AccountDeletionConfirmation);

    public static void Show(FSM fsm, Action? onExitState = null) => Open<CreditScreenMenuState>(fsm, EPBAppState.CreditsScreen, onExitState);

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        // Without an entry in the exchange table the full list is shown. CreditsUI reads this
        // property in CreateUI, so a change after that needs another call of it.
        if (FindGameObject(out m_Credits, "Credits") && m_Credits.GetBelow<CreditsUI>() is { } credits) credits.PartnersOnly = ReadValue(EStateExchange.CreditsPartnersOnly, false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }
}
