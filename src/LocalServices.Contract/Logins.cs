using System.Text.Json.Serialization;

namespace PawBrawl.Backend.Hosted;

/// <summary>What every sign-in answers.</summary>
public sealed record LoginResult
{
    public string PlayFabId { get; init; } = "";
    public string SessionTicket { get; init; } = "";

    /// <summary>This sign-in made the player.</summary>
    public bool NewlyCreated { get; init; }
    public EntityTokenInfo? EntityToken { get; init; }
    public LoginInfo? InfoPayload { get; init; }

    /// <summary>Never the ticket or the token.</summary>
    public override string ToString() => $"login of {PlayFabId}";
}

public sealed record EntityTokenInfo(EntityKey Entity, string Token)
{
    public override string ToString() => Entity.ToString();
}

/// <summary>Who somebody is in matches and searches.</summary>
public sealed record EntityKey(string Id, string Type)
{
    /// <summary>The type of all players.</summary>
    public const string c_Player = "title_player_account";
}

public sealed record LoginInfo
{
    public AccountInfo? AccountInfo { get; init; }
    public PlayerProfile? PlayerProfile { get; init; }

    /// <summary>What only the services write about the player, as JSON by key.</summary>
    public Dictionary<string, TextRecord>? UserReadOnlyData { get; init; }
}

public sealed record AccountInfo
{
    public string PlayFabId { get; init; } = "";
    public DateTimeOffset? Created { get; init; }
    public string? DisplayName { get; init; }
    public EntityKey? TitlePlayerAccount { get; init; }

    /// <summary>Only after a sign-in with a custom id.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)] public CustomIdInfo? CustomIdInfo { get; init; }
}

public sealed record CustomIdInfo(string CustomId);

public sealed record PlayerProfile
{
    public string? PlayerId { get; init; }
    public string? DisplayName { get; set; }
    public DateTimeOffset? Created { get; init; }
}

public sealed record TextRecord(string Value);

/// <param name="CustomId">A secret of this program: who knows it is let in.</param>
/// <param name="CreateAccount">Begins a new player when nobody has this id.</param>
public sealed record LoginWithCustomId(string CustomId, bool CreateAccount, string DeviceId) : HostedRequest<LoginResult>;

/// <summary>As the guest of this device, new or known.</summary>
public sealed record LoginWithDevice(string DeviceId) : HostedRequest<LoginResult>;
public sealed record LoginWithEmail(string Email, string Password, string DeviceId) : HostedRequest<LoginResult>;

/// <param name="Username">None lets the services choose one.</param>
/// <param name="SessionTicket">A guest's: what he has belongs to the new account.</param>
public sealed record RegisterUser(string Email, string Password, string? Username, string DeviceId, string? SessionTicket) : HostedRequest<LoginResult>;

/// <summary>Answers the same for every address, so that nobody can find out who has an account.</summary>
public sealed record SendRecoveryMail(string Email) : HostedRequest<bool>;
public sealed record LinkCustomId(string CustomId, bool ForceLink) : HostedRequest<bool>;
public sealed record UnlinkDevice : HostedRequest<bool>;

/// <summary>How others know the player.</summary>
public sealed record UpdateDisplayName(string DisplayName) : HostedRequest<NamedPlayer>;
public sealed record NamedPlayer(string DisplayName);
