using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Control;
using PawBrawl.Match.Minds;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Sparring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match;

public sealed class BuddyTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player;

    public BuddyTests() => m_Player = m_Arena.AddPlayer(Vector3.Zero);

    public void Dispose() => m_Arena.Dispose();

    static Dictionary<EUnitType, BuddySlot> Team(params IEnumerable<EBuddy> team) => team.Index().ToDictionary(static b => EUnitType.Buddy1 + b.Index, static b => new BuddySlot(b.Item.ToString()));

    static BuddyNetworker? Buddy(VoduzNetworker master) => BuddyNetworker.Buddies.SingleOrDefault(b => b.VoduzMaster == master);

    static void Ask(VoduzNetworker avatar, EUnitType unit, EBuddyInvokerInput input, Vector3? place = null) =>
        avatar.VoduzController!.BuddyInvokerInput(unit, avatar.BuddyTeam[unit], input, place);

    BuddyNetworker Call(EUnitType unit, Vector3 place)
    {
        PlayerControls.AskBuddy(unit, EBuddyInvokerInput.Invocation, place);
        m_Arena.Until(() => Buddy(m_Player)?.Unit == unit, 1);
        return Buddy(m_Player)!;
    }

    BuddyNetworker Arrived(BuddyNetworker buddy)
    {
        m_Arena.Until(() => !buddy.IsEntrySkillState, 12);
        return buddy;
    }

    [Fact]
    public void What_a_buddy_hits_after_it_has_fallen_or_gone_home_is_its_masters()
    {
        m_Player.SetBuddyTeams(Team(EBuddy.Ridev));
        var buddy = Arrived(Call(EUnitType.Buddy1, new(2, 0, 0)));
        buddy.ForceKill();
        m_Arena.Frames(2);
        buddy.AddCrystal(2, harvested: true, ignoreStats: false);
        m_Arena.Frames(3);
        Assert.Equal(2, m_Player.CrystalCount);
        buddy.Recall();
        buddy.AddCrystal(3, harvested: true, ignoreStats: false);
        Assert.Equal(5, m_Player.CrystalCount);
    }

    /// <summary>Four avatars with three buddies each, far from each other.</summary>
    [Fact]
    public void Every_buddy_enters_with_its_skill_fights_back_and_goes_home_to_rest()
    {
        var species = Enum.GetValues<EBuddy>().Where(static b => b is not (EBuddy.None or EBuddy.Count)).Chunk(3).ToArray();
        var masters = species.Select((team, i) =>
        {
            var avatar = m_Arena.AddEnemy(new(i * 24 - 36, 0, 25));
            avatar.SetBuddyTeams(Team(team));
            return avatar;
        }).ToArray();
        var rivals = masters.Select(m => m_Arena.Match.AddPartner(EPawBrawlTeam.Green, m.Object.Position + new Vector3(0, 0, -6))).ToArray();
        foreach (var rival in rivals) rival.Get<SparringPartner>()!.IsPeaceful = true;
        for (var unit = EUnitType.Buddy1; unit <= EUnitType.Buddy3; unit++)
        {
            m_Arena.Frames(3);
            foreach (var master in masters) Ask(master, unit, EBuddyInvokerInput.Invocation, master.Object.Position + new Vector3(0, 0, -2.5f));
            m_Arena.Until(() => masters.All(m => Buddy(m) is { IsEntrySkillState: false }), 12);
            foreach (var (master, rival) in masters.Zip(rivals)) Buddy(master)!.ApplyDamage(1, rival, EDamageSource.VoduzWeapon1);
            float[] lives = [.. rivals.Select(static r => r.Life)];
            m_Arena.Until(() => rivals.Zip(lives).Zip(masters).All(r => r.First.First.Life < r.First.Second || Buddy(r.Second)!.BuddyData.BuddyClass!.Wise), 8);
            foreach (var master in masters) Ask(master, unit, EBuddyInvokerInput.Recall);
            m_Arena.Until(() => masters.All(m => m.GetInvokerView(unit) == EBuddyInvokerUIState.CoolDown && Buddy(m) == null), 3);
            foreach (var rival in rivals) rival.Life = rival.LifeMax;
        }
        m_Arena.Until(() => masters.All(static m => m.InvokerView3 == EBuddyInvokerUIState.Invocation), 16);
        Assert.Empty(m_Arena.TakeErrors());
    }

    /// <summary>Presses at the worst moments. Each buddy is in the field, rests or is ready; none is lost.</summary>
    [Fact]
    public void No_buddy_is_lost_whatever_is_pressed_when()
    {
        m_Player.SetBuddyTeams(Team(EBuddy.Reduruza, EBuddy.Fluffkin, EBuddy.Ridev));
        var random = new Random(4);
        for (int i = 0; i < 400; i++)
        {
            var unit = EUnitType.Buddy1 + random.Next(3);
            var place = m_Player.Object.Position + new Vector3(random.Next(-13, 13), 0, random.Next(-13, 13));
            for (int n = random.Next(1, 4); n > 0; n--) PlayerControls.AskBuddy(unit, (EBuddyInvokerInput)random.Next(2), place);
            var buddy = Buddy(m_Player);
            if (buddy != null && random.Next(6) == 0) buddy.FighterStateMachine!.ApplyControl(new SSControl { Type = EFighterSpecialState.Stun, Value = 0.5f }, default, null, null);
            if (buddy != null && random.Next(12) == 0) buddy.ForceKill();
            if (buddy != null && random.Next(20) == 0) buddy.Despawn();
            foreach (var invoker in m_Player.BuddyInvokers.Values)
                if (random.Next(8) == 0) invoker.SetCooldownProgress(1);
            m_Arena.Frames(random.Next(1, 40));
            Assert.True(BuddyNetworker.Buddies.Count <= 1);
        }
        m_Arena.Until(() => m_Player.InvokersActivated && m_Player.BuddyInvokers.Values.All(static i => i.CurrentState!.StateEnum is EBuddyInvokerUIState.Invocation or EBuddyInvokerUIState.Recall), 30);
        foreach (var invoker in m_Player.BuddyInvokers.Values) Assert.Equal(invoker.CurrentState!.StateEnum == EBuddyInvokerUIState.Recall, invoker.CurrentBuddies.Count == 1);
        Assert.Equal(Buddy(m_Player) != null, m_Player.UnitProperties.GetAllEffect().Length > 0);
    }

    [Fact]
    public void Calling_one_sends_the_other_home_but_never_for_nothing()
    {
        m_Player.SetBuddyTeams(Team(EBuddy.Reduruza, EBuddy.Vuzizo, EBuddy.Ridev));
        var first = Call(EUnitType.Buddy1, new(0, 0, 4));
        m_Arena.Until(() => !m_Player.InvokersActivated, 0.1);
        PlayerControls.AskBuddy(EUnitType.Buddy2, EBuddyInvokerInput.Invocation, new(0, 0, 5)); // the first is just arriving
        m_Arena.Frames(3);
        Assert.Same(first, Buddy(m_Player));
        Arrived(first);
        Assert.True(m_Player.UnitProperties.HasEffect(EPassiveEffect.PassiveReduruza));
        PlayerControls.AskBuddy(EUnitType.Buddy2, EBuddyInvokerInput.Invocation, new(0, 0, 14)); // too far
        m_Arena.Frames(3);
        Assert.Same(first, Buddy(m_Player));
        Arrived(Call(EUnitType.Buddy2, new(0, 0, 10.5f))); // a little too far: the player has moved meanwhile
        Assert.Equal((EBuddyInvokerUIState.CoolDown, EBuddyInvokerUIState.Recall, EBuddyInvokerUIState.Invocation), (m_Player.InvokerView1, m_Player.InvokerView2, m_Player.InvokerView3));
        Assert.Equal([EPassiveEffect.PassiveVuzizo], m_Player.UnitProperties.GetAllActivePassiveEffect());
        m_Player.SetBuddyTeams(Team(EBuddy.Duzod)); // another team is ready at once
        m_Arena.Frames(2);
        Assert.Equal((null, EBuddyInvokerUIState.Invocation), (Buddy(m_Player), m_Player.InvokerView1));
    }

    [Theory]
    [InlineData(EBuddy.Reduruza, true, true, false)]    // guards its master before all
    [InlineData(EBuddy.Vuzizo, false, true, true)]      // fights whom he fights
    [InlineData(EBuddy.Vuvavuvez, false, false, true)]  // too wise to strike back at an avatar
    public void A_buddys_class_decides_whom_it_fights(EBuddy species, bool defends, bool strikesBack, bool isFaithful)
    {
        var buddy = m_Arena.Match.AddBuddy(species, m_Player, new(2, 0, 0));
        VoduzNetworker hitsMaster = m_Arena.AddEnemy(new(30, 0, 0)), hitsBuddy = m_Arena.AddEnemy(new(-30, 0, 0)), isTarget = m_Arena.AddEnemy(new(0, 0, 30));
        EntityNetworker? Target() { m_Arena.Frames(3); return buddy.FightingState!.Target; }
        Assert.Null(Target());
        m_Player.SetAutoTarget(isTarget);
        Assert.Equal(isFaithful ? isTarget : null, Target());
        buddy.ApplyDamage(1, hitsBuddy, EDamageSource.VoduzWeapon1);
        Assert.Equal(strikesBack ? hitsBuddy : isFaithful ? isTarget : null, Target());
        m_Player.ApplyDamage(1, hitsMaster, EDamageSource.VoduzWeapon1);
        Assert.Equal(defends ? hitsMaster : strikesBack ? hitsBuddy : isTarget, Target());
        m_Arena.Seconds(5.2); // nobody struck again
        Assert.Equal(isFaithful ? isTarget : null, Target());
        Assert.Equal(isFaithful ? EBrainStateArenaSubState.Attack : EBrainStateArenaSubState.Idle, buddy.FightingState!.Order);
    }

    [Fact]
    public void Nobody_stands_where_his_master_runs()
    {
        m_Player.Navigator!.RigidBody.Face(Vector3.UnitX);
        var buddy = m_Arena.Match.AddBuddy(EBuddy.Fluffkin, m_Player, new(2.5f, 0, 0.2f));
        m_Arena.Seconds(0.5);
        PlayerControls.Move = Vector2.UnitX;
        int met = 0;
        for (int i = 0; i < 120; i++)
        {
            m_Arena.Frames();
            var way = buddy.Object.Position - m_Player.Object.Position;
            if (way.X is > 0 and < 0.8f && Math.Abs(way.Z) < 0.5f) met++;
        }
        PlayerControls.Move = Vector2.Zero;
        Assert.InRange(met, 0, 8);
        m_Arena.Seconds(3);
        Assert.InRange(Vector3.Distance(buddy.Object.Position, m_Player.Object.Position), 1, 3.5f);
    }

    [Fact]
    public void A_digger_mines_for_its_master()
    {
        var deposit = m_Arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Crystals/SmallCrystal")!, new Vector3(9, 0, 0)).Get<CrystalBaseNetworker>()!;
        var buddy = m_Arena.Match.AddBuddy(EBuddy.Ridev, m_Player, new(2, 0, 0));
        m_Arena.Until(() => m_Player.CrystalCount >= 6, 8);
        Assert.Equal((EBrainStateArenaSubState.Harvest, true, 0), (buddy.FightingState!.Order, buddy.BuddyManager.Animator!.GetBool("Dig"), buddy.CrystalCount));
        deposit.CollectCrystal(deposit.Capacity);
        m_Arena.Until(() => buddy.FightingState!.Order == EBrainStateArenaSubState.Idle, 1);
    }

    [Fact]
    public void A_digger_called_far_from_any_deposit_walks_to_the_nearest()
    {
        foreach (float x in (float[])[-40, 28]) m_Arena.Match.Runner.Spawn(World.Assets.Load<SceneObject>("PawBrawl/Crystals/SmallCrystal")!, new Vector3(x, 0, 0));
        var buddy = m_Arena.Match.AddBuddy(EBuddy.Ridev, m_Player, new(2, 0, 0));
        m_Arena.Until(() => m_Player.CrystalCount > 0, 12);
        Assert.InRange(buddy.Object.Position.X, 23, 28);
    }
}
