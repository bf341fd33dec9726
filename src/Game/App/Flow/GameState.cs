using PawBrawl.App.Screens;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.App.Flow;

/// <summary>Base of what runs between and inside of scenes. One that stays in front for too long is reported once.</summary>
public abstract class GameState(object reference) : ProjectAppState(reference)
{
    const float c_LongestTime = 20;

    protected bool m_LogError;

    public override void Initialize()
    {
        base.Initialize();
        (m_PrefabPath, m_BackgroundBehaviour) = ("Game/", EBackBehaviour.Hidden);
    }

    public override void Enter()
    {
        base.Enter();
        m_LogError = true;
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
    }

    public override void PreloadPrefab()
    {
        LoadDataFromExchangeTable();
        base.PreloadPrefab();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        DetectLockedState();
    }

    /// <summary>This state may stay as long as it likes.</summary>
    public void SkipLockedStateDetection() => m_LogError = false;

    /// <summary>Leaves the scene for the lobby.</summary>
    public void BackToMenu()
    {
        WriteValue(EStateExchange.SceneToLoad, EGameScene.None);
        FadeAndReload();
    }

    void DetectLockedState()
    {
        if (!m_LogError || StateTime <= c_LongestTime) return;
        m_LogError = false;
        TQLog.Error("A state is running for more that 20 seconds: " + GetTypeName());
    }
}
