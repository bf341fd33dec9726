/*
 * Fetches the list of build aliases and finds an alias id by its name. The module wraps each
 * answer in a new PlayFabMultiplayerData, which keeps the list as it came and searches it on each
 * call.
 */
using PawBrawl.Backend.Hosted;
using PawBrawl.Online.Boot;

namespace PawBrawl.Online.Modules;

/// <summary>The names under which builds of the match server can be asked for.</summary>
public sealed class PlayFabMultiplayerData(List<BuildAlias>? aliases)
{
    public const string c_MainQueueName = "Main", c_DebugQueueName = "Debug";

    public IReadOnlyList<BuildAlias>? BuildAliases => aliases;

    /// <summary>None when no server of this build runs.</summary>
    public string? MainBuildAlias => GetAliasIdFromName(GetMainAliasName());
    public string? DebugBuildAlias => GetAliasIdFromName(c_DebugQueueName);

    /// <summary>
    /// Revision 120 would give "Main_120"; the debug name carries no revision.
    /// </summary>
    public static string GetMainAliasName() => $"{c_MainQueueName}_{Revision.c_RevisionNumber}";

    /// <summary>
    /// Null without a list or a match; of equal names the first wins.
    /// </summary>
    public string? GetAliasIdFromName(string name) => aliases?.Find(alias => alias.AliasName == name)?.AliasId;
}

public sealed class PlayFabMultiplayerModule : PlayFabModule<PlayFabMultiplayerData, BuildAliases>
{
    public override string Name => "Multiplayer";
    protected override EPlayFabError ErrorCode => EPlayFabError.MultiplayerServerError;

    protected override Task<BuildAliases> Request() => new ListBuildAliases().Ask();
    protected override PlayFabMultiplayerData Build(BuildAliases answer, PlayFabMultiplayerData? held) => new(answer.Aliases);
    /// <summary>
    /// Drops the old aliases, and IsDataReady stays false as Refresh set it.
    /// </summary>
    protected override PlayFabMultiplayerData AfterFailure(PlayFabMultiplayerData? held) => new(null);
    protected override string Describe(BuildAliases answer) => string.Concat(answer.Aliases.Select(alias => $"{alias.AliasName} : {alias.AliasId}\n"));
}
