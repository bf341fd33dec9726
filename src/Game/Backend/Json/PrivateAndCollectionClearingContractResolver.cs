using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;
using PawBrawl.Backend.Client;

namespace TQGame.Json;

/// <summary>For records with private setters that are filled again: their lists end with exactly the elements read.</summary>
public sealed class PrivateAndCollectionClearingContractResolver : CollectionClearingContractResolver
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        ContractResolverHelper.SetPrivateResolver(property, member);
        return property;
    }
}
