namespace PawBrawl.Engine.Content;

/// <summary>What is wrong in a content file, and where.</summary>
/// <param name="Where">The object or row and its property, such as "Button 'Claim': size".</param>
public readonly record struct ContentError(string File, int Line, string Where, string Text)
{
    /// <summary>A line of 0 is left out: nothing in the file shows the fault.</summary>
    public override string ToString() => $"{File}{(Line > 0 ? $"({Line})" : "")}: {(Where.Length > 0 ? Where + ": " : "")}{Text}";
}

/// <summary>Ends the reading of a file that makes no sense as a whole.</summary>
public sealed class ContentException(int line, string text) : Exception(text)
{
    public int Line { get; } = line;
}
