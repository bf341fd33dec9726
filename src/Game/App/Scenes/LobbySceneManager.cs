using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Online.MetaGames;
using PawBrawl.UI.Looks;

namespace PawBrawl.App.Scenes;

/// <summary>What the lobby and the end of a match have in common: their first camera and lights that each screen may change.</summary>
public abstract class LobbySceneManager : GameManager
{
    const ECameraType mCurrentVCam = ECameraType.MainLobby1;

    protected SceneObject? m_DirectionalLight;

    protected override void OnCreate()
    {
        base.OnCreate();
        CameraManager.SwapCamera(mCurrentVCam, cut: false);
        FindGameObject(out m_DirectionalLight!, "Directional Light");
        ComponentContainer.AddTQComponent<MGGraphQLRequestsManager>();
        LightingSettingsHelper.OnSceneSettingsUpdated += OnSceneSettingsUpdated;
    }

    protected override void OnDestroyed()
    {
        LightingSettingsHelper.OnSceneSettingsUpdated -= OnSceneSettingsUpdated;
        base.OnDestroyed();
    }

    void OnSceneSettingsUpdated(SceneRenderingSettings settings)
    {
        m_DirectionalLight.Live()?.Destroy();
        m_DirectionalLight = settings.LightsPrefab.Live()?.Copy(Object);
    }
}
