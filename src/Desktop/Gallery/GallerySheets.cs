using PawBrawl.Framework.Sheets;
using PawBrawl.Match.Sparring;

namespace PawBrawl.Desktop.Gallery;

/// <summary>The game's sheets, for exhibits that need them. The path can be set only once in a program.</summary>
static class GallerySheets
{
    static bool s_AreOpen;

    public static void Open()
    {
        if (!s_AreOpen) RSD.SetRSDPath(SparringMatch.c_Sheets);
        s_AreOpen = true;
    }
}
