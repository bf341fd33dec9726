using PawBrawl.Backend.Client;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.UI.Status;

public sealed class CopyrightSetter : StatusText
{
    const string c_WorkInProgress = "\n<size=75%>WIP - not for distribution";

    [Setting] bool m_WorkInProgress = true;

    /// <summary>
    /// Without live settings the environment is null, which is not Production either, so the notice
    /// shows.
    /// </summary>
    protected override string Line => Localization.GetLocalizedText("Copyright") + (m_WorkInProgress && TQSettings.Instance.Live()?.Environment != EBuildVersionEnvironment.Production ? c_WorkInProgress : "");
}
