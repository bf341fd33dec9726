using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Collection;
using PawBrawl.Engine.Graphics.Effects;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Fighters;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;
using PawBrawl.Modes.CardBattle.Teams;

namespace PawBrawl.Modes.CardBattle.Field;

/// <summary>The part of the field where a side's buddies appear. Its collider has the side's tag, and a layer that only rays see.</summary>
public sealed class DeployableArea : TQBehaviour
{
    const string c_BuddyCirclePath = "BattleBuddyCircle", c_Layer = "DeployableArea";
    const float c_Farthest = 1000;

    /// <summary>For the rings below buddies; each is used once before one comes again.</summary>
    [Setting] List<Color> m_CircleColors = [];
    [Setting] string m_CirclePath = c_BuddyCirclePath;

    List<Color> m_CurrentCircleColors = [];
    SceneObject? m_LightCube, m_Landing, m_Meeting;
    uint m_HitLayer;
    Vector2 m_HalfSizeCollider;

    public event Action<BuddyBattleController>? OnBuddyDeployed;

    static BattleAreaData? BattleArea => InGameBattleState.BattleData?.BattleArea;

    /// <summary>Whether a card that is dropped there falls into the side's part.</summary>
    public bool CheckValidArea(Vector2 screenPos, TeamBattleData team) => CheckValidArea(screenPos, out _, team);

    public bool CheckValidArea(Vector2 screenPos, out PhysicsHit hit, TeamBattleData team)
    {
        hit = default;
        if (CameraManager.Camera is not { } camera) return false;
        var (from, direction) = camera.ScreenToRay(screenPos);
        return PhysicsWorld.Current.Ray(from, direction, c_Farthest, m_HitLayer, out hit) && hit.Collider.Object.Tag == team.TeamIndex.ToString();
    }

    /// <summary>Whether the place was right, also for a buddy that is there already.</summary>
    public bool DeployBuddy(Vector2 screenPos, TeamBattleData team, BuddyData buddyData)
    {
        if (!CheckValidArea(screenPos, out var hit, team)) return false;
        SpawnBuddy(hit.Point, team, buddyData);
        return true;
    }

    /// <summary>At a place in the world, as far as one is given; the rest by lot.</summary>
    public void SpawnBuddyInArea(TeamBattleData team, BuddyData buddyData, float? xPos, float? zPos)
    {
        var middle = Object.Position;
        SpawnBuddy(new(xPos ?? middle.X + Scatter(m_HalfSizeCollider.X), middle.Y, zPos ?? middle.Z + Scatter(m_HalfSizeCollider.Y)), team, buddyData);
    }

    /// <summary>Beside the walls of the lanes, not in them.</summary>
    public void SpawnBuddy(Vector3 position, TeamBattleData team, BuddyData buddyData)
    {
        position.X = Lanes.KeepInside(position.X);
        if (BattleArea?.DeployBuddy(team, buddyData) is not { } fighter) return;
        if (BuddyResourcesHelper.GenerateBuddyStarHollow(buddyData.Species, position with { Y = 0 }, Object.Rotation) is not { } buddy) return;
        (buddy.Wild, buddy.BattleMode) = (false, true);
        var controller = buddy.Object.Add<BuddyBattleController>();
        controller.BattleCharacterData = fighter;
        OnBuddyDeployed?.Invoke(controller);
        GenerateBuddyCircle(controller);
    }

    /// <summary>Marks the place where a buddy would land, and whom it would meet first on its way; none to hide both.</summary>
    public void ShowLanding(Vector2? screenPos, TeamBattleData? team)
    {
        PhysicsHit hit = default;
        bool isValid = screenPos is { } at && CheckValidArea(at, out hit, team!);
        if (m_Landing != null) m_Landing.SetActive(isValid);
        var landing = hit.Point with { X = Lanes.KeepInside(hit.Point.X), Y = 0 };
        var met = isValid ? FirstFoe(landing, team!) : null;
        if (m_Meeting != null) m_Meeting.SetActive(met != null);
        if (isValid && m_Landing != null) m_Landing.Position = landing;
        if (met != null && m_Meeting != null) m_Meeting.Position = met.Position with { Y = 0 };
    }

    public void ShowLightCube(bool on) => m_LightCube.Live()?.SetActive(on);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_HitLayer = World.Layers.Mask(c_Layer);
        (m_LightCube, m_Landing, m_Meeting) = (Object.Find("LightCube"), Object.Find("Landing"), Object.Find("Meeting"));
        ShowLightCube(false);
        ShowLanding(null, null);
        m_CurrentCircleColors = [.. m_CircleColors];
        var collider = Get<BoxCollider>();
        if (collider.IsValid("DeployableArea.m_BoxCollider")) m_HalfSizeCollider = new Vector2(collider!.Size.X, collider.Size.Z) / 2;
    }

    /// <summary>The nearest one that stands in the way of who walks ahead from there.</summary>
    BattleBuddyData? FirstFoe(Vector3 from, TeamBattleData team) => BattleArea?.DeployedBuddies.Values
        .Where(other => other.Team != team && Lanes.MiddleOf(other.Position.X) == Lanes.MiddleOf(from.X) && Vector3.Dot(other.Position - from, Object.Forward) > 0)
        .MinBy(other => Vector3.DistanceSquared(other.Position, from));

    static float Scatter(float half) => Lehmer.Range(-half, half);

    void GenerateBuddyCircle(BuddyBattleController controller)
    {
        if (World.Options.Headless || AssetLoader.LoadAsset<SceneObject>(EBundle.Battle, m_CirclePath).Live()?.Copy(controller.Object) is not { } circle) return;
        circle.LocalPosition = Vector3.Zero;
        if (m_CurrentCircleColors.Count == 0 || circle.GetBelow<Sigil>() is not { } ring) return;
        int drawn = Lehmer.Range(0, m_CurrentCircleColors.Count);
        ring.Color = m_CurrentCircleColors[drawn];
        m_CurrentCircleColors.RemoveAt(drawn);
        if (m_CurrentCircleColors.Count == 0) m_CurrentCircleColors = [.. m_CircleColors];
    }
}
