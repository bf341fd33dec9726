/*
 * Collects the lesson objects of the arena once its map is loaded, then gives the lessons the
 * group whose turn it is. InitObjectives fills one list for each kind, and markers, gates,
 * spawners and crystals each have an index of their own, which the Increase and Decrease methods
 * move independently. Until the lists are filled, lookups through At give null. Gates also act on
 * their own: a check point that the player enters calls ClosingGate, which works on the gate just
 * before m_GateIndex, so that index has to be increased once a gate is opened.
 */
using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Physics;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Seats;
using PawBrawl.Match.Units;
using PawBrawl.Services.Screens;
using PawBrawl.Tutorials.Layer;

namespace PawBrawl.Tutorials.Level;

/// <summary>What stands in the arena for the lessons: groups found by their names, each kind with one whose turn it is.</summary>
public sealed partial class PBLevelFTUEManager
{
    /// <summary>Numbers of the markers that belong to rivals. The first one is copied for each rival.</summary>
    const string c_MarkersOfBots = "_5_9_11_";

    /// <summary>Units from the player to a buddy who was brought along.</summary>
    const float c_Beside = 1.2f;

    static readonly Vector3 c_markersBotOffset = new(0, 0.32f, 0);

    /// <summary>
    /// Place in the list, not the number in the name: names count from 1, the list from 0, and the
    /// numbers of c_MarkersOfBots are left out. Marker4_ is at 3, Marker6_ at 4 and Marker10_ at 7.
    /// </summary>
    readonly List<ColliderAction[]> m_ColliderActionsList = [];
    readonly List<SceneObject[]> m_GatesList = [];
    /// <summary>
    /// Flat, unlike the other lists, yet ClosingGate reads it with a gate's index. The two agree as
    /// long as each GateCollider number has exactly one place.
    /// </summary>
    readonly List<ColliderAction> m_GatesColliderList = [];
    readonly List<BotFTUESpawner[]> m_BotSpawners = [];
    readonly List<FTUECrystalNetworker[]> m_CrystalsCluster = [];
    SceneObject? m_Respawn, m_Marker;
    /// <summary>
    /// Nothing keeps these within their lists; At answers for an index that is too low or too high.
    /// </summary>
    int m_ColliderActionsIndex, m_GateIndex, m_BotsSpawnerIndex, m_CrystalsClusterIndex;

    /// <summary>
    /// The target's type depends on the objective: an array of markers, the player, or null. For
    /// ReachMarker it is also null once the index has passed the last group.
    /// </summary>
    public Objective GetObjective(EPBObjectiveType type) => new(type, type switch
    {
        EPBObjectiveType.ReachMarker => GetColliderActions(),
        EPBObjectiveType.CollectCrystal => UserPlayer,
        _ => null,
    });

    public ColliderAction[]? GetColliderActions() => GetColliderActions(m_ColliderActionsIndex);
    public ColliderAction[]? GetColliderActions(int index) => At(m_ColliderActionsList, index);
    public void IncreaseColliderActionIndex() => m_ColliderActionsIndex++;
    public void DecreaseColliderActionIndex() => m_ColliderActionsIndex--;

    public void SetActiveColliderAction(Incrementation which, bool active)
    {
        // The offset is added to the present index. A neighbour that does not exist changes
        // nothing and logs no error.
        foreach (var marker in GetColliderActions(m_ColliderActionsIndex + (int)which) ?? [])
            if (marker != null) marker.Object.SetActive(active);
    }

    public SceneObject[]? GetGates() => GetGates(m_GateIndex);
    public SceneObject[]? GetGates(int index) => At(m_GatesList, index, "gates");
    public void IncreaseGateIndex() => m_GateIndex++;
    public void DecreaseGateIndex() => m_GateIndex--;

    /// <summary>An active gate is closed.</summary>
    public void SetActiveGates(Incrementation which, bool active)
    {
        foreach (var gate in At(m_GatesList, m_GateIndex + (int)which) ?? [])
            if (gate != null) gate.SetActive(active);
    }

