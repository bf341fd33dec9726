namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>What the current frame has cost so far, all passes and the interface counted.</summary>
public static class DrawCount
{
    static int s_Calls, s_Triangles, s_LastCalls, s_LastTriangles;

    /// <summary>Of the last whole frame.</summary>
    public static int Calls => s_LastCalls;

    /// <summary>Of the last whole frame.</summary>
    public static int Triangles => s_LastTriangles;

    public static void Add(int triangles)
    {
        s_Calls++;
        s_Triangles += triangles;
    }

    internal static void EndFrame() => (s_LastCalls, s_LastTriangles, s_Calls, s_Triangles) = (s_Calls, s_Triangles, 0, 0);
}
