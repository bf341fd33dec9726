/*
 * Waits for the adventure's data, then builds the board from three copied templates and hands the
 * avatar and the overlay to the tile manager. The tile manager is initialised before the tiles are
 * asked for, since the answer goes straight to it. Afterwards, even if building threw an
 * exception, the player's face is photographed for the progress bar, provided there is a skin and
 * a bar.
 */
using MetaGames.VivuvevIvovaruva;
using PawBrawl.App.MetaGames;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>Builds the board as soon as all about it is known. It stands where the figure does.</summary>
public sealed class VivuvevIvovaruvaManager : TQBehaviour
{
    Area m_OverlayPanel = null!;

    public VivuvevIvovaruvaTileManager? TileManager { get; private set; }
    public VivuvevIvovaruvaAvatar? Avatar { get; private set; }
    public VivuvevIvovaruvaLevelUpOverlay? LevelUpOverlay { get; private set; }

    SceneObject Screen => Object.GetAbove<PBVivuvevIvovaruvaGameUI>()!.Object;

    public void BuildScene()
    {
        TileManager = Create<VivuvevIvovaruvaTileManager>(ResourcesHelper.LoadTileManager(), Object);
        Avatar = Create<VivuvevIvovaruvaAvatar>(ResourcesHelper.LoadAvatar(), Object);
        LevelUpOverlay = Create<VivuvevIvovaruvaLevelUpOverlay>(ResourcesHelper.LoadLevelUpOverlay(), m_OverlayPanel.Live()?.Object);
        // The board needs all three parts. If a template or its component is missing, no tiles are
        // asked for.
        if (TileManager == null || Avatar == null || LevelUpOverlay == null) return;
        TileManager.Initialize(Avatar, LevelUpOverlay);
        Server.GetCachedBAData(TileManager.LoadCurrentTilesResponse);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_OverlayPanel, "OverlayPanel", root: Screen);
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is { } adventure) adventure.OnAllVivuvevIvovaruvaDataReceived += OnDataReceived;
    }

    protected override void OnDestroyed()
    {
        StopListening();
        base.OnDestroyed();
    }

    void OnDataReceived()
    {
        TQLog.Log("Received All Data. Start remove event listener ");
        // Listening ends before building, since the data can be announced again and a second call
        // would build a second board.
        StopListening();
        try { BuildScene(); }
        catch (Exception e)
        {
            // Without a road the player must still be able to leave.
            TQLog.Error(e, this);
            VivuvevIvovaruvaEventHandlers.TriggeredBuddyAdventureAnimation(isEndAnimation: true);
        }
        // The picture comes through a callback, by which time the bar may be gone, so the bar is
        // checked again there.
        if (FashionGameDataManager.IsInstanciated && FashionGameDataManager.Instance.GetAvatarSkin() is { } skin && Screen.Find("VivuvevIvovaruvaProgressBar")?.Get<VivuvevIvovaruvaProgressBar>() is { } bar)
            PhotoBooth.CreateAvatarPhotoBooth(skin, face => bar.Live()?.SetFace(face));
    }

    void StopListening()
    {
        if (PBVivuvevIvovaruvaGameManager.Instance.Live() is { } adventure) adventure.OnAllVivuvevIvovaruvaDataReceived -= OnDataReceived;
    }

    /// <summary>
    /// Gives null for a missing template as for a missing component, so BuildScene can check for
    /// both at once.
    /// </summary>
    static T? Create<T>(SceneObject? template, SceneObject? parent) where T : class => template.Live()?.Copy(parent, keepName: true).Get<T>();
}
