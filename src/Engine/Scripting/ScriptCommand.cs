namespace PawBrawl.Engine.Scripting;

/// <summary>
/// One word that scripts understand. Any class derived from this in the program's assemblies is found by itself.
/// </summary>
public abstract class ScriptCommand
{
    /// <summary>The line's first word and what follows it, such as "wait FRAMES".</summary>
    public abstract string Usage { get; }

    /// <summary>Starts the line. An exception ends the script with its text.</summary>
    public abstract void Begin(string[] args);

    /// <summary>Asked each frame, starting with the one of <see cref="Begin"/>; the next line waits for it.</summary>
    public virtual bool IsDone() => true;

    protected static int Number(string text) =>
        int.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out int n) && n >= 0 ? n : throw new FormatException($"'{text}' is no whole number.");
}
