using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using GraphQL.Types;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.LocalServices.Api;

/// <summary>A moment with its offset, answered in UTC with milliseconds: callers send it back and expect it to compare equal.</summary>
sealed class MomentGraphType : DateTimeOffsetGraphType
{
    public MomentGraphType() => Name = "DateTime";

    public override object? Serialize(object? value) =>
        value is DateTimeOffset time ? time.UtcDateTime.ToString("yyyy-MM-dd'T'HH:mm:ss.fff'Z'", CultureInfo.InvariantCulture) : null;
}

/// <summary>An arbitrary JSON object, answered as it is; a record of the hosted service as that one answers it.</summary>
sealed class JsonGraphType : ScalarGraphType
{
    public JsonGraphType() => Name = "JSON";

    public override object? Serialize(object? value) => value is null or JsonNode ? value : JsonSerializer.SerializeToNode(value, HostedProtocol.Json);
    public override object? ParseValue(object? value) => value;
}
