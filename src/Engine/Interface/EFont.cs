namespace PawBrawl.Engine.Interface;

public enum EFont
{
    /// <summary>For reading.</summary>
    Body,
    /// <summary>Titles of rows and cards.</summary>
    Strong,
    /// <summary>Headings, buttons, numbers and names.</summary>
    Title,
}
