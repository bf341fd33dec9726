/*
 * Turns tables, lists and dictionaries into XML elements and back. The ToXML methods write a
 * container element with its types, and Cell writes each key or value as a child; XMLParse is its
 * counterpart and goes through HashtableFromXML for nested tables. HasOwnType decides on both
 * sides whether a child names its own type, so the Fill methods need the same flags that ToXML was
 * given. GetIDictionaryFromXML takes types and flags from the attributes instead. Type names found
 * in elements pass through FindType, which limits what can be made.
 */
using System.Collections;
using System.Numerics;
using System.Xml.Linq;

namespace PawBrawl.Framework.Storage;

public static partial class CollectionSerializer
{
    const string c_Table = "Hashtable", c_List = "ICollection", c_Dictionary = "IDictionary";
    const string c_Pair = "Pair", c_Key = "Key", c_Value = "Value", c_Element = "Element";
    const string c_Type = "Type", c_Count = "Count", c_Container = "ContainerType", c_KeyType = "KeyType", c_ValueType = "ValueType";
    const string c_OwnTypes = "InheritableStoredType", c_OwnKeys = "InheritableKeyType", c_OwnValues = "InheritableValueType";

    /// <summary>The kinds of values that an element may name; beyond them only classes that read themselves.</summary>
    static readonly Type[] s_Kinds =
    [
        typeof(string), typeof(bool), typeof(byte), typeof(short), typeof(int), typeof(uint), typeof(long), typeof(float), typeof(double),
        typeof(Vector2), typeof(Vector3), typeof(Color), typeof(Quaternion), typeof(DynamicTable), typeof(object),
    ];

    /// <summary>The name that stands for a type in the elements.</summary>
    public static string TypeName(Type type) => Array.IndexOf(s_Kinds, type) >= 0 ? type.Name : $"{type.FullName}, {type.Assembly.GetName().Name}";

    /// <summary>
    /// Leaves the type arguments out: a dictionary of string to int gives
    /// "System.Collections.Generic.Dictionary`2" and its assembly, the open definition that
    /// GetIDictionaryFromXML asks for.
    /// </summary>
    public static string GenericTypeName(Type type) => $"{type.Namespace}.{type.Name}, {type.Assembly.GetName().Name}";

    /// <summary>Appends a table as an element "Hashtable".</summary>
    public static void ToXML(DynamicTable table, XContainer parent)
    {
        var element = new XElement(c_Table, new XAttribute(c_Count, table.Count));
        parent.Add(element);
        // Keys and values are declared as object, so each cell must name its type. Null has no
        // form in these elements: a null value throws, with its key in the message.
        foreach (var (key, value) in table)
            element.Add(new XElement(c_Pair, Cell(c_Key, key, hasType: true), Cell(c_Value, value ?? throw new ArgumentNullException($"The value of '{key}'"), hasType: true)));
    }

    /// <summary>Appends a list as an element "ICollection".</summary>
    /// <param name="inheritableStoredType">Elements carry their own types.</param>
    public static void ToXML<T>(ICollection<T> list, XContainer parent, bool inheritableStoredType) where T : notnull
    {
        var element = new XElement(c_List, new XAttribute(c_Container, GenericTypeName(list.GetType())), new XAttribute(c_Count, list.Count), new XAttribute(c_Type, TypeName(typeof(T))));
        if (inheritableStoredType) element.Add(new XAttribute(c_OwnTypes, ""));
        parent.Add(element);
        foreach (var item in list) element.Add(Cell(c_Element, item, HasOwnType<T>(inheritableStoredType)));
    }

    /// <summary>Appends a dictionary as an element "IDictionary".</summary>
    public static void ToXML<TKey, TValue>(IDictionary<TKey, TValue> dictionary, XContainer parent, bool inheritableKeyType, bool inheritableValueType) where TKey : notnull where TValue : notnull
    {
        var element = new XElement(c_Dictionary, new XAttribute(c_Container, GenericTypeName(dictionary.GetType())), new XAttribute(c_Count, dictionary.Count),
            new XAttribute(c_KeyType, TypeName(typeof(TKey))), new XAttribute(c_ValueType, TypeName(typeof(TValue))));
        if (inheritableKeyType) element.Add(new XAttribute(c_OwnKeys, ""));
        if (inheritableValueType) element.Add(new XAttribute(c_OwnValues, ""));
        parent.Add(element);
        foreach (var (key, value) in dictionary)
            element.Add(new XElement(c_Pair, Cell(c_Key, key, HasOwnType<TKey>(inheritableKeyType)), Cell(c_Value, value, HasOwnType<TValue>(inheritableValueType))));
    }

