/*
 * Shows a player's public data and his avatar as a model drawn into a texture. OnPrefabLoaded
 * calls ShowPlayer if m_Data is there by then; a derived screen that gets its data later must call
 * ShowPlayer itself. CreateVoduzMesh builds the model and hides it until its skin is loaded, and
 * ShowVoduz then puts it on a pedestal. Exit signs both off from the MeshRendererManager.
 */
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Skins;
using PawBrawl.Match.Fighters.Skins;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Photos;
using PawBrawl.Match.Stage;
using PawBrawl.UI.Effects;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>A player as large as life, with what is to be said of him.</summary>
public abstract class BaseProfileMenuState(EPBAppState reference) : BaseMainLobbyMenuState(reference)
{
    const float c_DissolveTime = 1;

    /// <summary>Whom it shows.</summary>
    protected PublicProfileData? m_Data;
    protected ScreenUIToWorld m_Suitw = null!;
    protected Pedestal? m_Pedestal;

    public override void Exit()
    {
        // The check keeps Exit from asking for an instance when there is none.
        if (MeshRendererManager.IsInstanciated)
            foreach (var shown in new[] { m_Suitw.Live()?.GameObjectRoot, m_Pedestal.Live()?.Object })
                if (shown != null) MeshRendererManager.Instance.NotifyRemoveMeshRenderer(shown);
        base.Exit();
        m_Pedestal = null;
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (m_Data != null) ShowPlayer(m_Data);
    }

    /// <summary>Once for each time that the screen is open, as soon as he is known.</summary>
    protected virtual void ShowPlayer(PublicProfileData player)
    {
        // A player without a skin id gets a generated default, so he still has a figure. If
        // "Model" is missing, only his data is shown.
        if (Finder.FindComponent(out m_Suitw, m_GuiPrefab, "Model")) CreateVoduzMesh(player.AvatarSkyn is { } skin ? new AvatarSkinConfigData(skin.ToString()) : AvatarSkinConfigData.GenerateDefaultSkin());
        if (m_GuiPrefab!.Find("PublicProfileInfos") is { } infos) AddStateRenderer<PlayerPublicProfileRenderer>(infos).Initialize(player);
    }

    protected override void GoToPreviousState() => GoTo(EPBAppState.LevelProgressMenu);

    /// <summary>He appears once all that he wears is there.</summary>
    void CreateVoduzMesh(AvatarSkinConfigData skin)
    {
        if (m_Suitw == null || PawBrawlRessourcesHelper.LoadVoduzAvatarUI() is not { } template || m_Suitw.CreateGameObject(template.Object, addDissolveEffect: true) is not { } model) return;
        var look = model.GetBelow<AvatarSkin>();
        if (m_Data is { SelectedWeapon: { Length: > 0 } weapon } && model.GetBelow<WeaponSkin>() is { } hand)
        {
            hand.DisplayWeapon(weapon, alternativeLook: false);
            hand.EnableWeapon(true);
        }
        // Only the callback below shows the model again, so it stays hidden if it has no valid
        // AvatarSkin.
        model.SetActive(false);
        // The assets may arrive after the screen has closed or the model has gone; neither may be
        // shown then.
        if (look.IsValid("AvatarSkin")) look!.SetSkinAndLoadAssets(skin, _ => { if (model != null && Active) ShowVoduz(model); });
    }

    void ShowVoduz(SceneObject model)
    {
        model.SetActive(true);
        var renderer = MeshRendererManager.Instance;
        renderer.RenderGameObjectByRenderTexture(model);
        if (Finder.FindGameObject(out var display, m_GuiPrefab, "AvatarRenderer", setActive: true)) renderer.SetRawImage(display);
        m_Pedestal = PawBrawlRessourcesHelper.GeneratePedestal("Pedestal");
        // Without a pedestal the model stays visible as it is, and no dissolve is played.
        if (m_Pedestal == null) return;
        m_Pedestal.AddObject(model);
        renderer.RenderGameObjectByRenderTexture(m_Pedestal.Object);
        // The dissolve starts from the pedestal's own callback, by which time the model may be
        // gone, hence Live.
        m_Pedestal.PlayScalingAnimation(() => DissolveEffect.Play(model.Live(), c_DissolveTime));
    }
}
