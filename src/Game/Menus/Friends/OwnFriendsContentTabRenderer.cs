using PawBrawl.Online.Friends;
using PawBrawl.Online.Session;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Friends;

/// <summary>Base of the tabs that show a list of the player's own: they fetch it when they are chosen, and when there is news about it.</summary>
public abstract class OwnFriendsContentTabRenderer : FriendPageTabsContentRenderer
{
    protected OwnFriendsContentTabRenderer() => m_OnSearched = m_OnValueSearchChanged = SortPlayerProfileByPartialName;

    /// <summary>Always there; made with the first question.</summary>
    protected static FriendPlayFabManager Friends => FriendPlayFabManager.Instance;

    public override void Initialize()
    {
        base.Initialize();
        if (GraphQLManagerPawBrawl.Instance is { } services) services.OnPingNotificationReceived += HearPing;
    }

    public override void Shutdown()
    {
        if (GraphQLManagerPawBrawl.Instance is { } services) services.OnPingNotificationReceived -= HearPing;
        base.Shutdown();
    }

    public override bool RefreshQueries()
    {
        if (!base.RefreshQueries()) return false;
        var stopWaiting = BeginWaiting();
        IsAsking = true;
        Ask(players =>
        {
            IsAsking = false;
            stopWaiting();
            Refresh(players);
        }, () =>
        {
            IsAsking = false;
            stopWaiting();
            TellNoAnswer();
        });
        return true;
    }

    /// <summary>Calls one of the two.</summary>
    protected abstract void Ask(Action<List<PublicProfileData>> onSuccess, Action onFail);

    /// <summary>Whether news of this kind change the list.</summary>
    protected abstract bool IsAbout(ENotificationType news);

    protected override void OnContentSelected()
    {
        base.OnContentSelected();
        RefreshQueries();
    }

    /// <summary>The services repeat their news until the player has seen them: only a list that has changed is made anew.</summary>
    protected virtual void HearPing(PingNotificationData ping)
    {
        if (ping.Type is { } news && IsAbout(news)) Ask(players => { if (!Shows(players)) Refresh(players); }, static () => { });
    }
}