    /// <summary>Reads an element "Hashtable", or one of another name with the same content.</summary>
    public static DynamicTable? HashtableFromXML(XElement? node)
    {
        // An empty element passes only under the name "Hashtable" and gives an empty table; under
        // another name it must have children.
        if (node == null || node.Name != c_Table && !node.HasElements)
        {
            Report($"XMLNode read as Hastable {node?.Name} is invalid, please check it's loading way");
            return null;
        }
        var table = new DynamicTable();
        // Add throws on a null or repeated key, so a key that XMLParse cannot read ends the whole
        // read, while an unreadable value is kept as null.
        foreach (var pair in node.Elements()) table.Add(XMLParse(pair.Element(c_Key)!)!, XMLParse(pair.Element(c_Value)!));
        return table;
    }

    /// <summary>Adds what an element "ICollection", or the first one in the node, holds.</summary>
    public static void FillICollectionFromXML<T>(XElement node, ICollection<T> list, bool inheritableStoredType)
    {
        if (Container(node, c_List) is not { } container) return;
        // A null type makes XMLParse follow the element's own Type attribute. The cast lets a null
        // through for a reference type but throws for a value type such as int.
        foreach (var element in container.Elements()) list.Add((T)XMLParse(element, HasOwnType<T>(inheritableStoredType) ? null : typeof(T))!);
    }

    /// <summary>
    /// Both flags must match those given to ToXML: without them a key or value is read as TKey or
    /// TValue, unless that is object.
    /// </summary>
    public static void FillIDictionaryFromXML<TKey, TValue>(XElement node, IDictionary<TKey, TValue> dictionary, bool inheritableKeyType, bool inheritableValueType)
    {
        if (Container(node, c_Dictionary) is not { } container) return;
        foreach (var pair in container.Elements())
            dictionary.Add((TKey)XMLParse(pair.Element(c_Key)!, HasOwnType<TKey>(inheritableKeyType) ? null : typeof(TKey))!,
                (TValue)XMLParse(pair.Element(c_Value)!, HasOwnType<TValue>(inheritableValueType) ? null : typeof(TValue))!);
    }

    public static IDictionary? GetIDictionaryFromXML(XElement node) => GetIDictionaryFromXML(node, out _, out _, out _);

    /// <summary>Builds the dictionary that an element describes, with anything as keys and values.</summary>
    public static IDictionary? GetIDictionaryFromXML(XElement node, out Type? keyType, out Type? valueType, out Type? containerType)
    {
        keyType = valueType = containerType = null;
        if (Container(node, c_Dictionary) is not { } container) return null;
        if (container.Attribute(c_Container)?.Value is not { } containerName)
        {
            Report("CollectionSerializer::Unserialized - No type Configuration Found");
            return null;
        }
        containerType = FindType(containerName);
        // Only an open definition with two parameters will do, since it gets new arguments below.
        // An unknown name comes back from FindType as null and fails the same pattern.
        if (containerType is not { IsGenericTypeDefinition: true } || containerType.GetGenericArguments().Length != 2 || !typeof(IDictionary).IsAssignableFrom(containerType))
        {
            Report($"CollectionSerializer::Unserialized - No type Found corresponding to {container.Name}");
            return null;
        }
        if (container.Attribute(c_KeyType)?.Value is not { } keyName || container.Attribute(c_ValueType)?.Value is not { } valueName)
        {
            Report("CollectionSerializer::Unserialized - No type Attribute Found");
            return null;
        }
        // The marker turns the type into object, at which XMLParse reads the type from each cell.
        // A dictionary declared with object keys needs no marker: its KeyType "Object" is found
        // among s_Kinds.
        keyType = container.Attribute(c_OwnKeys) != null ? typeof(object) : FindType(keyName);
        valueType = container.Attribute(c_OwnValues) != null ? typeof(object) : FindType(valueName);
        if (keyType == null || valueType == null)
        {
            Report($"CollectionSerializer::Unserialized - {keyName} or {valueName} is unsupported");
            return null;
        }
        // Made for object and object, not for keyType and valueType, so it takes whatever XMLParse
        // returns; the declared types reach the caller only through the out parameters.
        var dictionary = (IDictionary)Activator.CreateInstance(containerType.MakeGenericType(typeof(object), typeof(object)))!;
        foreach (var pair in container.Elements()) dictionary.Add(XMLParse(pair.Element(c_Key)!, keyType)!, XMLParse(pair.Element(c_Value)!, valueType));
        return dictionary;
    }

