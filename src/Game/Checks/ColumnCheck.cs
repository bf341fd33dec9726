/*
 * Checks the columns of one sheet against the rule attributes on the properties of its row class.
 * The public Check goes through the properties, and the private one applies a single rule to all
 * rows. Rules about one entry are judged by FaultOf, where null means no fault; rules about the
 * whole column, such as unique keys or one row per enum name, need the set of entries seen so far.
 */
using System.Reflection;
using NCalc;
using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets;
using PawBrawl.Engine.Content;

namespace PawBrawl.Checks;

/// <summary>Holds every cell of a table against the rules of its column.</summary>
sealed class ColumnCheck(GameContent content, Action<ContentError> report)
{
    public void Check(Type type, Sheet sheet, List<(object Item, Sheet.Row Row)> rows)
    {
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            var rules = property.GetCustomAttributes<ColumnRuleAttribute>(true).ToArray();
            // A writable property needs its column, unless it is Skip or marked NotSetting. If the
            // column is missing, that is the only error, as its rules would merely repeat it for
            // each row. Properties without a setter need no column, but their rules still run.
            if (property.CanWrite && property.Name != nameof(BaseRSD.Skip) && !property.IsDefined(typeof(NotSettingAttribute)) && !sheet.Columns.Contains(property.Name))
                report(new ContentError(sheet.File, 1, property.Name, "this column is missing"));
            else
                foreach (var rule in rules) Check(property, rule, sheet, rows);
        }
    }

    void Check(PropertyInfo property, ColumnRuleAttribute rule, Sheet sheet, List<(object Item, Sheet.Row Row)> rows)
    {
        // Lives for one rule on one column, so a key counts as a duplicate wherever in the column
        // it came before.
        var seen = new HashSet<string>();
        foreach (var (item, row) in rows)
        {
            object? value = property.GetValue(item);
            void Report(string text) => report(new ContentError(sheet.File, row.Line, $"row '{row.Cells[0]}', {property.Name}", text));
            if (rule is EntriesAttribute entries && GameContent.Entries(value).Count() is var count && count != entries.Count) Report($"{count} entries instead of {entries.Count}");
            foreach (string entry in GameContent.Entries(value))
            {
                if (rule is KeyAttribute && !seen.Add(entry)) Report($"'{entry}' is there twice");
                else if (rule is AllOfAttribute) seen.Add(entry);
                if (FaultOf(rule, entry) is { } fault) Report(fault);
            }
        }
        // An AllOf rule needs a second pass, since only after the last row is it known which names
        // are missing.
        if (rule is not AllOfAttribute all) return;
        // With names None, A, B and Count and a row for A alone, just B is reported. A missing row
        // has no line, hence 0.
        foreach (string missing in Enum.GetNames(all.Enumeration).Except(seen).Except(["None", "Count"])) report(new ContentError(sheet.File, 0, property.Name, $"a row for {missing} is missing"));
        foreach (var (item, row) in rows)
            foreach (string entry in GameContent.Entries(property.GetValue(item)))
                if (!Enum.IsDefined(all.Enumeration, entry)) report(new ContentError(sheet.File, row.Line, property.Name, Unknown(entry, Enum.GetNames(all.Enumeration), all.Enumeration.Name)));
    }

    /// <summary>
    /// A case with a condition matches only when the rule is broken; a rule that holds falls
    /// through to null. Key, AllOf and Entries also end there, because the caller deals with them.
    /// Both limits of Within are allowed values, and NamesOf reports only the first unknown name of
    /// an entry.
    /// </summary>
    string? FaultOf(ColumnRuleAttribute rule, string entry) => rule switch
    {
        WithinAttribute within when double.Parse(entry) is var number && (number < within.Min || number > within.Max) => $"{entry} is not between {within.Min} and {within.Max}",
        NamesOfAttribute names => entry.Split(',').Where(name => !Enum.IsDefined(names.Enumeration, name)).Select(name => Unknown(name, Enum.GetNames(names.Enumeration), names.Enumeration.Name)).FirstOrDefault(),
        RefersToAttribute refers when content.KeysOf(refers.Sheet) is var keys && !keys.Contains(entry) => Unknown(entry, keys, refers.Sheet.Name),
        TextIdAttribute text when string.Format(text.Pattern, entry) is var id && !content.Texts.ContainsKey(id) => Unknown(id, content.Texts.Keys, "the English texts"),
        CatalogItemAttribute item => FaultOf(item, entry),
        SoundNameAttribute when EFmodEvent.Find(entry) == null => Unknown(entry, EFmodEvent.All, "the sounds"),
        FormulaAttribute formula => FaultOf(formula, entry),
        _ => null,
    };

    string? FaultOf(CatalogItemAttribute rule, string entry)
    {
        if (!content.Items.TryGetValue(entry, out var item)) return Unknown(entry, content.Items.Keys, "the catalog");
        // A rule without types accepts any item of the catalog.
        return rule.Types.Length == 0 || rule.Types.Contains(item.ContentType) ? null : $"'{entry}' is a {item.ContentType} in the catalog, not a {string.Join(" or ", rule.Types)}";
    }

    static string? FaultOf(FormulaAttribute rule, string entry)
    {
        var formula = new Expression(entry);
        // Each allowed variable gets 1.0 just to make a trial run possible. A syntax error, an
        // unknown variable or a result that is no number throws, and the message becomes the
        // fault.
        foreach (string variable in rule.Variables) formula.Parameters[variable] = 1.0;
        try
        {
            Convert.ToSingle(formula.Evaluate());
            return null;
        }
        catch (Exception e) { return $"'{entry}' cannot be calculated from {string.Join(", ", rule.Variables)}: {e.Message}"; }
    }

    static string Unknown(string entry, IEnumerable<string> known, string where)
    {
        // The nearest known name is offered as a hint only up to a distance of 3. With no known
        // names, MinBy gives null and the hint is left out.
        string? near = known.MinBy(name => Spelling.Distance(name, entry));
        return $"'{entry}' is not in {where}{(near != null && Spelling.Distance(near, entry) <= 3 ? $"; {near}?" : "")}";
    }
}
