using PawBrawl.App.Boot;

namespace PawBrawl.App.Flow;

/// <summary>What the lobby tells the player when it opens, such as why he is back.</summary>
public static class LobbyNotice
{
    const string c_Look = "PawBrawl/Common/InfoBluePopup";

    static readonly List<string> s_Texts = [];

    /// <summary>The latest; none when there is nothing to tell.</summary>
    public static string? Text => s_Texts.LastOrDefault();

    /// <param name="detail">For the log: it means nothing to players.</param>
    public static void RegisterErrorMessage(string? text, string? detail)
    {
        if (string.IsNullOrEmpty(text)) return;
        s_Texts.Add(text);
        TQLog.Info($"{text} ({detail})");
    }

    /// <summary>One after another, each once.</summary>
    public static void Show()
    {
        foreach (string text in s_Texts) Main.PopUpInfo(text, popupVariant: c_Look);
        s_Texts.Clear();
    }

    /// <summary>Something that the player has just asked for was not done.</summary>
    public static void ShowNoAnswer(Action? onRead = null) => Main.PopUpInfo(Localization.GetLocalizedText("Lobby_NoAnswer"), onExitPopup: onRead, popupVariant: c_Look);
}
