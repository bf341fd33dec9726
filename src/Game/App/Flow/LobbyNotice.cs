using PawBrawl.App.Boot;

namespace PawBrawl.App.Flow;

/// <summary>What the lobby tells the player when it opens, such as why he is back.</summary>
public static class LobbyNotice
{
    static string? s_Detail;

    /// <summary>None when there is nothing to tell.</summary>
    public static string? Text { get; private set; }

    public static void RegisterErrorMessage(string text, string detail) => (Text, s_Detail) = (text, detail);

    /// <summary>Once.</summary>
    public static void Show()
    {
        if (Text != null) Main.PopUpInfo(Text, s_Detail, popupVariant: "PawBrawl/Common/InfoBluePopup");
        (Text, s_Detail) = (null, null);
    }
}
