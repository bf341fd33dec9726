namespace PawBrawl.Framework.Extensions;

/// <summary>Two-dimensional access to flat lists: column i, row j, row after row.</summary>
public static partial class Misc
{
    /// <summary>False, with index -1, outside of the width and, if one is given, the height.</summary>
    public static bool GetElementIndex(out int idx, int i, int j, int width, int height = -1)
    {
        bool isInside = i >= 0 && i < width && (height <= 0 || j >= 0 && j < height);
        idx = isInside ? i + j * width : -1;
        return isInside;
    }

    public static bool GetElementPosition(int idx, out int i, out int j, int width, int height = -1)
    {
        bool isInside = idx >= 0 && (height <= 0 || idx < width * height);
        (i, j) = isInside ? (idx % width, idx / width) : (-1, -1);
        return isInside;
    }

    /// <summary>The element, if the list has exactly that size and holds something there.</summary>
    public static bool GetElement<T>(IList<T>? container, out T? res, int i, int j, int width, int height = -1)
    {
        res = default;
        if (container == null || container.Count != width * height || !GetElementIndex(out int idx, i, j, width, height)) return false;
        res = container[idx];
        return res != null;
    }

    public static bool SetElement<T>(IList<T>? container, T value, int i, int j, int width, int height = -1)
    {
        if (container == null || container.Count != width * height || !GetElementIndex(out int idx, i, j, width, height)) return false;
        container[idx] = value;
        return true;
    }
}
