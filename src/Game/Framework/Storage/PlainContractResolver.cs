using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace PawBrawl.Framework.Storage;

/// <summary>
/// Reads and writes the members of records by reflection. The usual way is to compile a method for each member at its first use, which
/// holds up a game that reads each record a few times for many pictures. The programs read all JSON so that has no rules of its own.
/// </summary>
public class PlainContractResolver : DefaultContractResolver
{
    /// <summary>To be called before the program reads anything.</summary>
    public static void UseEverywhere()
    {
        var settings = new JsonSerializerSettings { ContractResolver = new PlainContractResolver() };
        JsonConvert.DefaultSettings = () => settings;
    }

    protected override IValueProvider CreateMemberValueProvider(MemberInfo member) => new ReflectionValueProvider(member);

    protected override JsonObjectContract CreateObjectContract(Type objectType)
    {
        var contract = base.CreateObjectContract(objectType);
        if (contract.DefaultCreator != null) contract.DefaultCreator = () => Activator.CreateInstance(contract.CreatedType, nonPublic: true)!;
        return contract;
    }
}
