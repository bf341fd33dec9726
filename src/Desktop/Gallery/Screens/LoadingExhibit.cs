using PawBrawl.Engine;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.Objects;
using PawBrawl.Services.Packages;
using PawBrawl.Services.Routines;
using PawBrawl.Services.Screens;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>The screen fades to black, the loading screen comes and goes, and all begins again: the title's look and the one with tips by turns.</summary>
public sealed class LoadingExhibit : Exhibit
{
    public override void Show(string name) => AssetLoader.LoadAssetPackageAsync(_ => Begin(), true, EBundle.Static);

    static void Begin()
    {
        ReadTexts();
        var look = ELoadingScreen.Tiling;
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        Finder.AddRoot(ERoot.Canvas, canvas);
        World.Assets.Load<SceneObject>("UI/PawBrawl/Menu/MainLobby/ZenithLeague/LeagueMenu")?.Copy(canvas);
        World.Assets.Load<SceneObject>("UI/Common/PBLoadingScreen")?.Copy(canvas);
        var fader = new SceneObject("Fader").Add<BlackFader>();
        CoroutineManager.Delay(1, Fade, fader);

        void Fade() => BlackFader.FadeIn(() =>
        {
            LoadingScreen.Instance.ShowWithProgressBar(useDelay: false, look);
            look = look == ELoadingScreen.Tiling ? ELoadingScreen.MainTitle : ELoadingScreen.Tiling;
            BlackFader.FadeOut(() => CoroutineManager.Delay(2, () => LoadingScreen.Instance.Hide(true, () => CoroutineManager.Delay(2, Fade, fader)), fader));
        });
    }
}
