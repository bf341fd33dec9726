/*
 * Holds what the account mutations of MutationContext send, and the two ways to say who asks.
 * AuthGuest, AuthRegister and AuthLogin take inputs without a UserAuthInputData; requests for a
 * player carry that record, and those of a match server a ServerAuthInputData. The classes hold
 * plain values and check nothing themselves.
 */
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

/// <summary>Who asks: part of every request of a logged-in player.</summary>
public sealed class UserAuthInputData
{
    public ID SessionTicket { get; set; }
    public ID DeviceId { get; set; }
    public ID? PlayerId { get; set; }
    public EntityAccountData? PlayerAccountEntity { get; set; }
}

public sealed class EntityAccountData
{
    public string? Id { get; set; }
    public string? Type { get; set; }
}

/// <summary>A match server that asks.</summary>
public sealed class ServerAuthInputData
{
    public ID EntityToken { get; set; }
}

public sealed class GuestInputData
{
    public ID DeviceId { get; set; }
    public string? Username { get; set; }
}

public sealed class LoginInputData
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public ID DeviceId { get; set; }
    public bool? AutoBind { get; set; }
}

public sealed class RegisterInputData
{
    public string? Email { get; set; }
    public string? Password { get; set; }
    public string? Username { get; set; }
    public string? ReferralCode { get; set; }
    public int? TouVersion { get; set; }
    public int? PrivacyPolicyVersion { get; set; }
    public ID? SessionTicket { get; set; }
    public ID DeviceId { get; set; }
}

/// <summary>
/// AuthBind takes this record alone, with no UserAuthInputData beside it, so only these two tickets
/// tell the accounts apart; swapping them still compiles.
/// </summary>
public sealed class BindInputData
{
    public ID LoggedInAccountSessionTicket { get; set; }
    public ID GuestAccountSessionTicket { get; set; }
    public ID DeviceId { get; set; }
}

public sealed class ResetPasswordInputData
{
    public string? Email { get; set; }
}

public sealed class AuthBindDataData
{
    public string? Username { get; set; }
}

/// <summary>Which environment a build belongs to.</summary>
public sealed class BuildVersionData : Entity
{
    /// <summary>
    /// Has to be written out: the constructor with an id takes away the implicit one without
    /// arguments.
    /// </summary>
    public BuildVersionData() { }

    public BuildVersionData(ID id) : base(id) { }

    public int? Version { get; set; }
    public EBuildVersionEnvironment? Environment { get; set; }
}

/// <summary>
/// COUNT equals the number of values before it, here 3, and is no environment; a new value goes in
/// front of it.
/// </summary>
public enum EBuildVersionEnvironment { Development, Staging, Production, COUNT }

/// <summary>What a deletion takes: the game account, or the maker account with it.</summary>
public enum EdeleteType { game, tarvo, COUNT }
