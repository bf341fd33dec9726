using System.Numerics;
using MetaGames.VivuvevIvovaruva;
using MetaGames.VivuvevIvovaruva.ServerEntity;
using Newtonsoft.Json;
using PawBrawl.App.Flow;
using PawBrawl.App.MetaGames;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Items;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using PawBrawl.Tutorials.Lobby;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.Overworld.Adventure;

/// <summary>Lays the road with its tiles and lets the figure walk on it. The figure stays in its place: the road scrolls below it.</summary>
public sealed partial class VivuvevIvovaruvaTileManager : TQBehaviour
{
    /// <summary>The width for which the places of steps left of their anchor were laid out.</summary>
    const float c_LayoutWidth = 669.2644f;

    [Setting] VivuvevIvovaruvaMapData? m_LevelMapDetails;
    [Setting] VivuvevIvovaruvaTile? m_TilePrefab;

    /// <summary>From this tile on the road is longer.</summary>
    [Setting] int m_ThresholdRespawnBgTileNum = 36;

    /// <summary>Seconds of a hop.</summary>
    [Setting] float m_AnimationDuration = 0.75f;

    List<BuddyAdventureLevelMapDetails> m_LevelMapData = [];
    VivuvevIvovaruvaTileData[] m_TileData = [];
    readonly List<VivuvevIvovaruvaTile> m_TileList = [];

    /// <summary>Where each tile lies on the road.</summary>
    readonly List<Vector3> m_TilePositionList = [];
    readonly List<Area> m_TileHolder = [];

    Area m_TileContainer = null!, m_BackdropContainer = null!, m_BackdropBackgroundsContainer = null!;
    TweenValue m_BGTweener = null!;
    Animator m_FastForwardCutScene = null!;
    ScrollView m_BackdropScrollRect = null!;
    VivuvevIvovaruvaProgressBar? m_ProgressBar;

    /// <summary>While the player still learns, some gifts are explained before the figure walks on.</summary>
    FTUERewardFlag? m_Explanations;
    VivuvevIvovaruvaData m_CurrentData;
    VivuvevIvovaruvaAvatar m_Avatar = null!;
    VivuvevIvovaruvaLevelUpOverlay m_OverLay = null!;
    int m_LevelMapIndex, m_CurrentAnimationTileStep, m_PreviousModTileStep, m_CurrentModTileStep;
    bool m_IsPlayFastForward, m_IsPlayFastForwardDone;
    PossibleReward[] m_ConsolidatedRewards = [];

    public IReadOnlyList<VivuvevIvovaruvaTile> Tiles => m_TileList;

    /// <summary>The tile that the figure stands on or hops to.</summary>
    public int CurrentAnimationTileStep => m_CurrentAnimationTileStep;

    BuddyAdventureLevelMapDetails Look => m_LevelMapData[m_LevelMapIndex];

    public void Initialize(VivuvevIvovaruvaAvatar avatar, VivuvevIvovaruvaLevelUpOverlay overlay)
    {
        (m_Avatar, m_OverLay) = (avatar, overlay);
        m_Avatar.OnEnd(AvatarJumpDone);
        m_OverLay.OnEnd(CheckIsMovementEnd);
    }

    public void LoadCurrentTilesResponse(VivuvevIvovaruvaData data, bool isError)
    {
        if (isError) TQLog.Error("505, Impossible to load current tiles", this);
        m_CurrentData = data;
        m_LevelMapIndex = data.Cycle % Math.Max(1, m_LevelMapData.Count);
        m_CurrentModTileStep = data.OriginCurrentTile;
        // Who comes from an earlier cycle begins on the first tile of the new one.
        m_PreviousModTileStep = data.PreviousCycle < data.Cycle ? 0 : data.OriginPreviousTile;
        if (m_CurrentModTileStep - m_PreviousModTileStep > c_LongestWalk)
        {
            TQLog.Log("Run fast forward cut scene");
            (m_IsPlayFastForward, m_IsPlayFastForwardDone) = (true, false);
        }
        SetBackdrops();
        FitRoad();
        SetTiles();
        PlaceScene();
        TriggerWalk();
        m_ConsolidatedRewards = [.. (Server.ConsolidatedRewards ?? []).Select(static reward => PossibleReward.GetFrom(reward.FriendlyId, reward.Amount)).OfType<PossibleReward>()];
    }

    /// <summary>What lies on a step; nothing where nothing is known.</summary>
    public VivuvevIvovaruvaTileItemDetails GetTileItemDetails(int baLevel, int tilePosition)
    {
        var items = m_TileData.SingleOrDefault(table => table.Cycle == baLevel).TileItemDetails ?? [];
        return items.SingleOrDefault(item => item.TilePosition == tilePosition) is { Item: not null } found ? found : VivuvevIvovaruvaTileItemDetails.Empty;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_LevelMapData = m_LevelMapDetails.Live()?.LevelMapDetails ?? [];
        m_TileData = DataManager.GetTableArray<VivuvevIvovaruvaTileData>();
        TQLog.Log("Tile Rewards: " + JsonConvert.SerializeObject(m_TileData));
        var screen = Object.GetAbove<PBVivuvevIvovaruvaGameUI>()!.Object;
        FindComponent(out m_BackdropContainer, "PBBackground", root: screen);
        FindComponent(out m_BGTweener, "PBBackground", root: screen);
        FindComponent(out m_TileContainer, "TilesHolder", root: m_BackdropContainer.Object);
        FindComponent(out m_BackdropBackgroundsContainer, "Background", root: m_BackdropContainer.Object);
        FindComponent(out m_FastForwardCutScene, "FastForwardCutScene", root: screen);
        if (FindComponent(out m_BackdropScrollRect, "BackdropScrollView", root: screen))
        {
            m_BackdropScrollRect.Enabled = false;
            m_BackdropScrollRect.Get<Area>()!.SizeChanged += FitRoad;
        }
        m_ProgressBar = screen.Find("VivuvevIvovaruvaProgressBar")?.Get<VivuvevIvovaruvaProgressBar>();
        m_Explanations = PBFTUEManager.FTUEEnabled ? FTUERewardFlag.Instance : null;
        if (m_Explanations != null) m_Explanations.OnAllRewardEventDone += CheckIsMovementEnd;
        else VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureCloseRewardPopup += CheckIsMovementEnd;
        VivuvevIvovaruvaEventHandlers.OnTriggerAvatarFastForwardAnimEnded += OnAvatarPreFastForwardCutSceneEnded;
    }

