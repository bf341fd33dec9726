using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Summoning;

/// <summary>How buddies come into the field and leave it.</summary>
public sealed partial class BuddyInvoker
{
    IEnumerable<BuddyInvoker> Others => VoduzMaster.BuddyInvokers.Values.Where(o => o != this);

    static SceneObject? Template(BuddySlot slot) => Enum.TryParse(slot.IDBuddy, out EBuddy species) ? PawBrawlRessourcesHelper.LoadBuddy(species) : null;

    void CreateBuddy(SceneObject template, BuddySlot slot, Vector3 place, int hordeCount, int hordeId)
    {
        FXNetworkManager.Instance.Live()?.RPC_CreateFX(ENetworkVFX.BuddyInvocation, place, 1);
        var buddy = BuddyNetworker.GenerateBuddyPawBrawl(VoduzMaster, template, place, b =>
        {
            (b.BuddyData, b.UnitSlot, b.HordeCount, b.HordeID) = (BuddyData, Unit, hordeCount, hordeId);
            (b.BuddyId, b.BuddySkin) = (slot.IDBuddy!, slot.IDSkin ?? "");
        });
        m_CurrentBuddies.Add(buddy);
        buddy.OnKilled += () => KnockOut(buddy);
        buddy.OnDespawn += () => Leave(buddy);
        buddy.InitializePerformanceTracker();
    }

    void RecallingBuddyEnd(BuddyNetworker buddy) => ReturnInDeck(buddy, fromKO: false);

    /// <summary>Who falls while the others walk home does not keep them.</summary>
    void KnockOut(BuddyNetworker buddy)
    {
        if (!m_CurrentBuddies.Contains(buddy)) return;
        buddy.Mind.KnockedOut();
        buddy.RPC_SetBuddyPassiveEffect(EPassiveEffect.None);
        buddy.StopNetwork();
        if (m_CurrentBuddies.TrueForAll(static b => b.Killed || b.Life <= 0))
        {
            m_IsRecalling = false;
            RemovePassiveEffect();
            SetState(EBuddyInvokerUIState.KO);
        }
        else if (m_IsRecalling) ReturnInDeck(buddy, fromKO: true);
    }

    void ReturnAll(bool fromKO)
    {
        while (m_CurrentBuddies.Count > 0) ReturnInDeck(m_CurrentBuddies[0], fromKO);
    }

    void ReturnInDeck(BuddyNetworker buddy, bool fromKO)
    {
        if (!m_CurrentBuddies.Remove(buddy)) return;
        fromKO |= buddy.Killed; // also when another one was called before it could get up
        var last = buddy.LastAlivePosition;
        buddy.Recall();
        if (m_CurrentBuddies.Count > 0) return;
        m_IsRecalling = false;
        AnalyticsNetworker.EndDuration(VoduzMaster, Unit, EDurationType.Attack);
        AnalyticsNetworker.EndDuration(VoduzMaster, Unit, EDurationType.Harvest);
        if (!fromKO) AnalyticsNetworker.LogCount(VoduzMaster, Unit, ECountType.RecallCount, 1, last);
        AnalyticsNetworker.EndDuration(VoduzMaster, Unit, fromKO ? EDurationType.ActiveDurationWithDeath : EDurationType.ActiveDurationWithoutDeath);
        AnalyticsNetworker.AbortDuration(VoduzMaster, Unit, fromKO ? EDurationType.ActiveDurationWithoutDeath : EDurationType.ActiveDurationWithDeath);
        RemovePassiveEffect();
        SetState(EBuddyInvokerUIState.CoolDown);
    }

    /// <summary>Taken from the field by somebody else.</summary>
    void Leave(BuddyNetworker buddy) => ReturnInDeck(buddy, fromKO: false);

    /// <summary>What it gave its master.</summary>
    void RemovePassiveEffect()
    {
        if (VoduzMaster.InNetworkPipeline) VoduzMaster.RPC_SetBuddyPassiveEffect(EPassiveEffect.None);
    }
}
