using PawBrawl.App.Screens;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Services.Screens;


namespace PawBrawl.Match.Screens;

/// <summary>Base of a match's stages that are screens. A dedicated server goes through them without one.</summary>
public abstract class PBPlayMenuState : MenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/Play/";

    protected PBPlayMenuState(EPBPlaySubState state) : base(state) => (m_PrefabPath, m_LogUnregisteredObjects) = (c_PrefabPath, false);

    protected static PBPlayAppState Match => PBPlayAppState.Instance!;

    /// <summary>The template's name; that of the stage unless it has several.</summary>
    protected virtual string Template => Reference.ToString()!;

    /// <summary>To black or back, once no other fade is on its way.</summary>
    protected void Fade(bool toBlack, Action? done = null) => CoroutineManager.DelayUntil(static () => !BlackFader.IsFading, () =>
    {
        if (toBlack) LockedBlackFadeIn(done);
        else LockedBlackFadeOut(done);
    });

    public override void Enter()
    {
        if (!PawBrawlGameManager.IsServer) LoadPrefab(EBundle.UI, Template);
        base.Enter();
        if (PawBrawlGameManager.Instance is { SkipWaitingRoom: false }) LoadingScreen.Clear();
    }

    public override void Exit()
    {
        RemoveStateRenderers();
        base.Exit();
        UnloadPrefab();
    }
}
