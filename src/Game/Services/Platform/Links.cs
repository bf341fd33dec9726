using System.ComponentModel;
using System.Diagnostics;

namespace PawBrawl.Services.Platform;

/// <summary>Opens pages and mails in the player's own programs.</summary>
public static class Links
{
    const string c_Mail = "mailto:";
    const string c_MailURL = "mailto:{0}?subject={1}&body={2}";
    const string c_Product = "PawBrawl";

    /// <summary>Only web pages and mails; anything else that a text may name is passed over.</summary>
    public static void Open(string link)
    {
        if (ToUrl(link) is not { } url)
        {
            TQLog.Warning($"The link '{link}' is neither a page nor a mail.");
            return;
        }
        if (World.Options.Headless) return;
        try { Process.Start(new ProcessStartInfo(url) { UseShellExecute = true })?.Dispose(); }
        catch (Win32Exception e) { TQLog.Warning($"No program opens '{url}': {e.Message}"); }
    }

    /// <summary>None for what must not be opened.</summary>
    public static string? ToUrl(string link)
    {
        // One that says what the letter is about is left as it is.
        if (link.Contains(c_Mail) && !link.Contains('?')) link = string.Format(c_MailURL, link.Replace(c_Mail, ""), Uri.EscapeDataString(c_Product), "");
        return Uri.TryCreate(link, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https" or "mailto" ? uri.AbsoluteUri : null;
    }
}
