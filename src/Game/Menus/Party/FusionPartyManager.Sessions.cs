using System.Security.Cryptography;
using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;
using PawBrawl.Netplay;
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

    static readonly EShutdownReason[] s_Explained = [EShutdownReason.GameClosed, EShutdownReason.GameNotFound, EShutdownReason.GameIsFull, EShutdownReason.ConnectionTimeout, EShutdownReason.IncompatibleVersion];

    /// <summary>The party that the player was in when the network went.</summary>
    string? m_CutOffFrom;

    /// <param name="name">None for a new party.</param>
    /// <param name="anyType">Whoever has only a code need not know which kind of party it leads to.</param>
    async void StartSession(string? name, Action<PartySession>? done, bool debug, bool anyType = false)
    {
        OnPartyStarting?.Invoke();
        if (m_Runner.IsRunning)
        {
            TQLog.Info("Switching party...");
            m_Runner.Shutdown(destroyObject: false);
            CurrentMembers.Clear();
        }
        bool isNew = name == null;
        name ??= CreateName();
        string? region = name is [var place, ..] && char.ToLowerInvariant(place) != PlayfabRegionMapper.c_None ? PlayfabRegionMapper.GetPhotonRegionFromEncodedCharacter(place) : null;
        if (region == null)
        {
            Explain(EShutdownReason.GameNotFound, c_WrongRegion);
            return;
        }
        ServiceDirectory.Use();
        var arguments = new StartArguments(EGameMode.Shared, name)
        {
            Region = debug ? "" : region, IsNew = isNew, Ticket = PlayFabAuthenticator.AuthValue?[PlayFabAuthenticator.TokenKey] ?? "",
            PlayerCount = PartyType switch { EPartyType.Squad => SquadSize, EPartyType.PrivateRoom => PrivateRoomSize, _ => 0 },
            Properties = new Dictionary<string, int> { [ServiceDirectory.c_PartyType] = (int)PartyType }, Templates = [m_PlayerData, m_Countdown],
        };
        TQLog.Info($"{nameof(FusionPartyManager)} starts its runner ({PartyType})");
        StartResult result;
        string words = "";
        try { result = await m_Runner.StartGame(arguments); }
        catch (PlayFabException e)
        {
            TQLog.Warning(e.Message);
            (result, words) = (new(EShutdownReason.Error), e.Error.ServerMessage);
        }
        catch (Exception e)
        {
            TQLog.Error(e, this);
            result = new(EShutdownReason.Error);
        }
        if (this == null) return;
        IsLoading = false;
        if (!result.Ok) Explain(result.Reason, result.Reason.ToString(), words);
        else if (!m_Runner.SessionProperties.TryGetValue(ServiceDirectory.c_PartyType, out int type)) OnPartyError?.Invoke($"No custom property key with name {ServiceDirectory.c_PartyType}");
        else
        {
            if (anyType) PartyType = (EPartyType)type;
            if (type != (int)PartyType) Explain(EShutdownReason.GameNotFound, $"Wrong party type, expected {PartyType}, connected to {(EPartyType)type}");
            else done?.Invoke(new PartySession(name, arguments.Region, m_Runner.SessionProperties));
        }
    }

    void OnConnectionLost()
    {
        if (!IsActive) return;
        // After a match the party meets in another session, which does not last.
        m_CutOffFrom = CurrentMembers.Count > 1 && !IsAfterMatch ? CurrentSessionName : null;
        LeaveParty();
    }

    /// <summary>His friends are still there.</summary>
    void OnConnectionRestored()
    {
        if (m_CutOffFrom is { } name && !IsActive && !m_IsLoading) JoinParty(name, PartyType);
        m_CutOffFrom = null;
    }

    /// <summary>A random name that cannot be guessed: whoever knows it can join.</summary>
    static string CreateName() =>
        char.ToUpperInvariant(PlayfabRegionMapper.GetEncodedPhotonRegionCharacter(PlayfabRegionMapper.ToPhotonRegion(PlayFabQosHelper.CurrentBestRegion)))
        + RandomNumberGenerator.GetString(c_StringGenerationCharacterSet, RoomCodeLength - 1);

    /// <summary>To the player in his words, to the rest of the program in ours.</summary>
    /// <param name="words">The services' own, if they had any: such as that he has tried too many codes.</param>
    static void Explain(EShutdownReason reason, string error, string words = "")
    {
        Main.PopUpError(words.Length > 0 ? words : Localization.GetLocalizedText("Party_Error_" + (s_Explained.Contains(reason) ? reason.ToString() : "Generic")), $"Runner shutdown reason: {reason}");
        OnPartyError?.Invoke(error);
    }
}
