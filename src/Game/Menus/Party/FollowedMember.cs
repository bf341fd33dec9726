using System.Collections;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;

namespace PawBrawl.Menus.Party;

/// <summary>
/// Takes this program along when a member who leads the party names his search or his server. A leader who names one after the other is
/// followed more and more slowly, so that his friends find the time to leave him.
/// </summary>
sealed class FollowedMember(FusionPartyPlayerData member)
{
    /// <summary>Of the party with this code, whatever its leader does: after each match he has a new record.</summary>
    static (string? Party, Allowance Left) s_Following = (null, new(5, 6));

    /// <summary>What is followed as soon as there is allowance for it.</summary>
    readonly HashSet<string> m_Waiting = [];

    public void FollowTicket() => member.StartRoutine(Follow("matchmaking ticket id", () => member.MatchmakingTicketID, FusionPartyManager.TellTicket));
    public void FollowServer() => member.StartRoutine(Follow("dedicated server id", () => member.DedicatedServerIDAndRegion, FusionPartyManager.TellServer));

    /// <param name="read">What the member says by the time that it is followed.</param>
    IEnumerator Follow(string what, Func<string> read, Action<string> tell)
    {
        if (FusionPartyManager.Instance.Live() is not { HasRunner: true })
        {
            TQLog.Error("No runner!");
            yield break;
        }
        if (!IsToBeFollowed() || !m_Waiting.Add(what)) yield break;
        if (OpenParty.CodeOf(FusionPartyManager.CurrentSessionName ?? "") is var party && party != s_Following.Party) s_Following = (party, new(5, 6));
        // The leader's own program does not wait.
        while (!member.HasStateAuthority && s_Following.Left.Wait(World.Clock.RealTime) is > 0 and var wait) yield return Wait.RealSeconds(wait);
        m_Waiting.Remove(what);
        if (!IsToBeFollowed()) yield break;
        if (!member.HasStateAuthority) s_Following.Left.Spend(World.Clock.RealTime);
        TQLog.Info($"Received {what}: {read()}");
        tell(read());

        bool IsToBeFollowed() => read().Length > 0 && FusionPartyManager.Leader == member;
    }
}
