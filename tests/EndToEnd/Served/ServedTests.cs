using PawBrawl.Harness;
using PawBrawl.LocalServices;

namespace PawBrawl.EndToEnd;

/// <summary>One game on a machine of its own, and the services behind it.</summary>
public abstract class ServedTests : IDisposable
{
    readonly string m_Folder = Directory.CreateTempSubdirectory("served").FullName;
    bool m_IsCutOff;

    protected ServedTests(TimeProvider? clock = null)
    {
        Services = LocalServer.Start(new LocalServerOptions { DataFolder = Path.Combine(m_Folder, "Services"), Clock = clock ?? TimeProvider.System });
        Served = new(Services, m_Folder);
    }

    protected LocalServer Services { get; }
    protected ServedGame Served { get; }

    /// <summary>The services are gone for the rest of the test.</summary>
    protected void CutOff()
    {
        if (!m_IsCutOff) Services.Dispose();
        m_IsCutOff = true;
    }

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        try { Served.Dispose(); }
        finally
        {
            CutOff();
            TestFolder.Delete(m_Folder);
        }
    }
}
