using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Physics;
using PawBrawl.Framework.Extensions;
using PawBrawl.Framework.Maths;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Benchmarks.Bots;

/// <summary>An average player who sticks to one plan from the first second to the last. He uses what a player has, and sees what his avatar sees.</summary>
sealed class Strategist(VoduzNetworker avatar, EPlan plan)
{
    const float c_Sight = 14, c_TooNear = 8, c_WorthAnUltimate = 7, c_SeesSpill = 9, c_OnTheWay = 5, c_Beside = 1.8f, c_Reach = 0.85f, c_LastMinute = 60;
    const float c_NearlyDown = 0.35f, c_AsStrong = 0.05f, c_Hurt = 0.45f, c_Well = 0.9f, c_BuddyEvery = 9, c_ChangesSide = 0.9f, c_Away = 4;

    /// <summary>Steps that a rival's life and each of his crystals are worth.</summary>
    const float c_Strength = 8, c_Wealth = 0.02f;
    const int c_LittleToLose = 50;

    readonly GroundPath m_Path = new();
    List<VoduzNetworker> m_Rivals = [];
    VoduzNetworker? m_Rival;
    ItemNetworker? m_Spill;
    CrystalBaseNetworker? m_Deposit;
    InvisibilityHider? m_Bush;
    Vector3 m_Goal;
    double m_Now, m_StrikeAt, m_SearchedAt, m_BuddyAt, m_TurnAt, m_LeaveUntil;
    float m_Side = 1;
    int m_Corner, m_Friends;
    bool m_Rests;

    /// <summary>To be called in each frame.</summary>
    /// <param name="time">Seconds.</param>
    public void Act(double time)
    {
        m_Now = time;
        avatar.VoduzController!.MoveInput = Vector2.Zero;
        if (avatar.Killed) m_Deposit = null;
        else
        {
            LookAround();
            _ = plan switch
            {
                EPlan.Mine => Collect(c_OnTheWay) || Mine(),
                EPlan.Avoid => Collect(c_OnTheWay) || Mine(away: true),
                EPlan.Fight => Collect(ToRival) || Fight() || Collect(c_SeesSpill) || GoTo(Vector3.Zero),
                EPlan.Hoard => IsToKeepLead() && Hide() || Collect(c_OnTheWay) || Mine(),
                EPlan.Hide => ToRival > c_TooNear && Collect(c_SeesSpill) || Hide(),
                _ => Collect(Math.Max(ToRival, c_OnTheWay)) || (IsWorthFight() || IsToHelp()) && Fight() || Rest() || Mine(),
            };
        }
    }

    float ToRival => m_Rival == null ? float.PositiveInfinity : DistanceTo(m_Rival);

    void LookAround()
    {
        m_Rivals = [.. VoduzNetworker.Players.Where(other => other.Team != avatar.Team && !other.Killed && !other.UnitHider.IsHiddenFrom(avatar.Team) && DistanceTo(other) < c_Sight)];
        m_Rival = m_Rivals.MinBy(DistanceTo);
        m_Friends = VoduzNetworker.Players.Count(other => other != avatar && other.Team == avatar.Team && !other.Killed && DistanceTo(other) < c_TooNear);
        m_Spill = TQNetworker.GetInstances<ItemNetworker>().Where(item => !item.IsCollected && DistanceTo(item) < c_SeesSpill).MinBy(DistanceTo);
    }

    bool IsToKeepLead() => NetworkTimer.Instance!.Time < c_LastMinute && VoduzNetworker.Players.All(other => other.Team == avatar.Team || other.CrystalCount <= avatar.CrystalCount);

    /// <summary>Who is nearly down, and who is no stronger than he is and has no more company. The weak and the rich first.</summary>
    bool IsWorthFight()
    {
        if (m_Rivals.Where(IsPrey).MinBy(rival => DistanceTo(rival) + c_Strength * rival.GetLifeFillAmount() - c_Wealth * rival.CrystalCount) is not { } prey) return false;
        m_Rival = prey;
        return true;
    }

    bool IsPrey(VoduzNetworker rival)
    {
        float his = rival.GetLifeFillAmount(), mine = avatar.GetLifeFillAmount();
        return his < c_NearlyDown && his < mine
            || !m_Rests && DistanceTo(rival) < c_TooNear && his <= mine + c_AsStrong && m_Rivals.Count(other => DistanceTo(other) < c_TooNear) <= 1 + m_Friends;
    }

    /// <summary>A friend fights within sight: two are better than one.</summary>
    bool IsToHelp()
    {
        if (m_Rests || avatar.GetLifeFillAmount() < c_Hurt) return false;
        var friends = VoduzNetworker.Players.Where(other => other != avatar && other.Team == avatar.Team && !other.Killed).ToList();
        if (m_Rivals.Where(rival => friends.Exists(friend => Vector3.Distance(friend.Object.Position, rival.Object.Position) < c_TooNear)).MinBy(DistanceTo) is not { } rival) return false;
        m_Rival = rival;
        return true;
    }

    bool Collect(float within) => m_Spill != null && DistanceTo(m_Spill) < within && GoTo(m_Spill.Object.Position);

