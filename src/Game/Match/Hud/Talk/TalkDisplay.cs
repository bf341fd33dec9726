using PawBrawl.Backend.Requests;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Looks;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Talk;

/// <summary>Shows what an avatar's player says.</summary>
[AbilityOf<VoduzNetworker>]
sealed class TalkDisplay : TQObject
{
    readonly VoduzNetworker m_Avatar;

    public TalkDisplay(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        if (avatar.Talk is not { } talk || talk == null) return;
        talk.OnCommunication += Show;
        talk.OnSpray += spray => avatar.Get<SprayPainter>().Live()?.PaintASpray(spray);
        talk.OnCommunicationRollback += static seconds => PawBrawlGameUI.Instance.Live()?.CommunicationRollback(seconds);
    }

    void Show(EWordPlace place, string itemId, float duration)
    {
        var item = FriendlyID.Get(itemId);
        if (place == EWordPlace.AboveHead) m_Avatar.ArenaStats.Live()?.DisplayCommunication(item, duration);
        else if (place == EWordPlace.NextToMarker) PawBrawlGameUI.Instance.Live()?.DisplayCommunicationNextToMarker(m_Avatar.UID, item, duration);
        else PawBrawlGameUI.Instance.Live()?.DisplayCommunicationOnTopOfMarker(m_Avatar.UID, item, duration);
    }
}
