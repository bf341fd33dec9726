using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Flow;

/// <summary>Base of games beside the arena, each with a machine of its own. Waits for its first user.</summary>
public abstract class PBMetaGameAppState(EGameScene scene) : PlayState(scene)
{
    protected FSM? m_MenuStateMachine;
    protected bool m_FadoutOnEnter = true;

    protected abstract void InitFSM();

    public override void Enter()
    {
        base.Enter();
        InitFSM();
        if (m_FadoutOnEnter) BlackFader.FadeOut();
    }
}
