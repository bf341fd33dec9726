/*
 * Fills its text once, on creation, from a localized format and the complete revision; nothing
 * here writes it again, and without a valid text nothing is written.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Online.Boot;

namespace PawBrawl.UI.Status;

/// <summary>The program's version in the player's language.</summary>
public sealed class AppVersionUI : TQBehaviour
{
    [Setting] string m_VersionFormatLocId = "PBLoginVersion";

    protected override void OnCreate()
    {
        base.OnCreate();
        var text = Get<Text>();
        if (text.IsValid("AppVersionUI.textfield")) text.Value = Localization.GetLocalizedText(m_VersionFormatLocId, Revision.CompleteRevision);
    }
}
