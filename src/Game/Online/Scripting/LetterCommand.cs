/*
 * Script step that waits for a letter file in the outbox folder and requests the first link in it.
 * Begin resets the state and sets the deadline; IsDone is then asked repeatedly until the request
 * has been answered. With a password it posts to the link of a reset letter, without one it opens
 * that of a verify letter.
 */
using System.Text.RegularExpressions;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Online.Scripting;

/// <summary>Follows the link in the newest letter of this program's own services, as the player does in his browser.</summary>
sealed partial class LetterCommand : ScriptCommand
{
    const double c_Patience = 10;

    static readonly HttpClient s_Browser = new();

    string? m_Password;
    double m_Latest;
    Task<HttpResponseMessage>? m_Answer;

    public override string Usage => "letter [NEW_PASSWORD]";

    static string Outbox => Path.Combine(World.Options.DataFolder, "Services", "outbox");

    public override void Begin(string[] args) => (m_Password, m_Latest, m_Answer) = (args.ElementAtOrDefault(0), World.Clock.RealTime + c_Patience, null);

    public override bool IsDone()
    {
        // A failed request or a status outside 200 to 299 throws here, so the step cannot end as
        // done.
        if (m_Answer != null) return m_Answer.IsCompleted && m_Answer.Result.EnsureSuccessStatusCode() != null;
        if (World.Clock.RealTime > m_Latest) throw new TimeoutException("No letter has come.");
        string wanted = m_Password != null ? "reset" : "verify";
        // Max compares the paths as text, so the newest letter is the one whose name sorts last.
        if (!Directory.Exists(Outbox) || Directory.GetFiles(Outbox, $"*{wanted}*.txt").Max() is not { } letter) return false;
        string link = Link().Match(File.ReadAllText(letter)).Value;
        m_Answer = m_Password == null ? s_Browser.GetAsync(link) : s_Browser.PostAsync(link, new FormUrlEncodedContent([new("password", m_Password)]));
        return false;
    }

    [GeneratedRegex(@"http\S+")] private static partial Regex Link();
}
