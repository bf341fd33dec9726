namespace PawBrawl.Backend.Hosted;

/// <summary>An operation of the hosted service. The class's name is the operation's, its members are what is sent.</summary>
public abstract record HostedRequest<TAnswer>;
