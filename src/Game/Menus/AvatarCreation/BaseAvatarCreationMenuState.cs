using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Base of what the steps of making an avatar show, inside of the frame that <see cref="AvatarCreationMenuState"/> keeps.</summary>
public abstract class BaseAvatarCreationMenuState : MenuState
{
    const string c_PrefabPath = "PawBrawl/Menu/MainLobby/AvatarCreation/";

    protected BaseAvatarCreationMenuState(EPBAppState reference) : base(reference) =>
        (m_PrefabPath, m_BackgroundBehaviour, m_LogUnregisteredObjects) = (c_PrefabPath, EBackBehaviour.Inactive, false);

    /// <summary>Decides whether the player may go on. Everybody may.</summary>
    public virtual void OnNextButtonClicked(Action? valid, Action? error) => valid?.Invoke();

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderers();
        UnloadPrefab();
    }
}

/// <summary>The doctor says hello.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class ZavaruzaSpeechMenuState() : BaseAvatarCreationMenuState(EPBAppState.ZavaruzaSpeechMenu);

/// <summary>A last look.</summary>
[StateOf<AvatarCreationMenuState>]
public sealed class AvatarCreationMessageMenuState() : BaseAvatarCreationMenuState(EPBAppState.AvatarCreationMessageMenu);
