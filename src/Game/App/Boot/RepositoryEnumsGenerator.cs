namespace PawBrawl.App.Boot;

/// <summary>For a tool that makes an enumeration of what a folder holds. Waits for its first user.</summary>
public sealed class RepositoryEnumsGenerator
{
    public sealed class EnumCreator
    {
        public string Name { get; set; } = "";
        public string NamesSpace { get; set; } = "";
        public string EnumName { get; set; } = "";
        public string RessourcePath { get; set; } = "";
        public bool NoAutoDetectChange { get; set; }
        public string[] AddValuesAtStart { get; set; } = [];
    }

    public string Name { get; set; } = "";
    public EnumCreator[] Enums { get; set; } = [];
    public bool NoAutoDetectChange { get; set; }
}
