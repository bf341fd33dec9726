namespace PawBrawl.Engine.Models.Recipes;

/// <summary>A mistake in a recipe; the message begins with file and line.</summary>
public sealed class RecipeException(string file, int line, string problem) : Exception($"{file}:{line}: {problem}")
{
    public string File => file;
    public int Line => line;
    public string Problem => problem;
}
