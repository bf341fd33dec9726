namespace PawBrawl.Data.Items;

/// <summary>Friendly ids of items of these kinds; of any kind when none is given.</summary>
public sealed class CatalogItemAttribute(params EItemContentType[] types) : ColumnRuleAttribute
{
    public EItemContentType[] Types { get; } = types;
}

/// <summary>Names of sound events.</summary>
public sealed class SoundNameAttribute : ColumnRuleAttribute;
