using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters.Buddies.Fighting;
using PawBrawl.Match.Fighters.Buddies.Invoking;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Skills;

namespace PawBrawl.Game.Tests.Match;

public sealed class BuddyTests : IDisposable
{
    readonly ArenaGame m_Arena = new();
    readonly VoduzNetworker m_Player;

    public BuddyTests() => m_Player = m_Arena.AddPlayer(Vector3.Zero);

    public void Dispose() => m_Arena.Dispose();

    void Take(params EBuddy[] team) =>
        m_Player.SetBuddyTeams(team.Select((species, i) => (EUnitType.Buddy1 + i, new BuddySlot(species.ToString()))).ToDictionary(b => b.Item1, b => b.Item2));

    BuddyNetworker Call(int buddy, Vector3 place)
    {
        PlayerControls.AskBuddy(EUnitType.Buddy1 + buddy, EBuddyInvokerInput.Invocation, place);
        m_Arena.Until(() => BuddyNetworker.Buddies.Any(b => b.Unit == EUnitType.Buddy1 + buddy), 1);
        return BuddyNetworker.Buddies.Single(b => b.Unit == EUnitType.Buddy1 + buddy);
    }

    public static TheoryData<EBuddy> Species => [.. Enum.GetValues<EBuddy>().Where(b => b is not (EBuddy.None or EBuddy.Count))];

    [Theory, MemberData(nameof(Species))]
    public void Every_buddy_comes_fights_and_goes_home_to_rest(EBuddy species)
    {
        Take(species);
        var enemy = m_Arena.AddEnemy(new(0, 0, 8));
        var buddy = Call(0, new(0, 0, 5));
        m_Arena.Until(() => !buddy.IsEntrySkillState, 12);
        float life = enemy.Life;
        m_Arena.Until(() => enemy.Life < life, 10);
        PlayerControls.AskBuddy(EUnitType.Buddy1, EBuddyInvokerInput.Recall);
        m_Arena.Until(() => m_Player.InvokerView1 == EBuddyInvokerUIState.CoolDown, 3);
        Assert.Empty(BuddyNetworker.Buddies);
        m_Arena.Until(() => m_Player.InvokerView1 == EBuddyInvokerUIState.Invocation, 16);
        Assert.Empty(m_Arena.TakeErrors());
    }
}
