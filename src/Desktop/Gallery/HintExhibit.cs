using System.Numerics;
using PawBrawl.Desktop.Gallery.Screens;
using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Objects;
using PawBrawl.Services.Input;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Hand;
using PawBrawl.Tutorials.Menus;

namespace PawBrawl.Desktop.Gallery;

/// <summary>What lessons lay over the game. Each control shows its hint, or takes it away.</summary>
public sealed class HintExhibit : Exhibit
{
    /// <summary>Parts of the window, from its lower left corner.</summary>
    const float c_WordsLeft = 0.52f, c_WordsHigh = 0.88f, c_DragLeft = 0.52f, c_DragHigh = 0.3f;

    public override IEnumerable<string> Names => ["Hints"];

    public override void Show(string name)
    {
        var canvas = new SceneObject(nameof(ERoot.Canvas));
        canvas.Add<Canvas>();
        Finder.AddRoot(ERoot.Canvas, canvas);
        if (World.Find(nameof(InputManager)) == null)
        {
            GallerySheets.Open();
            _ = InputManager.Instance;
        }
        AssetLoader.LoadAssetPackageAsync(_ => { if (canvas != null) Fill(canvas); }, true, EBundle.Static, EBundle.UI, EBundle.FTUE);
    }

    static void Fill(SceneObject canvas)
    {
        ReadTexts();
        var page = World.Assets.Load<SceneObject>("UI/Toolkit/Hints")!.Copy(canvas, keepName: true).Add<ToolkitPage>();
        var size = UserInterface.Current!.ScreenSize;
        TutorialInGameText? words = null;
        TutorialFreeDrag? drag = null;
        bool isPointing = false;
        var lesson = PBFTUEInstructionMenuState.Begin<PBMGFTUEMenuState>(page, "Hints");

        page.Presses["WordsButton"] = () =>
        {
            if (words == null) words = TutorialInGameText.DisplayTutorialText("Catch them all before the bell rings", new Vector3(size.X * c_WordsLeft, size.Y * c_WordsHigh, 0), done: () => page.Tell("The words have gone", null));
            else words.StopAndDestroy();
        };
        page.Presses["DragButton"] = () =>
        {
            if (drag == null) drag = TutorialFreeDrag.DisplayFreeDrag(new(size.X * c_DragLeft, size.Y * c_DragHigh, 0), "Drag to look around", () => page.Tell("The hand has gone", null));
            else drag.StopAndDestroy();
        };
        page.Presses["ShelterBuddyButton"] = () =>
        {
            isPointing = !isPointing;
            if (isPointing) lesson.PlayAllClickAnim([.. page.Object.GetAll<Button>()]);
            else lesson.StopAllClickAnim();
        };
        lesson.OnInitializationComplete += () =>
        {
            foreach (var show in page.Presses.Values) show();
        };
    }
}
