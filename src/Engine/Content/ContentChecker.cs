namespace PawBrawl.Engine.Content;

/// <summary>Loads every file there is and runs every check over it, so that a typo never reaches a player.</summary>
public static class ContentChecker
{
    /// <summary>Faults in order, and lines that say what was checked.</summary>
    public static (List<ContentError> Errors, List<string> Checked) Run(Assets assets)
    {
        var errors = new List<ContentError>();
        var counted = new List<string>();
        assets.Faulty += errors.Add;
        var files = assets.Files.OrderBy(f => f.Name, StringComparer.Ordinal).ToList();
        foreach (var file in files) assets.Read(file);
        counted.Add($"{files.Count} files");
        foreach (var check in assets.Types.Checks) counted.Add(check.Check(assets, errors.Add));
        assets.Faulty -= errors.Add;
        return (errors.Distinct().ToList(), counted);
    }
}
