using PawBrawl.App.Screens;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.PopUps;

/// <summary>A menu over everything else, with a sound when it comes and goes.</summary>
public abstract class PopupMenuState : MenuState
{
    protected PopupMenuState(object reference) : base(reference)
    {
        m_SortingLayer = ECanvasSortingLayer.ImportantUI;
        IsFullscreenState = false;
    }

    protected virtual Guid AppearSound => EFmodEvent.Menu_PopUp_Open;

    public override void Enter()
    {
        base.Enter();
        Play(AppearSound);
    }

    public override void Exit()
    {
        base.Exit();
        Play(EFmodEvent.Menu_PopUp_Close);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        HearYes();
    }

    static void Play(Guid sound) => new SoundEvent(sound).Play();
}
