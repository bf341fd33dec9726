/*
 * Reads each recipe file in full and reports the first fault met in it, so one broken recipe does
 * not hide those in others.
 */
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>Reads every recipe, with all it builds on.</summary>
public sealed class RecipeCheck : IContentCheck
{
    public string Check(Assets assets, Action<ContentError> report)
    {
        var files = assets.Files.Where(file => file.Extension == RecipeReader.c_Extension).ToList();
        foreach (var file in files)
        {
            // The fault names the file it stands in, which may be an included one.
            try { RecipeReader.Read(file.Address, address => assets.File(address, RecipeReader.c_Extension)?.ReadText()); }
            catch (RecipeException fault) { report(new(fault.File, fault.Line, "", fault.Problem)); }
        }
        return $"{files.Count} models";
    }
}
