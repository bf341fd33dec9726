using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Modes.Overworld.Ship;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>In front of a raid's boss, which the camera looks at.</summary>
[StateOf<GameAppState>]
public sealed class StartBossBattleMenuState() : StartBattleMenuState(EAppState.StartBossBattle)
{
    BossData m_Boss;
    SceneObject? m_CamTarget;

    /// <summary>Its name is shown; whom one meets, the battle decides.</summary>
    public BossData Boss
    {
        get => m_Boss;
        set
        {
            m_Boss = value;
            OnBossValueChanged();
        }
    }

    public SceneObject? CamTarget
    {
        get => m_CamTarget.Live();
        set
        {
            m_CamTarget = value;
            if (IsTopStateInHierarchy) LookAtBoss();
        }
    }

    public static void Show(FSM fsm, BossData boss, SceneObject? camTarget, Action? onExitState = null)
    {
        if (Open<StartBossBattleMenuState>(fsm, EAppState.StartBossBattle, onExitState) is { } menu) (menu.Boss, menu.CamTarget) = (boss, camTarget);
    }

    public override void Enter()
    {
        base.Enter();
        LookAtBoss();
    }

    public override void Exit()
    {
        base.Exit();
        if (ORBShipCamController.IsInstanciated) ORBShipCamController.Instance.FocusCam();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        OnBossValueChanged();
    }

    void OnBossValueChanged()
    {
        if (m_EnemyNameText != null) m_EnemyNameText.Value = Localization.NameOf(m_Boss.DisplayName);
    }

    void LookAtBoss()
    {
        if (CameraManager.HasShot(ECameraType.FocusRaidBoss)) CameraManager.SwapCamera(ECameraType.FocusRaidBoss, CamTarget, CamTarget, cut: false);
    }
}
