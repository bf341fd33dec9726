using PawBrawl.Engine.Content;

namespace PawBrawl.Framework.Extensions;

public static partial class Misc
{
    /// <param name="type">The kind of asset wanted, since one address may name several.</param>
    public delegate object? LoadAssetDlg(Type type, string assetName, bool instantiate);

    public delegate Type? GetTypeDlg(string typeName);

    const string c_BuiltIn = "Static";

    /// <summary>Knows types that <see cref="GetType(string, object?)"/> does not find.</summary>
    public static GetTypeDlg? TypeGetter { get; set; }

    /// <summary>Where <see cref="LoadAsset"/> looks; without it in the package of built-in assets.</summary>
    public static LoadAssetDlg? AssetLoader { get; set; }

    /// <summary>Always false: no console is supported.</summary>
    public static bool IsConsole => false;

    /// <summary>An asset that belongs to no package of its own, such as a language's texts.</summary>
    public static T? LoadAsset<T>(string assetName, bool instantiate = false) where T : class
    {
        if (AssetLoader != null) return AssetLoader(typeof(T), assetName, instantiate) as T;
        var asset = World.Loop.TryGet<Assets>()?.Find(typeof(T), assetName, c_BuiltIn) as T;
        if (instantiate) Instantiate(ref asset);
        return asset;
    }

    /// <summary>Replaces a template by a copy with the same name. Other assets are shared and stay.</summary>
    public static void Instantiate<T>(ref T? obj) where T : class
    {
        if (obj is SceneObject template && template != null) obj = template.Copy(keepName: true) as T;
    }

    /// <summary>A type by its full name.</summary>
    public static Type? GetType(string typeName, object? context = null)
    {
        var type = Type.GetType(typeName) ?? TypeGetter?.Invoke(typeName);
        if (type == null && TypeGetter == null)
            TQLog.Error($"CollectionSerializer::Unserialized type: {typeName} - Maybe you should consider using the Misc.TypeGetter delegate", context);
        return type;
    }

    /// <summary>The value of that name, or the default.</summary>
    public static T ParseEnum<T>(string? value, T defaultValue, bool log = false) where T : struct, Enum
    {
        if (Enum.TryParse(value, out T parsed)) return parsed;
        if (log) TQLog.Error($"{value} is not found in {typeof(T).FullName}");
        return defaultValue;
    }

    /// <summary>Waits like a frame that takes too long. With <paramref name="editorOnly"/> only in a development session.</summary>
    public static void ConsumeTime(int maxTargetFps, bool editorOnly = true)
    {
        if (editorOnly && !World.Options.Development) return;
        long end = System.Diagnostics.Stopwatch.GetTimestamp() + System.Diagnostics.Stopwatch.Frequency / Math.Max(maxTargetFps, 5);
        while (System.Diagnostics.Stopwatch.GetTimestamp() < end) Thread.SpinWait(100);
    }

    /// <summary>The part of a path from its folder "Assets" on.</summary>
    public static string AbsoluteToProjectRelative(string path)
    {
        var parts = path.Split("/Assets/");
        return parts.Length < 2 ? path : "Assets/" + parts[1];
    }

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);

    /// <summary>How many characters differ at their places, and how much the lengths do.</summary>
    public static int ComputeDifference(string? strA, string? strB)
    {
        if (strA == null && strB == null) return 0;
        if (strA == null || strB == null) return int.MaxValue - 1;
        int shorter = Math.Min(strA.Length, strB.Length);
        int difference = Math.Max(strA.Length, strB.Length) - shorter;
        for (int i = 0; i < shorter; i++)
            if (strA[i] != strB[i]) difference++;
        return difference;
    }

    public static string RemoveEndingNumChars(string str) => str.TrimEnd('0', '1', '2', '3', '4', '5', '6', '7', '8', '9');
}
