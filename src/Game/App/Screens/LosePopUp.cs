/*
 * Lets callers open the pop-up for a lost level by a static call: PopUp hands Open the instance
 * that Initialize has registered and that Shutdown takes back.
 */
using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Screens;

[StateOf<Main>]
public sealed class LosePopUp() : LevelEndPopUp(ECommonState.Lose, ECanvasSortingLayer.LosePopup)
{
    static LosePopUp? s_Instance;

    protected override string Template => "LosePopUp";
    protected override string ScoreName => "ScoreText";

    /// <param name="onValidate">Called when the player goes on.</param>
    public static void PopUp(Action? onValidate) => Open(s_Instance, onValidate, "GameOver", "LosePopUp.Title");

    public override void Initialize()
    {
        base.Initialize();
        s_Instance ??= this;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        // A second instance that goes leaves the first registered.
        if (s_Instance == this) s_Instance = null;
    }
}
