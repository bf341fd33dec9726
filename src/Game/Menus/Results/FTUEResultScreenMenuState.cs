using PawBrawl.App.Flow;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Results;

/// <summary>The results of a lesson against bots. After the first one there is only the way home, and it shows itself.</summary>
public sealed class FTUEResultScreenMenuState : ResultScreenMenuState
{
    const float c_AnimationDelay = 2;
    const string c_AnimationName = "FTUEAnimation";
    const int c_BotGames = 2;

    float m_AnimationTimer;
    bool m_IsFirstGame, m_IsEnded;

    /// <summary>Nothing but the way home is left after the first match, and can be pointed at.</summary>
    public static event Action<Button>? OnlyHomeIsLeft;

    public override void Enter()
    {
        m_IsFirstGame = PBFTUEManager.IsFirstGameVSBot;
        m_GrantLocalReward = !m_IsFirstGame;
        m_IsEnded = false;
        (m_AnimationTimer, m_OnHomeButtonAnimationEnded) = (0, m_IsFirstGame ? DisableButtonsAndHighlightTarget : null);
        base.Enter();
    }

    /// <summary>Keeps the progress, also when the player leaves before the services have answered.</summary>
    public override void Exit()
    {
        EndLesson();
        base.Exit();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_IsFirstGame) ButtonAnimation();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_HomeButton.IsValid("FTUEResultScreen.HomeButton");
    }

    protected override void OnUserReady()
    {
        base.OnUserReady();
        EndLesson();
    }

    void EndLesson()
    {
        if (m_IsEnded || !PBFTUEManager.IsBotGameAsked) return;
        m_IsEnded = true;
        PBFTUEManager.EndFTUEStep(FTUEType.BotGame);
        if (PBFTUEManager.CurrentBotGame == c_BotGames) PBFTUEManager.EndFTUEStep(FTUEType.UI);
        PBFTUEManager.NewStepUnlocked(FTUEType.UI);
    }

    void ButtonAnimation()
    {
        m_AnimationTimer += World.Clock.Delta;
        if (m_HomeButton == null || m_AnimationTimer <= c_AnimationDelay) return;
        AnimActivator.PlayAnimations(m_HomeButton.Object, c_AnimationName);
        m_AnimationTimer = 0;
    }

    void DisableButtonsAndHighlightTarget()
    {
        m_OnHomeButtonAnimationEnded = null;
        foreach (var button in m_GuiPrefab.Live()?.GetAll<Button>(includeInactive: true) ?? [])
            if (button != m_HomeButton) button.Interactable = false;
        // The button's own hover animation would disturb the one that points at it.
        if (m_HomeButton.Live()?.Get<UI_ButtonAnimActivator>() is { } moves) moves.Enabled = false;
        if (m_HomeButton != null) OnlyHomeIsLeft?.Invoke(m_HomeButton);
    }
}
