using System.Globalization;
using PawBrawl.App.Boot;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Parties;

namespace PawBrawl.Menus.Party;

/// <summary>Whoever closes the game while friends are in his party is asked on his return whether he goes back to them.</summary>
static class UnfinishedParty
{
    /// <summary>Friends who wait longer are rare.</summary>
    static readonly TimeSpan s_Patience = TimeSpan.FromMinutes(10);

    /// <summary>What an earlier program has written is settled.</summary>
    static bool s_IsSettled;

    /// <summary>From now on each save says in which party the player is: the last one is written when the program ends.</summary>
    public static void Begin()
    {
        s_IsSettled = true;
        ProgressionSave.Saving -= Keep;
        ProgressionSave.Saving += Keep;
    }

    /// <summary>For the lobby, when no party waits there for the player.</summary>
    public static void Offer()
    {
        if (s_IsSettled) return;
        s_IsSettled = true;
        string[] kept = ProgressionSave.Party.Split(' ', 4);
        ProgressionSave.Party = "";
        if (kept is not [var code, var kind, var time, .. var room] || !Enum.TryParse(kind, out EPartyType type) || !long.TryParse(time, out long seconds) || ServicesClock.Now - DateTimeOffset.FromUnixTimeSeconds(seconds) > s_Patience) return;
        Main.YesNoPopUp(Localization.GetLocalizedText("Party_GoBack"), title: Localization.GetLocalizedText("PlayWithFriends"), onValidate: () =>
        {
            if (room is [{ Length: > 0 } match]) PartyTrip.Resume(code, match);
            FusionPartyManager.Instance.Live()?.ComeBack(code, type);
        }, onCancel: static () => { },
            yes: Localization.GetLocalizedText("Answer.Join"), no: Localization.GetLocalizedText("Answer.NotNow"));
    }

    static void Keep()
    {
        bool hasFriends = FusionPartyManager.IsActive ? FusionPartyManager.CurrentMembers.Count > 1 : FusionPartyManager.CurrentInGamePartyCount > 1;
        ProgressionSave.Party = hasFriends && FusionPartyManager.CurrentSessionName is { } name ? string.Create(CultureInfo.InvariantCulture, $"{OpenParty.CodeOf(name)} {FusionPartyManager.CurrentPartyType} {ServicesClock.Now.ToUnixTimeSeconds()} {PartyTrip.UnfinishedRoom}") : "";
        // The program saves once more when its scenes have ended, and the party with them.
        if (!World.IsRunning) ProgressionSave.Saving -= Keep;
    }
}
