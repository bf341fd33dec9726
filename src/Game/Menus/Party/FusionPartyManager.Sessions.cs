using System.Collections;
using System.Security.Cryptography;
using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Parties;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Party;

/// <summary>How a party's session is opened or joined. Its name begins with its region.</summary>
public sealed partial class FusionPartyManager
{
    /// <summary>Nothing that looks like something else.</summary>
    const string c_StringGenerationCharacterSet = "23456789ACDFGHJKMNPRUWY";
    const string c_WrongRegion = "Wrong region code.";

    /// <summary>Seconds for which a party is looked for that the player was cut off from.</summary>
    const double c_LongestGap = 180;
    const float c_AskAgainAfter = 2;

    static readonly EShutdownReason[] s_Explained = [EShutdownReason.GameClosed, EShutdownReason.GameNotFound, EShutdownReason.GameIsFull, EShutdownReason.ConnectionTimeout, EShutdownReason.IncompatibleVersion];

    /// <param name="name">Its first letter tells the region.</param>
    async void StartSession(string name, EPartyWay way, bool debug = false)
    {
        OnPartyStarting?.Invoke();
        if (m_Runner.IsRunning)
        {
            TQLog.Info("Switching party...");
            if (OpenParty.CodeOf(m_Runner.SessionName) != OpenParty.CodeOf(name)) _ = EndMembership(m_Runner.SessionName, ClientPlayFabManager.PlayFabId);
            m_Runner.Shutdown(destroyObject: false);
            CurrentMembers.Clear();
        }
        m_Gone.Clear();
        m_Arrivals.Clear();
        m_HaveEndedSearch.Clear();
        string? region = name is [var place, ..] && char.ToLowerInvariant(place) != PlayfabRegionMapper.c_None ? PlayfabRegionMapper.GetPhotonRegionFromEncodedCharacter(place) : null;
        if (region == null)
        {
            Explain(way == EPartyWay.New ? EShutdownReason.Error : NotFound(way), c_WrongRegion);
            return;
        }
        ServiceDirectory.Use();
        var arguments = new StartArguments(EGameMode.Shared, name)
        {
            Region = debug ? "" : region, IsNew = way == EPartyWay.New, IsBack = way == EPartyWay.Back, Ticket = PlayFabAuthenticator.AuthValue?[PlayFabAuthenticator.TokenKey] ?? "",
            PlayerCount = PartyType switch { EPartyType.Squad => SquadSize, EPartyType.PrivateRoom => PrivateRoomSize, _ => 0 },
            Properties = new Dictionary<string, int> { [ServiceDirectory.c_PartyType] = (int)PartyType }, Templates = [m_PlayerData, m_Countdown],
        };
        TQLog.Info($"{nameof(FusionPartyManager)} starts its runner ({PartyType})");
        StartResult result;
        string words = "";
        bool isAnswered = true;
        try { result = await m_Runner.StartGame(arguments); }
        catch (PlayFabException e)
        {
            TQLog.Warning(e.Message);
            (result, words, isAnswered) = (new(EShutdownReason.Error), e.Error.ServerMessage, e.Error.Error != EPlayFabError.ConnectionError);
        }
        catch (Exception e)
        {
            TQLog.Error(e, this);
            result = new(EShutdownReason.Error);
        }
        if (this == null) return;
        IsLoading = false;
        if (way == EPartyWay.Back && !isAnswered) CutOff(name, result.Reason);
        else if (!result.Ok) Explain(result.Reason == EShutdownReason.GameNotFound ? NotFound(way) : result.Reason, result.Reason.ToString(), words);
        else if (!m_Runner.SessionProperties.TryGetValue(ServiceDirectory.c_PartyType, out int type)) OnPartyError?.Invoke($"No custom property key with name {ServiceDirectory.c_PartyType}");
        else if (way == EPartyWay.Code ? (EPartyType)type is not (EPartyType.Squad or EPartyType.PrivateRoom) : type != (int)PartyType) Explain(NotFound(way), $"Wrong party type, expected {PartyType}, connected to {(EPartyType)type}");
        else
        {
            PartyType = (EPartyType)type;
            (way == EPartyWay.New ? OnPartyCreated : OnPartyJoined)?.Invoke(new PartySession(name, arguments.Region, m_Runner.SessionProperties));
        }
    }

    /// <summary>Only who has typed a code is told that it may be wrong. To others the party is over.</summary>
    static EShutdownReason NotFound(EPartyWay way) => way == EPartyWay.Code ? EShutdownReason.GameNotFound : EShutdownReason.GameClosed;

    void OnConnectionLost()
    {
        if (IsActive) CutOff(m_Runner.SessionName, EShutdownReason.ConnectionTimeout);
    }

    /// <summary>
    /// The way to the party was cut, on this device or somewhere else, or its services are being started anew. Unless the player does something
    /// else meanwhile, he is back as soon as they answer.
    /// </summary>
    void CutOff(string party, EShutdownReason reason)
    {
        OnPartyError?.Invoke(reason.ToString());
        StartRoutine(ReturnOnceAnswered(party));
    }

    IEnumerator ReturnOnceAnswered(string party)
    {
        FusionPartyPlayerData.Notify(Localization.GetLocalizedText("Party_LineLost"));
        double latest = World.Clock.RealTime + c_LongestGap;
        while (World.Clock.RealTime < latest)
        {
            // The party's screen closes meanwhile. Who is back before that would stand in the hub, and be away for his friends.
            yield return Wait.RealSeconds(c_AskAgainAfter);
            var answer = IsAnswered(party);
            yield return answer;
            if (IsActive || m_IsLoading || Matching.PlayFabMatchmaker.IsMatchmaking) yield break;
            if (answer.Result)
            {
                ComeBack(party, PartyType);
                yield break;
            }
        }
    }

    static async Task<bool> IsAnswered(string party)
    {
        if (InternetConnectivityManager.IsConnected != true) return false;
        try { await new FindRoom(party).Ask(); }
        catch (PlayFabException e) { return e.Error.Error != EPlayFabError.ConnectionError; }
        return true;
    }

    /// <summary>A random name that cannot be guessed: whoever knows it can join.</summary>
    static string CreateName() =>
        char.ToUpperInvariant(PlayfabRegionMapper.GetEncodedPhotonRegionCharacter(PlayfabRegionMapper.ToPhotonRegion(PlayFabQosHelper.CurrentBestRegion)))
        + RandomNumberGenerator.GetString(c_StringGenerationCharacterSet, RoomCodeLength - 1);

    /// <param name="reason">Chooses what the player reads.</param>
    /// <param name="error">What the rest of the program hears.</param>
    /// <param name="words">What the services say themselves, to be read instead: such as that the player has tried too many codes.</param>
    static void Explain(EShutdownReason reason, string error, string words = "")
    {
        Main.PopUpError(words.Length > 0 ? words : Localization.GetLocalizedText("Party_Error_" + (s_Explained.Contains(reason) ? reason.ToString() : "Generic")), $"Runner shutdown reason: {reason}");
        OnPartyError?.Invoke(error);
    }
}
