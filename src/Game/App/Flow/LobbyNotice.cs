using PawBrawl.App.Boot;

namespace PawBrawl.App.Flow;

/// <summary>What the lobby tells the player when it opens, such as why he is back.</summary>
public static class LobbyNotice
{
    /// <summary>None when there is nothing to tell.</summary>
    public static string? Text { get; private set; }

    /// <param name="detail">For the log: it means nothing to players.</param>
    public static void RegisterErrorMessage(string text, string detail)
    {
        Text = text;
        TQLog.Info($"{text} ({detail})");
    }

    /// <summary>Once.</summary>
    public static void Show()
    {
        if (Text != null) Main.PopUpInfo(Text, popupVariant: "PawBrawl/Common/InfoBluePopup");
        Text = null;
    }
}
