using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace TQGame.Json;

/// <summary>Rules for single members of records.</summary>
public static class ContractResolverHelper
{
    public static void SetPrivateAndEnumResolver(JsonProperty prop, MemberInfo member)
    {
        SetPrivateResolver(prop, member);
        SetEnumResolver(prop);
    }

    /// <summary>A setter of any visibility will do for reading.</summary>
    public static void SetPrivateResolver(JsonProperty prop, MemberInfo member)
    {
        if (!prop.Writable && member is PropertyInfo property && property.GetSetMethod(nonPublic: true) != null) prop.Writable = true;
    }

    /// <summary>An enum's first value is written like any other.</summary>
    public static void SetEnumResolver(JsonProperty prop)
    {
        if (prop.DefaultValueHandling == null && prop.PropertyType is { IsEnum: true }) prop.DefaultValueHandling = DefaultValueHandling.Include;
    }
}
