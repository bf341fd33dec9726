using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.PopUps;

[StateOf<Main>]
public sealed class LosePopUp() : LevelEndPopUp<LosePopUp>(ECommonState.Lose, ECanvasSortingLayer.LosePopup)
{
    protected override string Template => "LosePopUp";
    protected override string ScoreName => "ScoreText";

    /// <param name="onValidate">Called when the player goes on.</param>
    public static void PopUp(Action? onValidate)
    {
        if (BattleResult.Current.HasBoss) Open(onValidate, "BossStandsText", BattleResult.Current.BossHealth < BattleResult.Current.BossMaxHealth / 4 ? "BossClose" : "BossStands");
        else Open(onValidate, "DuelLostText", "DuelLost");
    }
}
