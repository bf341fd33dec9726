namespace PawBrawl.Data.Sheets;

/// <summary>A row class that knows what must hold between its rows, or between them and other content, and what no column can say by itself.</summary>
interface ISheetRules
{
    static abstract IEnumerable<SheetFault> Faults(GameContent content);
}

/// <param name="Row">None when it is the whole sheet's fault.</param>
readonly record struct SheetFault(string Text, BaseRSD? Row = null)
{
    public static implicit operator SheetFault(string text) => new(text);
}
