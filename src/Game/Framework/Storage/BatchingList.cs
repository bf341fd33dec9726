/*
 * Add sorts values into an int list and a float list, and the Get methods read each list from its
 * own position. The order between ints and floats is not kept, so a reader must ask for the same
 * types in the same order as they were added. To move the data elsewhere, copy out both buffers
 * and hand them to the Set methods, which also rewind.
 */
using System.Numerics;

namespace PawBrawl.Framework.Storage;

/// <summary>Packs whole numbers and floats into two flat lists and reads them back in order. Waits for its first user.</summary>
public sealed class BatchingList
{
    readonly List<int> m_IntBuffer = [];
    readonly List<float> m_FloatBuffer = [];
    int m_IntIndex;
    int m_FloatIndex;

    public int[] IntBuffer => [.. m_IntBuffer];
    public float[] FloatBuffer => [.. m_FloatBuffer];

    /// <summary>Takes an int, float, Vector2 or Vector3 and returns nothing; hands back whatever else it is given.</summary>
    public object? Add(object? value)
    {
        // A null result means the value was taken, though a null that is passed in comes back as
        // null too.
        switch (value)
        {
            case int i: m_IntBuffer.Add(i); return null;
            case float f: m_FloatBuffer.Add(f); return null;
            case Vector2 v: m_FloatBuffer.AddRange([v.X, v.Y]); return null;
            case Vector3 v: m_FloatBuffer.AddRange([v.X, v.Y, v.Z]); return null;
            default: return value;
        }
    }

    public void Clear()
    {
        SetIntBuffer([]);
        SetFloatBuffer([]);
    }

    public void SetIntBuffer(int[] values)
    {
        m_IntBuffer.Clear();
        m_IntBuffer.AddRange(values);
        m_IntIndex = 0;
    }

    public void SetFloatBuffer(float[] values)
    {
        m_FloatBuffer.Clear();
        m_FloatBuffer.AddRange(values);
        m_FloatIndex = 0;
    }

    public int GetInteger(out bool error)
    {
        // On failure the position stays, so the call can succeed once more ints are added.
        error = m_IntIndex >= m_IntBuffer.Count;
        if (!error) return m_IntBuffer[m_IntIndex++];
        TQLog.Error($"BatchingList.GetInteger: no more ints in buffer - {m_IntBuffer.Count} - {m_IntIndex}");
        return 0;
    }

    /// <summary>Not a number when there are no more.</summary>
    public float GetFloat(out bool error) => Has(1, out error, "GetFloat: no more floats") ? m_FloatBuffer[m_FloatIndex++] : float.NaN;

    public Vector2 GetVector2(out bool error) => Has(2, out error, "GetVector2: not enough floats") ? new(m_FloatBuffer[m_FloatIndex++], m_FloatBuffer[m_FloatIndex++]) : default;

    public Vector3 GetVector3(out bool error) =>
        Has(3, out error, "GetVector3: not enough floats") ? new(m_FloatBuffer[m_FloatIndex++], m_FloatBuffer[m_FloatIndex++], m_FloatBuffer[m_FloatIndex++]) : default;

    bool Has(int count, out bool error, string fault)
    {
        // Checks the whole group before any float is read, so a failed read consumes nothing. With
        // 5 floats and position 3, a Vector3 fails (6 > 5) but a Vector2 still fits.
        error = m_FloatIndex + count > m_FloatBuffer.Count;
        if (error) TQLog.Error($"BatchingList.{fault} in buffer - {m_FloatBuffer.Count} - {m_FloatIndex}");
        return !error;
    }
}
