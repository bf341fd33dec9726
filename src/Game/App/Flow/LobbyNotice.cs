using PawBrawl.App.Boot;

namespace PawBrawl.App.Flow;

/// <summary>What the lobby tells the player when it opens, such as why he is back.</summary>
public static class LobbyNotice
{
    static readonly List<(string Text, string? Detail)> s_Errors = [];

    /// <summary>The latest; none when there is nothing to tell.</summary>
    public static string? Text => s_Errors.Count > 0 ? s_Errors[^1].Text : null;

    /// <summary>Nothing to tell is left out.</summary>
    public static void RegisterErrorMessage(string? text, string? detail)
    {
        if (!string.IsNullOrEmpty(text)) s_Errors.Add((text, detail));
    }

    /// <summary>One after another, each once.</summary>
    public static void Show()
    {
        var errors = s_Errors.ToArray();
        s_Errors.Clear();
        foreach (var (text, detail) in errors) Main.PopUpInfo(text, detail, popupVariant: "PawBrawl/Common/InfoBluePopup");
    }
}
