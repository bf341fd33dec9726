namespace PawBrawl.Engine.Graphics.Islands;

/// <summary>Smooth random heights from 0 to 1 over the plane, equal everywhere for the same place.</summary>
static class ValueNoise
{
    public static float At(float x, float y)
    {
        int i = (int)MathF.Floor(x), j = (int)MathF.Floor(y);
        float u = x - i, v = y - j;
        u = u * u * (3 - 2 * u);
        v = v * v * (3 - 2 * v);
        return float.Lerp(float.Lerp(Corner(i, j), Corner(i + 1, j), u), float.Lerp(Corner(i, j + 1), Corner(i + 1, j + 1), u), v);
    }

    static float Corner(int x, int y)
    {
        uint h = (uint)(x * 374761393 + y * 668265263);
        h = (h ^ (h >> 13)) * 1274126177;
        return ((h ^ (h >> 16)) & 0xFFFFFF) / 16777216f;
    }
}
