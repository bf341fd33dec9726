namespace PawBrawl.Framework.Sheets;

/// <summary>A row class that names its sheet. The content check finds every sheet's class, and every class's sheet, by this.</summary>
public interface ISheet
{
    static abstract string Sheet { get; }
}