    /// <summary>Gets well in the bush that is farthest from all rivals, and comes out when he is. In a team, which misses him, he fights on while he carries little.</summary>
    bool Rest()
    {
        float life = avatar.GetLifeFillAmount();
        m_Rests = (avatar.CrystalCount > c_LittleToLose || !VoduzNetworker.Players.Any(other => other != avatar && other.Team == avatar.Team)) && (life < c_Hurt || m_Rests && life < c_Well);
        if (!m_Rests) return false;
        if (TQNetworker.GetInstances<ItemNetworker>().Where(item => item.Item == EPickup.Life && !item.IsCollected && DistanceTo(item) < c_Sight).MinBy(DistanceTo) is { } heart) return GoTo(heart.Object.Position);
        if (ToRival < c_TooNear && m_Now > m_LeaveUntil || m_Bush == null)
            (m_Bush, m_LeaveUntil) = (InvisibilityHider.Instances.MaxBy(bush => ToRivalsOf(bush.Object.Position) - 0.5f * DistanceTo(bush.Object.Position)), m_Now + c_Away);
        return m_Bush != null && (DistanceTo(m_Bush.Object.Position) < 0.5f || GoTo(m_Bush.Object.Position));
    }

    bool Hide()
    {
        var bush = InvisibilityHider.Instances.MinBy(bush => DistanceTo(bush.Object.Position));
        return bush == null || DistanceTo(bush.Object.Position) < 0.5f || GoTo(bush.Object.Position);
    }

    /// <param name="away">Where no rival is; who comes is left alone with the deposit.</param>
    bool Mine(bool away = false)
    {
        if (away && ToRival < c_TooNear && m_Now > m_LeaveUntil)
        {
            m_LeaveUntil = m_Now + c_Away;
            m_Deposit = Deposits.MaxBy(deposit => ToRivalsOf(deposit) - 0.3f * DistanceTo(deposit));
        }
        if (m_Deposit.Live() is not { IsCrystalDespawned: false }) m_Deposit = Deposits.MinBy(deposit => DistanceTo(deposit) - (away ? 0.7f * ToRivalsOf(deposit) : 0));
        if (m_Deposit == null) return false;
        if (!away) UseUltimate();
        if (DistanceTo(m_Deposit) > c_Beside) return GoTo(m_Deposit.Object.Position);
        if (plan != EPlan.Mix) CallBuddy(m_Deposit.Object.Position);
        return Strike(0.25f);
    }

    /// <summary>Steps aside between two blows.</summary>
    bool Fight()
    {
        if (m_Rival == null) return false;
        UseUltimate();
        if (ToRival < c_SeesSpill) CallBuddy(m_Rival.Object.Position);
        if (ToRival > avatar.GetSSAttack()!.Range * c_Reach) return GoTo(m_Rival.Object.Position);
        if (Strike(0.3f)) return true;
        if (m_Now > m_TurnAt) (m_TurnAt, m_Side) = (m_Now + c_ChangesSide, Lehmer.Range(0, 2) * 2 - 1);
        var way = (m_Rival.Object.Position - avatar.Object.Position).XZ().NormalizedSafe();
        avatar.VoduzController!.MoveInput = new Vector2(-way.Y, way.X) * m_Side;
        return true;
    }

    /// <summary>A moment after he can. False while he cannot.</summary>
    bool Strike(float longestHesitation)
    {
        if (!avatar.CooldownController!.IsReady(EVoduzActionInput.Attack))
        {
            m_StrikeAt = m_Now + Lehmer.Range(0, longestHesitation);
            return false;
        }
        if (m_Now >= m_StrikeAt) avatar.VoduzController!.VoduzAction(EButtonInput.Main, EVoduzActionInput.Attack);
        return true;
    }

    void UseUltimate()
    {
        if (ToRival < c_WorthAnUltimate && avatar.UltimateCharge >= avatar.UltimateChargeCost) avatar.BotTryLaunchUltimate(m_Rival!.Object.Position);
    }

    void CallBuddy(Vector3 place)
    {
        if (m_Now < m_BuddyAt) return;
        foreach (var (unit, invoker) in avatar.BuddyInvokers)
        {
            if (invoker.CurrentState?.StateEnum != EBuddyInvokerUIState.Invocation) continue;
            avatar.VoduzController!.BuddyInvokerInput(unit, invoker.Buddy, EBuddyInvokerInput.Invocation, place);
            m_BuddyAt = m_Now + c_BuddyEvery;
            return;
        }
    }

    static IEnumerable<CrystalBaseNetworker> Deposits => CrystalBaseNetworker.Instances.Where(static deposit => !deposit.IsCrystalDespawned);

    float ToRivalsOf(EntityNetworker deposit) => ToRivalsOf(deposit.Object.Position);
    float ToRivalsOf(Vector3 place) => m_Rivals.Select(rival => Vector2.Distance(rival.Object.Position.XZ(), place.XZ())).DefaultIfEmpty(c_Sight).Min();
    float DistanceTo(EntityNetworker other) => DistanceTo(other.Object.Position);
    float DistanceTo(Vector3 place) => Vector2.Distance(place.XZ(), avatar.Object.Position.XZ());

    bool GoTo(Vector3 goal)
    {
        var at = avatar.Object.Position;
        if (Vector3.Distance(goal, m_Goal) > 0.6f || m_Now - m_SearchedAt > 1)
        {
            (m_Goal, m_Corner, m_SearchedAt) = (goal, 0, m_Now);
            WalkableArea.Current.Live()?.SearchNow(m_Path, at, goal);
        }
        while (m_Corner < m_Path.Corners.Count - 1 && DistanceTo(m_Path.Corners[m_Corner]) < 0.6f) m_Corner++;
        avatar.VoduzController!.MoveInput = ((m_Corner < m_Path.Corners.Count ? m_Path.Corners[m_Corner] : goal) - at).XZ().NormalizedSafe();
        return true;
    }
}
