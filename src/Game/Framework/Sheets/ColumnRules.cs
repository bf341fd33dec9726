namespace PawBrawl.Framework.Sheets;

/// <summary>What the cells of a column must be, beyond their type. Rules are looked at by the content check, not by the game.</summary>
[AttributeUsage(AttributeTargets.Property, AllowMultiple = true)]
public abstract class ColumnRuleAttribute : Attribute;

/// <summary>Each row has another value here.</summary>
public sealed class KeyAttribute : ColumnRuleAttribute;

/// <summary>Every member of an enumeration has a row, up to Count and without None.</summary>
public sealed class AllOfAttribute(Type enumeration) : ColumnRuleAttribute
{
    public Type Enumeration { get; } = enumeration;
}

/// <summary>The names of an enumeration's members; several are parted by commas.</summary>
public sealed class NamesOfAttribute(Type enumeration) : ColumnRuleAttribute
{
    public Type Enumeration { get; } = enumeration;
}

/// <summary>Numbers from the first to the second.</summary>
public sealed class WithinAttribute(double min, double max) : ColumnRuleAttribute
{
    public double Min { get; } = min;
    public double Max { get; } = max;
}

/// <summary>A list with so many entries.</summary>
public sealed class EntriesAttribute(int count) : ColumnRuleAttribute
{
    public int Count { get; } = count;
}

/// <summary>Keys of another sheet, given by its class.</summary>
public sealed class RefersToAttribute(Type sheet) : ColumnRuleAttribute
{
    public Type Sheet { get; } = sheet;
}

/// <summary>Ids of texts; {0} stands for the cell.</summary>
public sealed class TextIdAttribute(string pattern = "{0}") : ColumnRuleAttribute
{
    public string Pattern { get; } = pattern;
}

/// <summary>A number calculated from these variables.</summary>
public sealed class FormulaAttribute(params string[] variables) : ColumnRuleAttribute
{
    public string[] Variables { get; } = variables;
}
