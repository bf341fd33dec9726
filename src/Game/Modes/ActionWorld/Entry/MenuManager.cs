/*
 * Swaps to the main menu's camera when the scene starts, and plays its ambient sound only if an
 * audio player already exists.
 */
using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Modes.ActionWorld.Entry;

/// <summary>The manager of the old main menu's scene.</summary>
public sealed class MenuManager : BaseSceneManager
{
    protected override void OnStart()
    {
        base.OnStart();
        CameraManager.SwapCamera(ECameraType.MainMenu, cut: false);
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayAmbiant(EFmodEvent.MainMenu_MainMenuAmbient1);
    }
}
