namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Asks the card how many pixels each shader has drawn, while someone measures.</summary>
static class PixelCount
{
    static List<(string Shader, uint Query)>? s_Queries;

    public static void Begin() => s_Queries = [];

    /// <summary>From now on this shader draws.</summary>
    public static void Use(string shader)
    {
        if (s_Queries == null) return;
        if (s_Queries.Count > 0) Gl.EndQuery(Gl.c_SamplesPassed);
        s_Queries.Add((shader, Gl.BeginQuery(Gl.c_SamplesPassed)));
    }

    /// <summary>Those drawn since the beginning, the busiest shader first.</summary>
    public static IEnumerable<(string Shader, long Pixels)> End()
    {
        var queries = s_Queries!;
        s_Queries = null;
        if (queries.Count > 0) Gl.EndQuery(Gl.c_SamplesPassed);
        return queries.GroupBy(q => q.Shader, q => (long)Gl.Answer(q.Query)).Select(g => (g.Key, g.Sum())).Where(s => s.Item2 > 0).OrderByDescending(s => s.Item2);
    }
}
