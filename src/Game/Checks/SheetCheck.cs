/*
 * Loads all design sheets as GameContent, which reports its own faults, then checks each table in
 * turn: first columns and cells through ColumnCheck, then the rules of its row class. At the end
 * it looks from the other side, for CSV files that belong to no table.
 */
using PawBrawl.Data.Sheets;
using PawBrawl.Engine.Content;

namespace PawBrawl.Checks;

/// <summary>All design sheets: columns, cells, references, and that each has its class and each class its sheet.</summary>
public sealed class SheetCheck : IContentCheck
{
    public string Check(Assets assets, Action<ContentError> report)
    {
        var content = new GameContent(assets, report);
        var columns = new ColumnCheck(content, report);
        foreach (var table in content.Tables)
            if (table.Sheet != null) columns.Check(table.Type, table.Sheet, table.Rows);

        // A fault tied to an item gets the line of its row; one about the whole sheet gets 0.
        foreach (var table in content.Tables)
            foreach (var (fault, item) in Faults(table, content))
                report(new ContentError($"{GameContent.c_Sheets}/{table.Name}.csv", item != null ? table.Rows.Find(row => row.Item == item).Row.Line : 0, "", fault));

        foreach (var file in assets.Files.Where(static f => f.Extension == ".csv" && f.Address.StartsWith(GameContent.c_Sheets + "/")))
            if (!content.Tables.Exists(t => file.Address == $"{GameContent.c_Sheets}/{t.Name}")) report(new ContentError(file.Name, 0, "", "no class reads this sheet"));
        return $"{content.Tables.Count} sheets with {content.Tables.Sum(static t => t.Rows.Count)} rows";
    }

    static IEnumerable<SheetFault> Faults(GameContent.Table table, GameContent content)
    {
        // A table without a sheet is not blamed for its row count.
        if (IsSingle(table.Type) && table.Rows.Count != 1 && table.Sheet != null) yield return $"it holds one row, not {table.Rows.Count}";
        if (!typeof(ISheetRules).IsAssignableFrom(table.Type)) yield break;
        // The rules are a static method, so there is no instance to call it on; the interface map
        // leads to the class's own version.
        foreach (var fault in (IEnumerable<SheetFault>)table.Type.GetInterfaceMap(typeof(ISheetRules)).TargetMethods[0].Invoke(null, [content])!) yield return fault;
    }

    /// <summary>
    /// Looks at the direct base class only.
    /// </summary>
    static bool IsSingle(Type type) => type.BaseType is { IsGenericType: true } b && b.GetGenericTypeDefinition() == typeof(SingleRowRSD<>);
}
