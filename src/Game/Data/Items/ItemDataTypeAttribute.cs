using System.Reflection;

namespace PawBrawl.Data.Items;

/// <summary>The classes of the records of a content type, where they are not the plain ones.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class ItemDataTypeAttribute(Type catalogContentType, Type? inventoryContentType = null) : Attribute
{
    public Type CatalogContentType { get; } = catalogContentType;
    public Type? InventoryContentType { get; } = inventoryContentType;

    public static ItemDataTypeAttribute? GetFromEnum(EItemContentType type)
    {
        if (typeof(EItemContentType).GetField(type.ToString()) is { } member) return member.GetCustomAttribute<ItemDataTypeAttribute>();
        TQLog.Error($"Reflexion failed. ContentType type doesn't respect naming convention. type: {type}");
        return null;
    }
}
