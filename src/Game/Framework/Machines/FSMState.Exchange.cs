namespace PawBrawl.Framework.Machines;

/// <summary>
/// One table for all states of all machines, to hand things from one to the next: written before the change is requested,
/// read by the state that enters. A value stays until it is overwritten.
/// </summary>
public abstract partial class FSMState
{
    static readonly DynamicTable s_ExchangeTable = [];

    public static void WriteValue(object key, object? value) => s_ExchangeTable.WriteValue(key, value);

    /// <param name="addIfMissing">Also stores the default under a key that is not there.</param>
    public static T ReadValue<T>(object key, T defaultValue, bool addIfMissing = true) => s_ExchangeTable.ReadValue(key, defaultValue, addIfMissing);

    public static T ReadTQValue<T>(object key, T defaultValue, bool addIfMissing = true) where T : TQObject? =>
        s_ExchangeTable.ReadTQValue(key, defaultValue, addIfMissing);

    public static object? ReadValueSimple(object key, object? defaultValue, bool addIfMissing = true) =>
        s_ExchangeTable.ReadValueSimple(key, defaultValue, addIfMissing);

    public static void ClearExchangeTable() => s_ExchangeTable.Clear();
}
