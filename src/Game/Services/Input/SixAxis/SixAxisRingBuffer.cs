using System.Numerics;

namespace PawBrawl.Services.Input.SixAxis;

/// <summary>The last samples of a pad's movement, the newest at 0. Waits for its first user.</summary>
public sealed class SixAxisRingBuffer
{
    readonly SixAxisDataPoint[] m_data, m_orderedData;

    /// <param name="size">At least 1.</param>
    public SixAxisRingBuffer(int size)
    {
        (m_data, m_orderedData) = (new SixAxisDataPoint[size], new SixAxisDataPoint[size]);
        Clear();
    }

    public int Length => m_data.Length;

    /// <summary>Where the newest stands in <see cref="RawData"/>; older ones follow.</summary>
    public int HeadIndex { get; private set; }
    public SixAxisDataPoint[] RawData => m_data;

    /// <summary>Newest first. The same array each time.</summary>
    public SixAxisDataPoint[] OrderedData
    {
        get
        {
            for (int i = 0; i < Length; i++) m_orderedData[i] = GetDataPoint(i);
            return m_orderedData;
        }
    }

    public void Clear()
    {
        Array.Fill(m_data, new(Vector3.Zero, Vector3.Zero, Quaternion.Identity, 0));
        HeadIndex = 0;
    }

    /// <summary>Takes the place of the oldest.</summary>
    public void AddDataPoint(SixAxisDataPoint dataPoint) => m_data[HeadIndex = GetAdjustedIndex(-1)] = dataPoint;

    public SixAxisDataPoint GetDataPoint(int index) => m_data[GetAdjustedIndex(index)];

    public int GetAdjustedIndex(int index) => ((index + HeadIndex) % Length + Length) % Length;
}
