namespace PawBrawl.Online.Session;

/// <summary>The match server's own session. Waits for its first user; servers call the services with the token they were started with.</summary>
public sealed class ServerPlayFabManager : TQBehaviourManager<ServerPlayFabManager>;
