namespace PawBrawl.Online.Session;

/// <summary>The match server's own session.</summary>
public sealed class ServerPlayFabManager : TQBehaviourManager<ServerPlayFabManager>;
