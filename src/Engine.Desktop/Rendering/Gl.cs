/*
 * Calls OpenGL through the function pointers that Raylib's loader keeps, so Raylib must have set
 * up OpenGL before anything here is used. A query goes from BeginQuery through the draws to be
 * counted to EndQuery with the same kind, and then to Answer, which deletes it.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>The few functions of OpenGL that Raylib has looked up but does not offer.</summary>
static unsafe class Gl
{
    public const int c_SamplesPassed = 0x8914;

    const int c_Texture2D = 0x0DE1, c_QueryResult = 0x8866;

    static nint s_Raylib;

    public static void SetTexture(uint texture, int parameter, int value)
    {
        // The parameter goes to whichever texture is bound, hence the binding first; afterwards
        // none is bound.
        Rlgl.EnableTexture(texture);
        ((delegate* unmanaged<int, int, int, void>)Find("glTexParameteri"))(c_Texture2D, parameter, value);
        Rlgl.DisableTexture();
    }

    public static uint BeginQuery(int what)
    {
        uint query;
        ((delegate* unmanaged<int, uint*, void>)Find("glGenQueries"))(1, &query);
        ((delegate* unmanaged<int, uint, void>)Find("glBeginQuery"))(what, query);
        return query;
    }

    public static void EndQuery(int what) => ((delegate* unmanaged<int, void>)Find("glEndQuery"))(what);

    /// <summary>Waits for the card, and ends with the query.</summary>
    public static uint Answer(uint query)
    {
        uint answer;
        ((delegate* unmanaged<uint, int, uint*, void>)Find("glGetQueryObjectuiv"))(query, c_QueryResult, &answer);
        ((delegate* unmanaged<int, uint*, void>)Find("glDeleteQueries"))(1, &query);
        return answer;
    }

    static nint Find(string function)
    {
        if (s_Raylib == 0) s_Raylib = NativeLibrary.Load("raylib", typeof(Raylib).Assembly, null);
        // The export is a variable that holds the function's address, not the function, so it has
        // to be read once more.
        return *(nint*)NativeLibrary.GetExport(s_Raylib, "glad_" + function);
    }
}
