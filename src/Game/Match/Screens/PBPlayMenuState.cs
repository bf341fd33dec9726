using PawBrawl.App.Screens;

using PawBrawl.Match.Flow;

namespace PawBrawl.Match.Screens;

/// <summary>Base of a match's stages that are screens. A dedicated server goes through them without one.</summary>
public abstract class PBPlayMenuState : MenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/Play/";

    protected PBPlayMenuState(EPBPlaySubState state) : base(state) => m_PrefabPath = c_PrefabPath;

    protected static PBPlayAppState Match => PBPlayAppState.Instance!;

    /// <summary>The template's name; that of the stage unless it has several.</summary>
    protected virtual string Template => Reference.ToString()!;

    public override void Enter()
    {
        if (!PawBrawlGameManager.IsServer) LoadPrefab(EBundle.UI, Template);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
    }
}
