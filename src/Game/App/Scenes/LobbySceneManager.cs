using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.App.Scenes;

/// <summary>What the lobby and the end of a match have in common: their first camera and the light of the scene.</summary>
public abstract class LobbySceneManager : GameManager
{
    const ECameraType mCurrentVCam = ECameraType.MainLobby1;

    protected SceneObject? m_DirectionalLight;

    /// <summary>Puts other lights in place of the scene's own.</summary>
    public void SetLights(SceneObject template)
    {
        m_DirectionalLight.Live()?.Destroy();
        m_DirectionalLight = template.Copy(Object);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        CameraManager.SwapCamera(mCurrentVCam, cut: false);
        FindGameObject(out m_DirectionalLight!, "Directional Light");
    }
}
