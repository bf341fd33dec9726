using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Bots.Maps;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Debuggers;

/// <summary>
/// For development: a bot plays for the player at this program, and the others can be watched too. Tab goes to the next
/// one; F2 shows its missions, F3 what their scores are made of, F4 who holds the land in the eyes of its team, then also in numbers, then with the land that nobody holds.
/// </summary>
public sealed class BotWatcher : TQBehaviour
{
    const int c_MapStages = 4;

    InfluenceMapTool? m_Map;

    /// <summary>How much of the map is shown, from nothing to all of it.</summary>
    int m_MapStage;

    /// <summary>Goes where the watched one is, and stays where he has fallen.</summary>
    SceneObject? m_Eye;
    int m_Watched;

    VoduzBotBaseApp Watched => VoduzBotBaseApp.Instances[m_Watched % VoduzBotBaseApp.Instances.Count];

    /// <summary>To be called before the match.</summary>
    public static void Prepare() => World.Scenes.Keep(new SceneObject(nameof(BotWatcher)).Add<BotWatcher>().Object);

    protected override void OnCreate()
    {
        base.OnCreate();
        PBPlayAppState.OnGameStart += Begin;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PBPlayAppState.OnGameStart -= Begin;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (VoduzBotBaseApp.Instances.Count == 0 || World.Loop.TryGet<InputDevices>() is not { } devices) return;
        if (m_Eye != null) m_Eye.Position = Watched.BotBlackboard.VoduzNetworker.LastAlivePosition;
        if (devices.WentDown(EKey.Tab)) Watch(m_Watched + 1);
        else if (HasLostSight()) Follow();
        if (devices.WentDown(EKey.F2)) MissionDebugger.Instance.Live()?.DisplayMission();
        if (devices.WentDown(EKey.F3)) MissionDebugger.Instance.Live()?.DisplayParameters();
        if (devices.WentDown(EKey.F4)) ShowMap((m_MapStage + 1) % c_MapStages);
    }

    void Begin()
    {
        if (!VoduzNetworker.IsMainPlayerSet || !VoduzNetworker.MainPlayer.HasStateAuthority) return;
        VoduzNetworker.MainPlayer.ReplaceAsBot();
        if (World.Options.Headless) return;
        MissionDebugger.Instance.Live()?.Object.SetActive(true);
        Watch(VoduzBotBaseApp.Instances.Count - 1);
    }

    void Watch(int bot)
    {
        m_Watched = bot % VoduzBotBaseApp.Instances.Count;
        Follow();
        MissionDebuggerHelper.Instance.Live()?.AssiociateDebuggerToBot(Watched);
        ShowMap(m_MapStage);
    }

    void Follow()
    {
        if (m_Eye == null) m_Eye = new SceneObject("Eye");
        m_Eye.Position = Watched.BotBlackboard.VoduzNetworker.LastAlivePosition;
        CameraManager.SwapCamera(ECameraType.PawBrawlVoduz, null, m_Eye, cut: true);
    }

    /// <summary>The player's own avatar takes the camera each time it comes back into the match.</summary>
    bool HasLostSight() => VoduzNetworker.IsMainPlayerSet && CameraManager.CurrentVirtualCam.Live()?.Follow is { } followed && followed == VoduzNetworker.MainPlayer.VoduzManager.CameraTarget;

    void ShowMap(int stage)
    {
        m_MapStage = stage;
        if (m_Map != null) m_Map.Object.Destroy();
        if (stage == 0) return;
        m_Map = new SceneObject(nameof(InfluenceMapTool)).Add<InfluenceMapTool>();
        m_Map.Map = InfluenceMapManager.Instance.Live()?.InfluenceMaps.GetValueOrDefault(Watched.BotBlackboard.Team);
        (m_Map.ActivateText, m_Map.ActivateNeutral) = (stage > 1, stage > 2);
    }
}