    protected override void OnDestroyed()
    {
        if (m_Explanations != null) m_Explanations.OnAllRewardEventDone -= CheckIsMovementEnd;
        VivuvevIvovaruvaEventHandlers.OnTriggerBuddyAdventureCloseRewardPopup -= CheckIsMovementEnd;
        VivuvevIvovaruvaEventHandlers.OnTriggerAvatarFastForwardAnimEnded -= OnAvatarPreFastForwardCutSceneEnded;
        base.OnDestroyed();
    }

    /// <summary>Puts the pieces of the land in a row and collects their steps.</summary>
    void SetBackdrops()
    {
        if (m_LevelMapData.Count == 0) return;
        int looks = Look.BackdropBgs.Count, pieces = looks;
        if (m_CurrentData.CurrentTile >= m_ThresholdRespawnBgTileNum) pieces += Math.Clamp(m_CurrentData.OriginCurrentTile / 4, looks / 2, looks);
        float width = Look.PreBackdropBg!.Copy(m_BackdropBackgroundsContainer.Object).Get<Area>()!.Width;
        for (int i = 0; i < pieces; i++)
        {
            var piece = Look.BackdropBgs[i % looks].Copy(m_BackdropBackgroundsContainer.Object).Get<Area>()!;
            piece.AnchoredPosition = new(width * (i + 1), 0);
            piece.Object.SiblingIndex = i % looks;
            width = piece.Width;
            m_TileHolder.AddRange(piece.Object.Find("Steps")!.Children.Select(static step => step.Get<Area>()!));
        }
        foreach (var step in m_TileHolder)
            if (step.Width > 0 && step.AnchoredPosition.X < 0) step.AnchoredPosition = step.AnchoredPosition with { X = width / c_LayoutWidth * step.AnchoredPosition.X };
    }

    void SetTiles()
    {
        if (m_LevelMapIndex >= m_LevelMapData.Count || m_TilePrefab == null) return;
        foreach (var (i, step) in m_TileHolder.Index())
        {
            var tile = m_TilePrefab.Object.Copy(m_TileContainer.Object).Get<VivuvevIvovaruvaTile>()!;
            tile.Object.Position = step.Object.Position;
            m_TilePositionList.Add(tile.Object.LocalPosition);
            tile.Object.SetParent(step.Object, keepWorld: false);
            tile.SetPosition(Vector2.Zero);
            tile.Object.Name = "Tile_" + i;
            tile.HideRewards();
            m_TileList.Add(tile);
        }
        FillTiles();
        SetNumbers(m_CurrentData.Cycle);
    }

    void SetNumbers(int cycle)
    {
        foreach (var (i, tile) in m_TileList.Index()) tile.SetTileNumberLabel((Server.c_MaxTileCount + 1) * cycle + i);
    }

    /// <summary>Gifts lie on what is still ahead.</summary>
    void FillTiles()
    {
        for (int i = m_PreviousModTileStep; i < m_TileList.Count; i++)
        {
            int position = i <= Server.c_MaxTileCount ? i : i % (Server.c_MaxTileCount + 1) + 1;
            if (i <= m_PreviousModTileStep || position == m_CurrentModTileStep && Server.HasPlayedAnimation)
            {
                m_TileList[i].HideRewards();
                continue;
            }
            m_TileList[i].SetData(GetTileItemDetails(m_CurrentData.Cycle, position));
            if (m_TileList[i].HasItem) m_TileList[i].ShowRewards();
        }
    }

    void PlaceScene()
    {
        for (int i = 0; i <= m_PreviousModTileStep && m_CurrentData.CurrentTile > 0; i++) m_TileList[i].HighlightTile();
        m_ProgressBar.Live()?.Object.SetActive(true);
        m_ProgressBar.Live()?.SetChapter(m_CurrentData.Cycle + 1);
        m_ProgressBar.Live()?.Begin(m_PreviousModTileStep);
        if (m_CurrentData.PreviousTile != 0 || m_CurrentData.CurrentTile != 0 || Server.HasPlayedAnimation)
        {
            float x = RoadAt(Server.HasPlayedAnimation ? m_CurrentModTileStep : m_PreviousModTileStep);
            m_BackdropContainer.AnchoredPosition = m_BackdropContainer.AnchoredPosition with { X = x };
            m_BGTweener.StartValue = m_BGTweener.EndValue = x;
            return;
        }
        m_BackdropContainer.AnchoredPosition = Vector2.Zero;
        m_BGTweener.StartValue = 0;
        SyncTileAnimationDuration(m_AnimationDuration);
    }

    /// <summary>Where the road lies when that tile is below the figure.</summary>
    float RoadAt(int tile) => Look.BgStartPosition.X - m_TilePositionList[tile].X;
}
