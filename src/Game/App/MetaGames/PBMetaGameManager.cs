using PawBrawl.App.Cameras;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames;

/// <summary>Runs the scene of a side game. Its interface passes on what is pressed.</summary>
public class PBMetaGameManager : GameManager
{
    [Setting] ECameraType m_StartVCam = ECameraType.MetaGames;

    public static new PBMetaGameManager? Instance => GameManager.Instance as PBMetaGameManager;

    [NotSetting] public Action<Button>? OnUIButton { get; set; }

    protected override void OnStart()
    {
        base.OnStart();
        CameraManager.SwapCamera(m_StartVCam, cut: true);
    }
}
