using System.Text.Encodings.Web;
using System.Text.Json;

namespace PawBrawl.Backend.Hosted;

/// <summary>How games and match servers reach the services: paths, headers and the form of the JSON.</summary>
public static class HostedProtocol
{
    /// <summary>Below the services' address. An operation's name follows the hosted one.</summary>
    public const string c_Hosted = "hosted/", c_Game = "graphql", c_StarHollow = "starhollow/graphql";

    /// <summary>Answers which machine this is, wherever it can be reached.</summary>
    public const string c_Name = "name";

    /// <summary>Who asks, in the header "Authorization": a player by his session's ticket, or a match server by its token.</summary>
    public const string c_Player = "Player", c_Server = "Server";

    /// <summary>The device that a player's session belongs to.</summary>
    public const string c_DeviceHeader = "x-tarvo-deviceid";

    /// <summary>The longest page of a list.</summary>
    public const int c_LongestPage = 50;

    public static JsonSerializerOptions Json { get; } = new(JsonSerializerDefaults.Web) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };
}
