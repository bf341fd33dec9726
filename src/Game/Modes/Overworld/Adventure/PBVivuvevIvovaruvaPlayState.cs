using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>Runs the board-game adventure. The screen stays black until the adventure has its data.</summary>
[StateOf<GameAppState>]
public sealed class PBVivuvevIvovaruvaPlayState() : PlayState(EGameScene.PBVivuvevIvovaruva)
{
    public override void Enter()
    {
        base.Enter();
        Play(EFmodEvent.PawBrawl_Music_Menu, "MenuName", "BuddyAdventure");
    }

    /// <summary>All data has arrived.</summary>
    public void FadeInScreen()
    {
        TQLog.Log("Fade In Screen. Received All Data.");
        BlackFader.FadeOut();
    }
}
