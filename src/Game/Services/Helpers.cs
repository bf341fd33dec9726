namespace PawBrawl.Services;

/// <summary>Small general services.</summary>
public static partial class Helpers
{
    /// <summary>
    /// A copy of a record that may be changed without touching the original; what the record holds is shared. Properties are
    /// taken over by name.
    /// </summary>
    public static T Copy<T>(object entity) where T : new()
    {
        var copy = new T();
        foreach (var source in entity.GetType().GetProperties())
        {
            if (!source.CanRead || source.GetIndexParameters().Length > 0 || typeof(T).GetProperty(source.Name) is not { CanWrite: true } target) continue;
            var value = source.GetValue(entity);
            target.SetValue(copy, value == null || target.PropertyType.IsInstanceOfType(value) ? value : Convert.ChangeType(value, target.PropertyType));
        }
        return copy;
    }
}
