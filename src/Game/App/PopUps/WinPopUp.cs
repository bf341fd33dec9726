using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.PopUps;

[StateOf<Main>]
public sealed class WinPopUp() : LevelEndPopUp<WinPopUp>(ECommonState.Win, ECanvasSortingLayer.WinPopup)
{
    protected override string Template => "WinPopUp";
    protected override string ScoreName => "ScoreValueHeader";

    /// <param name="onValidate">Called when the player goes on.</param>
    public static void PopUp(Action? onValidate)
    {
        if (BattleResult.Current.HasBoss) Open(onValidate, "BossBeatenText", "BossBeaten");
        else Open(onValidate, "DuelWonText", "DuelWon");
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindComponent<Text>(out var time, "TimeHeader")) time.Value = DisplayHelper.DisplayTimer(BattleResult.Current.Time);
    }
}
