using System.Numerics;
using Newtonsoft.Json.Linq;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Scripting;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Scripting;

/// <summary>
/// Draws what the player's last whole match told of its places, as the camera sees the arena, a square being 10 wide. The glow is where he was, yellow
/// where he fired, orange where he was hit, turquoise where he got crystals, green where buddies came, red where somebody fell.
/// </summary>
sealed class HeatMapCommand : ScriptCommand
{
    const int c_Scale = 12, c_Reach = 36, c_Side = 2 * c_Reach * c_Scale, c_Square = 10;
    const float c_Glow = 2.5f;

    static readonly (string End, string Color, float Radius)[] s_Marks =
        [("_fired", "FFE066", 0.18f), ("_hit", "FF8A3D", 0.3f), ("_gathered", "3DE0D0", 0.35f), ("_deployed", "7CE05A", 0.45f), ("_KO", "FF3355", 0.6f)];

    public override string Usage => "heatmap FILE.png";

    public override void Begin(string[] args)
    {
        ReportLog.Current!.Flush();
        var match = File.ReadLines(Path.Join(IO.DataPath, ReportLog.c_File)).Select(JObject.Parse).LastOrDefault(static line => (string?)line["event"] == "GameCompleted")?["properties"]
            ?? throw new InvalidOperationException("No match was finished yet.");
        var picture = new Texture(c_Side, c_Side);
        var places = Points(match, "avatar_position");
        Paint(picture, at => Ground(at, places));
        foreach (var (end, color, radius) in s_Marks)
            foreach (var point in match.Children<JProperty>().Where(p => p.Name.EndsWith(end + "_heatmap_x")).SelectMany(p => Points(match, p.Name[..^"_heatmap_x".Length])))
                Dot(picture, point, radius, Color.Parse(color));
        IO.SaveFile(Path.GetDirectoryName(Path.GetFullPath(args[0]))!, Path.GetFileName(args[0]), picture);
    }

    static List<Vector2> Points(JToken match, string series) =>
        [.. match[series + "_heatmap_x"]!.Zip(match[series + "_heatmap_y"]!, static (x, y) => new Vector2((float)x, (float)y))];

    static Color Ground(Vector2 at, List<Vector2> places)
    {
        float heat = 0;
        foreach (var place in places) heat += MathF.Exp(-Vector2.DistanceSquared(at, place) / (c_Glow * c_Glow));
        heat = 1 - MathF.Exp(-heat);
        bool isLine = MathF.Abs(at.X % c_Square) < 0.5f / c_Scale || MathF.Abs(at.Y % c_Square) < 0.5f / c_Scale;
        float floor = isLine ? 0.2f : 0.1f;
        return new(floor + 0.45f * heat, floor + 0.15f * heat, floor + 0.08f + 0.6f * heat);
    }

    static void Dot(Texture picture, Vector2 place, float radius, Color color)
    {
        int reach = (int)MathF.Ceiling(radius * c_Scale);
        var (x, y) = ((int)((c_Reach - place.X) * c_Scale), (int)((c_Reach - place.Y) * c_Scale));
        for (int dy = -reach; dy <= reach; dy++)
            for (int dx = -reach; dx <= reach; dx++)
                if (dx * dx + dy * dy <= reach * reach && x + dx is >= 0 and < c_Side && y + dy is >= 0 and < c_Side) picture[x + dx, y + dy] = color;
    }

    static void Paint(Texture picture, Func<Vector2, Color> at)
    {
        for (int y = 0; y < c_Side; y++)
            for (int x = 0; x < c_Side; x++) picture[x, y] = at(new(c_Reach - (float)x / c_Scale, c_Reach - (float)y / c_Scale));
    }
}
