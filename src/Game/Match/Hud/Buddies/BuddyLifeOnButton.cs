using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Buddies;

/// <summary>Shows the player on the button of his own buddy how much life it has left, or all of its horde together.</summary>
[AbilityOf<BuddyNetworker>]
sealed class BuddyLifeOnButton : TQObject
{
    readonly BuddyNetworker m_Buddy;

    public BuddyLifeOnButton(BuddyNetworker buddy)
    {
        m_Buddy = buddy;
        buddy.OnLifeChanged += (_, _) =>
        {
            if (buddy.IsReady) Refresh(isImmediate: false);
        };
        buddy.OnReady += () => Refresh(isImmediate: true);
    }

    public void Refresh(bool isImmediate)
    {
        if (!VoduzNetworker.IsMainPlayerSet || m_Buddy.VoduzMaster != VoduzNetworker.MainPlayer) return;
        if (BuddyInvokerManager.Instance.Live()?.InvokerBtns.GetValueOrDefault(m_Buddy.Unit) is not { } button) return;
        float life = 0, max = 0;
        foreach (var buddy in BuddyNetworker.Buddies)
            if (buddy == m_Buddy || m_Buddy.HordeCount > 1 && buddy.VoduzMaster == m_Buddy.VoduzMaster && buddy.Unit == m_Buddy.Unit) (life, max) = (life + buddy.Life, max + buddy.LifeMax);
        if (max > 0) button.SetAmountHealth(life / max, isImmediate);
    }
}
