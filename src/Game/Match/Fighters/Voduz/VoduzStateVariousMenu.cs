using PawBrawl.App.Scenes;

namespace PawBrawl.Match.Fighters;

/// <summary>Busy with a menu or with somebody: the player stands, and the game's own interface is out of the way.</summary>
public sealed class VoduzStateVariousMenu(VoduzManager manager) : FSMState(EVoduzState.VariusMenu)
{
    SceneObject? m_Ui;

    public override void Enter()
    {
        base.Enter();
        manager.Navigator.StopMoving(stopVelocity: true, turnKinematic: false);
        m_Ui = GameManager.Instance.Live()?.GameUI;
        m_Ui.Live()?.SetActive(false);
    }

    public override void Exit()
    {
        base.Exit();
        ShowUI();
    }

    public override void Shutdown()
    {
        base.Shutdown();
        ShowUI();
    }

    void ShowUI()
    {
        m_Ui.Live()?.SetActive(true);
        m_Ui = null;
    }
}
