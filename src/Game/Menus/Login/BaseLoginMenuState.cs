using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Login;

/// <summary>Base of the screens in <see cref="RootLoginMenuState"/>.</summary>
public abstract class BaseLoginMenuState : MenuState
{
    protected BaseLoginMenuState(EPBAppState reference) : base(reference) =>
        (m_PrefabPath, m_BackgroundBehaviour, m_LogUnregisteredObjects, m_SortingLayer) = ("PawBrawl/Menu/MainLobby/LoginMenu/", EBackBehaviour.Inactive, false, ECanvasSortingLayer.LosePopup);

    /// <summary>Whether the bar leads back from here, and the id of its title.</summary>
    public virtual bool NeedBackButton => true;
    public virtual string BackButtonText => "Back";

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }

    public virtual void GoToPreviousState() { }

    protected void GoTo(EPBAppState next) => CloseWithAnim(() => Fsm?.SetState(next));
}
