using PawBrawl.Backend.Client;
using PawBrawl.Online.Boot;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.UI.Status;

/// <summary>Which build this is, and for which services unless they are those of all players.</summary>
public sealed class RevisionSetter : StatusText
{
    [Setting] bool m_Friendly;

    protected override string Line => (m_Friendly ? "Version " + Revision.CompleteRevision : "Rev: " + Revision.c_Revision)
        + (TQSettings.Instance.Live()?.Environment is { } environment and not EBuildVersionEnvironment.Production ? $" [{environment}]" : "");
}
