using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Screens;

/// <summary>Base of menu screens: they open and close with an animation, and end when the scene is about to change.</summary>
public abstract class MenuState : ProjectAppState
{
    const string c_Background = "Menu/MenuBackground";

    /// <summary>Puts the common background behind the menu.</summary>
    protected bool m_LoadBackground;

    SceneObject? m_Background;

    protected MenuState(object reference) : base(reference) => (m_PrefabPath, m_PlayAnimAtEnter, m_PlayAnimWhenHidden) = ("Menu/", true, true);

    public override void Enter()
    {
        base.Enter();
        if (m_LoadBackground) LoadBackground();
    }

    public override void Exit()
    {
        base.Exit();
        m_Background.Live()?.Destroy();
        m_Background = null;
    }

    /// <summary>Fades to black and goes to another scene.</summary>
    protected void SelectScene(EGameScene scene)
    {
        WriteValue(EStateExchange.SceneToLoad, scene);
        FadeAndReload(() => CloseAllStackedBackgroundStates(true));
    }

    /// <summary>Closes all other states of this one's machine.</summary>
    protected void CloseAllStackedBackgroundStates(bool closeImediatly)
    {
        foreach (var state in Fsm!.GetStates())
        {
            if (state == this || state is not GenericAppState other) continue;
            if (closeImediatly) other.CloseImmediatly(); else other.CloseWithAnim();
        }
    }

    void LoadBackground()
    {
        m_Background = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Background, instantiate: true);
        if (!m_Background.IsValid("MainMenuState.MenuBackground")) return;
        m_Background.SetParent(Finder.FindRoot(Services.Screens.ERoot.Canvas), keepWorld: false);
        m_Background.SiblingIndex = 0;
    }
}