    public FTUECrystalNetworker[]? GetCrystal() => GetCrystal(m_CrystalsClusterIndex);
    public FTUECrystalNetworker[]? GetCrystal(int index) => At(m_CrystalsCluster, index, "crystals");
    public void IncreaseCrystalIndex() => m_CrystalsClusterIndex++;
    public void DecreaseCrystalIndex() => m_CrystalsClusterIndex--;

    public void IncreaseBotSpawnerIndex() => m_BotsSpawnerIndex++;
    public void DecreaseBotSpawnerIndex() => m_BotsSpawnerIndex--;
    public List<VoduzNetworker>? SpawnBots(bool spawnWithMarker) => SpawnBots(m_BotsSpawnerIndex, spawnWithMarker);

    /// <summary>None when nobody came.</summary>
    public List<VoduzNetworker>? SpawnBots(int index, bool spawnWithMarker)
    {
        var bots = new List<VoduzNetworker>();
        foreach (var spawner in At(m_BotSpawners, index) ?? [])
        {
            // A spawner gives nothing without a running session or its template; the others still
            // get their turn.
            if (spawner.Live()?.SpawnBot() is not { } bot) continue;
            bots.Add(bot);
            if (spawnWithMarker) Mark(bot);
        }
        return bots.Count > 0 ? bots : null;
    }

    /// <summary>The player comes back beside a marker that he has reached, a step further along his way.</summary>
    public void ChangeRespawnPoint(SceneObject point)
    {
        if (m_Respawn == null) return;
        // The last opened gate gives the direction, since it faces along the way. At index 0 there
        // is none, At gives null for -1, and the marker's own direction is used.
        var way = At(m_GatesList, m_GateIndex - 1) is [var gate, ..] && gate != null ? gate : point;
        m_Respawn.Position = point.Position + way.Forward;
    }

    /// <summary>
    /// Give a name in "logged" only where a missing group is a mistake; without it the caller gets
    /// null silently.
    /// </summary>
    static T? At<T>(List<T> groups, int index, string? logged = null) where T : class
    {
        if (index >= 0 && index < groups.Count) return groups[index];
        if (logged != null) TQLog.Error($"{index} is negative or greater than the number of {logged} found.");
        return null;
    }

    void Mark(VoduzNetworker bot)
    {
        if (m_Marker == null) return;
        var marker = m_Marker.Copy(bot.Object);
        // The copied marker was hidden by FindMarkers and is shown only at the end, so its parts
        // are found only if inactive ones are included.
        foreach (var part in marker.GetAll<Engine.Graphics.MeshRenderer>(includeInactive: true)) part.Object.GetOrAdd<IgnoreHitEffect>();
        marker.LocalPosition = c_markersBotOffset;
        marker.SetActive(true);
    }

    void InitObjectives()
    {
        // Runs for one map only; a second run would append the same groups to the lists again.
        PawBrawlGameManager.OnMapLoaded -= InitObjectives;
        // Looked up outside the map, and before the check for it, so the respawn point is known
        // even if the map is missing.
        m_Respawn = Find("Spawners", null) is { } spawners ? Find("PlayerSpawner", spawners) : null;
        if (PawBrawlGameManager.Instance.Live()?.MapRoot.Live() is not { } map)
        {
            TQLog.Error("Map is null! Cannot get markers and gates");
            return;
        }
        FindMarkers(Find("ObjectiveMarkers", map));
        var gates = Find("Gates", map);
        // Numbers must follow each other without a gap: with Gate_1, Gate_2 and Gate_4 the search
        // ends after two groups.
        for (int i = 1; Finder.FindGameObjectsC(gates, $"Gate_{i}", considerRoot: false) is { Length: > 0 } found; i++) m_GatesList.Add(found);
        FindCheckPoints(Find("GatesCheckPoint", map));
        // These groups have no numbers, so the order in which the steps are found decides which
        // index each one gets.
        foreach (var step in Finder.FindGameObjectsC(Find("BotSpawner", map), "Step", considerRoot: false)) m_BotSpawners.Add([.. step.GetAll<BotFTUESpawner>(includeInactive: true)]);
        var crystals = Find("Crystals", map);
        // A group whose crystals are all filtered out is still added, empty, so that the later
        // ones keep their index.
        for (int i = 1; Finder.FindGameObjectsC(crystals, $"FTUECrystal_{i}_", considerRoot: false) is { Length: > 0 } found; i++)
            m_CrystalsCluster.Add([.. found.Select(static o => o.Get<FTUECrystalNetworker>()).OfType<FTUECrystalNetworker>().Where(static crystal => crystal.IsEmptyOncePlayerReachObjective)]);
        // Lets the index go one past the last group without an error: after two groups, index 2
        // gives an empty array and index 3 logs.
        m_CrystalsCluster.Add([]);

        static SceneObject? Find(string name, SceneObject? root) => Finder.FindGameObject(root, name) is var found && found.IsValid($"{nameof(PBLevelFTUEManager)}.{name}") ? found : null;
    }

