using System.Numerics;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.Engine.Physics;
using PawBrawl.UI.Effects;
using PawBrawl.UI.Helpers;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>Pull the creature through a maze into the net, which shrinks with the time. One touch of a wall is forgiven.</summary>
public sealed class SurgeonQTE : QuickTimeEvent
{
    const string c_TilemapImagesPath = "Capture/QuickTimeEvents/Tilemap/SurgeonMap", c_ScaleEnd = "ScaleEnd";
    const int c_NbTilemapRow = 2, c_NbTilemapColumn = 4, c_MaxBuddyLife = 2;
    const float c_MinScale = 0.4f, c_DetectionPrecision = 0.05f;

    /// <summary>Of what is touched and of what is seen, as parts of a cell.</summary>
    const float c_Radius = 0.33f, c_Icon = 0.9f;

    Area m_EndTrigger = null!, m_BoundLimits = null!, m_WallTemplate = null!, m_BuddyIconImg = null!;
    Grid m_GridLayout = null!;
    UI_ShakeAnim m_ShakeAnim = null!;
    int m_BuddyLife = c_MaxBuddyLife;

    /// <summary>What the player pulls.</summary>
    public DraggableItemQTE DraggableItem { get; private set; } = null!;

    /// <summary>Middles of the open cells in the world, from the net to where the creature starts.</summary>
    public IReadOnlyList<Vector3> Path { get; private set; } = [];

    /// <summary>Units that the creature has on each side.</summary>
    public float Room => m_GridLayout.Cell.X * (0.5f - c_Radius);

    /// <summary>Seconds.</summary>
    public float TimeLeft => SessionTime - ProgressTime;

    public bool IsPerfect() => m_BuddyLife == c_MaxBuddyLife;

    public override void StartEvent(EDifficultyQTE difficulty)
    {
        base.StartEvent(difficulty);
        IsStarted = false;
        SessionTime = Rules.Surgeon_SessionsTimes[(int)difficulty];
        Capture.ShowBuddy(m_BuddyIconImg);
        GenerateLevel(Rules.Surgeon_NbRow[(int)difficulty], Rules.Surgeon_PercentChanceOfTurning[(int)difficulty]);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        IsLooping = false;
        FindComponent(out m_EndTrigger, "EndTrigger");
        FindComponent(out m_BoundLimits, "BoundLimits");
        FindComponent(out m_WallTemplate, "WallTemplate");
        FindComponent(out m_BuddyIconImg, "BuddyIcon");
        FindComponent(out m_GridLayout, "Grid");
        FindComponent(out m_ShakeAnim, "Content");
        if (!FindComponent<DraggableItemQTE>(out var item, "DraggableItem")) return;
        DraggableItem = item;
        item.Target = m_EndTrigger.Object;
        (item.OnFail, item.OnSuccess, item.OnGrabbed) = (LoseLife, LevelComplete, () => IsStarted = true);
        OnTimeOut += CloseNet;
    }

    protected override void UpdateEvent(float deltaTime)
    {
        base.UpdateEvent(deltaTime);
        m_EndTrigger.Object.LocalScale = new(float.Lerp(1, c_MinScale, Math.Clamp(ProgressTime / SessionTime, 0, 1)));
    }

    void GenerateLevel(int rows, float chanceOfTurning)
    {
        int columns = m_GridLayout.Columns;
        var grid = MazePath.Generate(columns, rows, chanceOfTurning, out var path);
        float cell = m_GridLayout.Get<Area>()!.Height / rows;
        FitBoard(columns, cell);
        CreateWalls(rows * columns);
        var cells = m_GridLayout.Object.Children;
        m_GridLayout.Get<Area>()!.LayoutNow();
        Path = path.ConvertAll(at => DisableWall(cells[at.X + at.Y * columns]));
        m_EndTrigger.Object.Position = Path[0];
        DraggableItem.Object.Position = Path[^1];
        DraggableItem.InitializeDraggableBuddy(m_BoundLimits.Rect.Size, c_DetectionPrecision, cell * c_Radius);
        TileMapUIUtils.AutoTiling(c_TilemapImagesPath, c_NbTilemapRow, c_NbTilemapColumn, m_GridLayout.Object, grid);
    }

    /// <summary>Cells stay square, and everything in them is as large as they are.</summary>
    void FitBoard(int columns, float cell)
    {
        var grid = m_GridLayout.Get<Area>()!;
        var board = m_ShakeAnim.Get<Area>()!;
        float frame = board.Width - grid.Width;
        grid.SetSize(new(columns * cell, grid.Height));
        board.SetSize(new(columns * cell + frame, board.Height));
        m_GridLayout.Cell = new(cell);
        m_EndTrigger.SetSize(new(cell));
        DraggableItem.Get<Area>()!.SetSize(new(cell));
        m_BuddyIconImg.SetSize(new(cell * c_Icon));
    }

    void CreateWalls(int count)
    {
        for (int i = 0; i < count; i++) m_WallTemplate.Object.Copy(m_GridLayout.Object, keepName: true).SetActive(true);
        m_WallTemplate.Object.DestroyNow();
    }

    static Vector3 DisableWall(SceneObject wall)
    {
        if (wall.Get<Image>() is { } image && image.IsValid("img GenerateLevel SurgeonQTE")) image.Enabled = false;
        if (wall.Get<AreaCollider>() is { } collider && collider.IsValid("collider GenerateLevel SurgeonQTE")) collider.Enabled = false;
        return wall.Position;
    }

    void LoseLife()
    {
        m_BuddyLife--;
        if (m_BuddyLife < 1)
        {
            GameOver(win: false, perfect: false);
            CloseNet();
        }
        m_ShakeAnim.Play();
        Play(EFmodEvent.Capture_QTE_QTEWrongAnswer);
    }

    void LevelComplete()
    {
        GameOver(win: true, IsPerfect());
        CloseNet();
    }

    void CloseNet()
    {
        AnimActivator.PlayAnimations(m_EndTrigger.Object, c_ScaleEnd, mirrored: true);
        DraggableItem.Enabled = false;
    }
}
