using System.Reflection;
using PawBrawl.Netplay;

namespace PawBrawl.Online.Boot;

/// <summary>Which build this is.</summary>
public static class Revision
{
    public const string c_Revision = "Git21970";

    /// <summary>What the services are asked about; they may demand a newer one.</summary>
    public const int c_RevisionNumber = 21970;
    public const string c_Date = "2024-04-19T11:45:58+08:00";

    /// <summary>The program's version as players see it: that of the whole project, from Directory.Build.props.</summary>
    public static string CompleteRevision { get; } = typeof(Revision).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion ?? "";

    /// <summary>Programs play together when this is equal. Also differs between builds of one version, as soon as they would not understand each other.</summary>
    public static string NetworkVersion { get; } = $"{CompleteRevision}+{NetworkSchemaAttribute.Of(typeof(Revision).Assembly)}";
}
