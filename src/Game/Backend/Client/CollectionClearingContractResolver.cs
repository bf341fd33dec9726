using System.Collections;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Backend.Client;

/// <summary>
/// JSON rules for records that are filled again: a list that a member already holds is emptied first, so that it ends
/// with exactly the elements read.
/// </summary>
public class CollectionClearingContractResolver : PlainContractResolver
{
    protected override JsonArrayContract CreateArrayContract(Type objectType)
    {
        var contract = base.CreateArrayContract(objectType);
        if (!objectType.IsArray) contract.OnDeserializingCallbacks.Add((list, _) => ClearListCallback(list));
        return contract;
    }

    /// <summary>Members in the order of <see cref="RecordType"/>, the same as in queries.</summary>
    protected override IList<JsonProperty> CreateProperties(Type type, MemberSerialization memberSerialization)
    {
        var order = RecordType.Of(type).Properties.Select((p, i) => (p.Name, i)).ToDictionary(p => p.Name, p => p.i);
        return [.. base.CreateProperties(type, memberSerialization).OrderBy(p => order.GetValueOrDefault(p.UnderlyingName!, int.MaxValue))];
    }

    static void ClearListCallback(object o)
    {
        if (o is IList { IsFixedSize: false, IsReadOnly: false } list) list.Clear();
    }
}