    /// <summary>Reads a value of a type, or of the one that the element names.</summary>
    public static object? XMLParse(XElement node, Type? type = null)
    {
        // A given type wins over the one in the element, except for object, which says nothing
        // about the content.
        if (type == null || type == typeof(object)) type = GetValueType(node);
        if (type == null) return null;
        if (typeof(DynamicTable).IsAssignableFrom(type)) return HashtableFromXML(node.Element(c_Table));
        // CanSerialize judges a value and UnSerializeS takes one by reference, so a starting value
        // is made first. A class needs IStringSerializer and a public constructor without
        // parameters; otherwise null goes to CanSerialize.
        object? value = type == typeof(string) ? "" : type.IsValueType || typeof(IStringSerializer).IsAssignableFrom(type) && type.GetConstructor([]) != null ? Activator.CreateInstance(type) : null;
        if (!StringSerializer.CanSerialize(value))
        {
            Report($"CollectionSerializer::Unserialized - Type Need to be Hardcoded, or need Constructor(void) : {type.FullName}");
            return null;
        }
        int index = 0;
        StringSerializer.UnSerializeS(node.Value, ref index, ref value!);
        return type.IsEnum ? Enum.ToObject(type, value) : value;
    }

    /// <summary>
    /// A failed read gives the default, so with int a 0 may have been stored or may stand for a
    /// failure.
    /// </summary>
    public static T? XMLParse<T>(XElement node) => XMLParse(node, typeof(T)) is T value ? value : default;

    /// <summary>The type that an element names, as far as saves may hold it.</summary>
    public static Type? GetValueType(XElement node)
    {
        string? name = node.Attribute(c_Type)?.Value;
        var type = name != null ? FindType(name) : null;
        if (name == null) Report("CollectionSerializer::Unserialized - No type Attribute Found");
        else if (type == null) Report($"CollectionSerializer::Unserialized - {name} is unsupported");
        return type;
    }

    /// <summary>A file decides which type is made here, so only values, dictionaries and classes meant to be read will do.</summary>
    static Type? FindType(string name)
    {
        // The short names come first: "Int32" or "Vector2" is matched here, and only other names
        // reach Misc.GetType.
        if (Array.Find(s_Kinds, k => k.Name == name) is { } kind) return kind;
        var type = Misc.GetType(name);
        // IsAssignableFrom is false for null, so an unknown name ends as null too. IDictionary is
        // admitted because container names are looked up here as well.
        return type is { IsEnum: true } || typeof(IStringSerializer).IsAssignableFrom(type) || typeof(IDictionary).IsAssignableFrom(type) ? type : null;
    }

    static XElement? Container(XElement node, string name)
    {
        // When the node has another name, its first child is taken whatever that is called; null
        // is left for a node without children.
        var container = node.Name == name ? node : node.Elements().FirstOrDefault();
        if (container == null) Report($"XMLNode read as {name} {node.Name} is invalid, please check it's loading way");
        return container;
    }

    static XElement Cell(string name, object value, bool hasType)
    {
        var element = new XElement(name);
        if (hasType) element.Add(new XAttribute(c_Type, TypeName(value.GetType())));
        if (value is DynamicTable table) ToXML(table, element);
        else element.Value = StringSerializer.SerializeS(value);
        return element;
    }

    /// <summary>
    /// Object as declared type tells a reader nothing, so cells then name their types even when the
    /// caller did not ask. Writing and reading both call this and must stay in step.
    /// </summary>
    static bool HasOwnType<T>(bool inheritable) => inheritable || typeof(T) == typeof(object);

    static void Report(string fault)
    {
        TQLog.Error(fault);
        DebugBreak.Request();
    }
}
