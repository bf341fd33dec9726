using PawBrawl.App.Boot;
using PawBrawl.Backend.Hosted;

namespace PawBrawl.App.Screens;

/// <summary>Tells players about errors of the account service, in their language where the game has words for it.</summary>
public static class PlayFabErrorHelper
{
    const string c_PlayFabErrorLocalizationPrefix = "PlayFabError_";

    public static void ShowError(PlayFabError err) =>
        Main.PopUpError(WordsFor(err));

    /// <summary>What has failed, and below it the service's own words, if it had any. Ours are in the log.</summary>
    public static void ShowError(string textId, PlayFabError? err) =>
        Main.PopUpError(Localization.GetLocalizedText(textId), err is not { ServerMessage.Length: > 0 } ? null : err.ErrorDetails is { Count: > 0 } ? WordsFor(err) : err.ServerMessage);

    /// <summary>The lines to show, each once: ids of texts, or words as they are.</summary>
    public static List<(string Text, bool IsKey)> GetLocalizationErrorKeys(PlayFabError err)
    {
        if (err.ErrorDetails is { Count: > 0 } fields) return HandleSubErrors(err, fields);
        return [err.Error == EPlayFabError.InvalidParams ? (err.ErrorMessage, false) : LineFor(err, "", err.ErrorMessage)];
    }

    static string WordsFor(PlayFabError err) => string.Join('\n', GetLocalizationErrorKeys(err).Select(static line => line.IsKey ? Localization.GetLocalizedText(line.Text) : line.Text));

    /// <summary>What the service says about each field of a form.</summary>
    static List<(string Text, bool IsKey)> HandleSubErrors(PlayFabError err, IReadOnlyDictionary<string, string[]> fields) =>
        [.. fields.SelectMany(field => field.Value.Select(detail => LineFor(err, KeyOf(field.Key, detail), detail))).Distinct()];

    static (string Text, bool IsKey) LineFor(PlayFabError err, string? key, string words)
    {
        if (key != null && Localization.Contains(c_PlayFabErrorLocalizationPrefix + key, log: false)) return (c_PlayFabErrorLocalizationPrefix + key, true);
        TQLog.Warning("Unknown error in localization: \n" + err.GenerateErrorReport());
        return (words, false);
    }

    /// <summary>The end of the text's id for what the service says about a field; none where the game has no words of its own.</summary>
    static string? KeyOf(string field, string detail) => detail switch
    {
        _ when field == "DisplayName" && detail.Contains("outside of allowed length") => "InvalidDisplayNameLength",
        "Email address is not valid." => "InvalidEmailAddress",
        "Email must be less than 255 characters." => "InvalidEmailAddressLength",
        "Password must be between 6 and 100 characters." => "InvalidPasswordLength",
        _ => null,
    };
}
