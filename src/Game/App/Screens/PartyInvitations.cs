using PawBrawl.App.Boot;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Screens;

/// <summary>Asks the player in the lobby whether he wants to join the party that he was invited to last.</summary>
public sealed class PartyInvitations : TQObject
{
    /// <summary>The one that stands on the screen.</summary>
    PartyInviteData? m_CurrentInvite;

    /// <summary>How many he has answered.</summary>
    int m_Answers;

    public override void Initialize()
    {
        base.Initialize();
        GraphQLManagerPawBrawl.NewsReceived += OnNews;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        GraphQLManagerPawBrawl.NewsReceived -= OnNews;
    }

    async void OnNews()
    {
        if (GraphQLManagerPawBrawl.Parties is not { } parties || GraphQLManagerPawBrawl.Instance?.Query is not { } context || GraphQLManagerPawBrawl.UserAuthInputData is not { } auth) return;
        List<PartyInviteData> invites;
        int answers = m_Answers;
        try
        {
            invites = [.. await context.PartyGetPlayerInvites(auth, null).IncludeAll(true).ToEnumerable()];
            if (invites.Count > 0 && parties is { IsAlone: true, CurrentSessionName: { } own }) await LeaveOutOwn(invites, own, context, auth);
        }
        catch (Exception e)
        {
            TQLog.Warning("Party invitations are unknown: " + RequestFault.Describe(e));
            return;
        }
        // What he has answered while the services were asked may still be among them. The next news brings what is new.
        if (invites.Count == 0 || auth != GraphQLManagerPawBrawl.UserAuthInputData || answers != m_Answers) return;
        if (parties is { IsActive: true, IsAlone: false }) TQLog.Log("[Party Invite] Already in a party");
        else if (parties.IsMatchmaking) TQLog.Log("[Party Invite] Cannot join party while finding match");
        // Not while a screen is being changed. The next news brings the invitation again.
        else if (BlackFader.IsCovering || LoadingScreen.IsShowing) TQLog.Log("[Party Invite] Asked once the next screen is there");
        // None is the lobby too, as long as no scene has been asked for since the start.
        else if (GameManager.Instance is { GameScene: EGameScene.PBMainLobby or EGameScene.None }) Offer(invites.MaxBy(invite => invite.CreatedAt ?? DateTimeOffset.MinValue)!);
    }

    /// <summary>Two who wait for each other, each alone in his party, would change places: only one of them is asked.</summary>
    static async Task LeaveOutOwn(List<PartyInviteData> invites, string own, EnvQueryContext context, UserAuthInputData auth)
    {
        HashSet<string?> awaited = [];
        try { awaited = [.. (await context.PartyGetPartyInvites(auth, own, null).IncludeAll(true).ToEnumerable()).Select(static invite => invite.PlayerInvited?.PlayFabId)]; }
        catch (GraphQueryExecutionException) { } // Nobody was invited yet.
        invites.RemoveAll(invite => string.CompareOrdinal(invite.Id.ToString(), own) is var order && (order == 0 || order > 0 && awaited.Contains(invite.InvitedBy?.PlayFabId)));
    }

    void Offer(PartyInviteData invite)
    {
        TQLog.Log($"Ongoing party invite(s)! Most recent invite goes to lobby with ID: {invite.Id}");
        if (m_CurrentInvite != null)
        {
            TQLog.Log("[Party Invite] Popup currently displaying");
            return;
        }
        m_CurrentInvite = invite;
        Main.YesNoPopUp(Localization.GetLocalizedText("Party_InviteDescription", invite.InvitedBy?.PlayFabDisplayName), title: Localization.GetLocalizedText("Party_InviteTitle"),
            onValidate: () =>
            {
                GraphQLManagerPawBrawl.Parties?.JoinParty(invite.Id.ToString(), GraphQLManagerPawBrawl.ConvertPartyType(invite.PartyType ?? EPartyType.None));
                Remove(invite);
            }, onCancel: () => Remove(invite), yes: Localization.GetLocalizedText("Answer.Join"), no: Localization.GetLocalizedText("Answer.NotNow"), onClose: () => Remove(invite));
    }

    /// <summary>Whatever comes of the request, the next invitation can be shown.</summary>
    async void Remove(PartyInviteData invite)
    {
        try
        {
            if (GraphQLManagerPawBrawl.Instance?.Mutation is { } context && GraphQLManagerPawBrawl.UserAuthInputData is { } auth)
                await context.PartyRemovePlayerInvitationToParty(auth, invite.Id.ToString()).ToItem();
        }
        catch (Exception e) { TQLog.Warning("The invitation stays open: " + RequestFault.Describe(e)); }
        finally
        {
            m_CurrentInvite = null;
            m_Answers++;
        }
    }
}
