using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.Overworld;

/// <summary>The ways from the map: party, exchange, and a battle with another player.</summary>
public sealed class OverworldGameUI : GameUI
{
    public static void OpenExchangeYesNoPopup() => Main.YesNoPopUp("", onValidate: static () => Push(EAppState.ExchangeBuddyType), onCancel: static () => { }, popupVariant: "ExchangePopUp");

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Party")) Push(EAppState.PartyMenu);
        else if (button.Name.Contains("Exchange")) OpenExchangeYesNoPopup();
        else if (button.Name.Contains("BattlePVPMode"))
        {
            FSMState.WriteValue(EStateExchange.BattleMode, EBattleMode.PVP);
            GameManager.Instance.Live()?.ChangeScene(EGameScene.Battle);
        }
        else return false;
        return true;
    }

    static void Push(EAppState state) => GameAppState.ActiveSubFsm?.SetState(state, FSM.EStack.Push);
}
