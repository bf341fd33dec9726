/*
 * Gives the tests an entity whose hooks can be read back as text. Each override adds its own name
 * to Hooks, so the list shows which hooks ran and in what order. MatchProgram.Hooks joins the
 * names and empties the list, and NetworkerTests compares the result with what a server, an owner
 * and a watcher should run.
 */
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Stage;

namespace PawBrawl.Game.Tests.Match.Units;

/// <summary>An entity that writes down which of its hooks run.</summary>
public sealed class Recorder : EntityNetworker
{
    public List<string> Hooks { get; } = [];

    public override EPBType PBType => EPBType.Item;

    /// <summary>
    /// The spawn and despawn hooks call the base first and write the name afterwards, so a name in
    /// the list means that the base's part ran through without throwing.
    /// </summary>
    protected override void SpawnedCommon() { base.SpawnedCommon(); Hooks.Add("SpawnedCommon"); }
    protected override void SpawnedClone() { base.SpawnedClone(); Hooks.Add("SpawnedClone"); }
    protected override void SpawnedInput() { base.SpawnedInput(); Hooks.Add("SpawnedInput"); }
    protected override void SpawnedRemote() { base.SpawnedRemote(); Hooks.Add("SpawnedRemote"); }
    protected override void LateSpawned() { base.LateSpawned(); Hooks.Add("LateSpawned"); }
    protected override void DespawnedCommon() { base.DespawnedCommon(); Hooks.Add("DespawnedCommon"); }
    protected override void DespawnedInput() { base.DespawnedInput(); Hooks.Add("DespawnedInput"); }
    protected override void DespawnedClone() { base.DespawnedClone(); Hooks.Add("DespawnedClone"); }
    protected override void DespawnedRemote() { base.DespawnedRemote(); Hooks.Add("DespawnedRemote"); }
    /// <summary>
    /// From here on the hooks don't call the base, so whatever EntityNetworker does in them does
    /// not happen for this entity.
    /// </summary>
    protected override void UpdateCommon() => Hooks.Add("UpdateCommon");
    protected override void UpdateInput() => Hooks.Add("UpdateInput");
    protected override void UpdateClone() => Hooks.Add("UpdateClone");
    protected override void UpdateRemote() => Hooks.Add("UpdateRemote");
    protected override void FixedUpdateCommon() => Hooks.Add("FixedUpdateCommon");
    protected override void FixedUpdateInput() => Hooks.Add("FixedUpdateInput");
    protected override void FixedUpdateClone() => Hooks.Add("FixedUpdateClone");
    protected override void FixedUpdateRemote() => Hooks.Add("FixedUpdateRemote");
    protected override void UpdateNetworkCommon() => Hooks.Add("UpdateNetworkCommon");
    protected override void UpdateNetworkInput() => Hooks.Add("UpdateNetworkInput");
    protected override void UpdateNetworkClone() => Hooks.Add("UpdateNetworkClone");
    protected override void UpdateNetworkRemote() => Hooks.Add("UpdateNetworkRemote");
    /// <summary>
    /// This hook has no forms by role, so it stands once in a frame's list even for an owner who is
    /// input and clone.
    /// </summary>
    protected override void LateUpdateNetwork() => Hooks.Add("LateUpdateNetwork");
}
