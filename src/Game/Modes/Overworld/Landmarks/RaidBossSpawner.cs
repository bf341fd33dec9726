/*
 * Builds the raid bosses for the lands that the base spawner picks and records them by cell, where
 * the compass finds them. GenerateElement fixes the species, and GenerateBoss turns the fighter
 * into a map figure with an OverworldRaidBoss on it.
 */
using System.Numerics;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Creatures;
using PawBrawl.Framework.HexGrid;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.Overworld.Landmarks;

/// <summary>Lets raid bosses wait on the map for whoever dares.</summary>
public sealed class RaidBossSpawner : OverworldElementSpawner
{
    readonly Dictionary<HexCell, OverworldRaidBoss> m_RaidBoss = [];

    /// <summary>The running map's.</summary>
    public static RaidBossSpawner? Instance { get; private set; }

    public IEnumerable<OverworldRaidBoss> Bosses => m_RaidBoss.Values;

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // Clears the reference only if it is still this spawner's own, so one created later stays
        // registered when an older one goes.
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override SceneObject? GenerateElement(HexCell landIndex, Vector3 position, Vector3 lookAt)
    {
        // On null neither this dictionary nor the base records the cell, though the base still
        // clears its large growth.
        if (GenerateBoss(new() { DisplayName = nameof(EBoss.Direverid), Species = EBoss.Direverid }, position, lookAt) is not { } boss) return null;
        m_RaidBoss[landIndex] = boss;
        return boss.Object;
    }

    OverworldRaidBoss? GenerateBoss(BossData bossData, Vector3 position, Vector3 lookAt)
    {
        if (BossResourcesHelper.GenerateBoss(bossData) is not { } fighter) return null;
        var body = fighter.Object;
        body.SetParent(Object, keepWorld: false);
        // Placed after the change of parent, which doesn't keep the world position.
        Face(body, position, lookAt);
        // On the map the boss is only looked at.
        fighter.Enabled = false;
        var boss = body.Add<OverworldRaidBoss>();
        boss.BossData = bossData;
        return boss;
    }
}