    void FindMarkers(SceneObject? root)
    {
        for (int i = 1; ; i++)
        {
            var found = Finder.FindGameObjectsC(root, $"Marker{i}_", considerRoot: false);
            bool isOfBots = c_MarkersOfBots.Contains($"_{i}_", StringComparison.Ordinal);
            // A missing number of the rivals does not end the search, as the player's markers go
            // on after it.
            if (!isOfBots && found.Length == 0) return;
            foreach (var marker in found) marker.SetActive(false);
            // The first marker found for rivals stays the template, and the others remain hidden.
            if (isOfBots) m_Marker = m_Marker.Live() ?? found.FirstOrDefault();
            else m_ColliderActionsList.Add([.. found.Select(static marker => marker.Add<ColliderAction>())]);
        }
    }

    void FindCheckPoints(SceneObject? root)
    {
        for (int i = 1; Finder.FindGameObjectsC(root, $"GateCollider_{i}", considerRoot: false) is { Length: > 0 } found; i++)
        {
            foreach (var place in found)
            {
                var checkPoint = place.Add<ColliderAction>();
                checkPoint.OnEnter += ClosingGate;
                m_GatesColliderList.Add(checkPoint);
            }
        }
    }

    /// <summary>Once the player is through, the last gate closes behind him.</summary>
    void ClosingGate(Collider other)
    {
        // The gate comes from the index, not from the check point that was entered. Before the
        // first gate this is -1 and nothing happens.
        int gate = m_GateIndex - 1;
        if (gate < 0 || gate >= m_GatesColliderList.Count || other.Object.GetAbove<VoduzNetworker>() is not { NetworkPlayerStatus: { IsBot: false } } player) return;
        // Closes each gate once: walking through the check point again must not move the buddies a
        // second time.
        m_GatesColliderList[gate].OnEnter -= ClosingGate;
        SetActiveGates(Incrementation.Previous, true);
        LetBuddiesAhead(gate);
        BringBuddies(player, gate);
    }

    /// <summary>Who has not kept up would stand behind the closed gate for the whole lesson.</summary>
    void BringBuddies(VoduzNetworker player, int gate)
    {
        // The side is measured against the first gate of the group only. Its forward axis has to
        // point along the way, so that a negative Z means behind it.
        if (GetGates(gate)?.FirstOrDefault().Live() is not { } closed) return;
        foreach (var unit in UnitNetworker.Units)
            if (unit.PBType == EPBType.Buddy && unit.VoduzMaster == player && closed.ToLocal(unit.Object.Position).Z < 0) unit.Navigator?.RigidBody.Teleport(player.Object.Position + player.Object.Right * c_Beside);
    }

    /// <summary>Buddies may now be called beyond the gate, but no longer to the side from which the player has come.</summary>
    void LetBuddiesAhead(int gate)
    {
        foreach (var closed in GetGates(gate) ?? [])
        {
            closed.Live()?.Find("Ahead")?.SetActive(false);
            closed.Live()?.Find("Behind")?.SetActive(true);
        }
    }
}
