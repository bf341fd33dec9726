using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace TQGame.Json;

/// <summary>For records with private setters whose enums are always written. Waits for its first user.</summary>
public sealed class PrivateResolver : PlainContractResolver
{
    protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization memberSerialization)
    {
        var property = base.CreateProperty(member, memberSerialization);
        ContractResolverHelper.SetPrivateAndEnumResolver(property, member);
        return property;
    }
}
