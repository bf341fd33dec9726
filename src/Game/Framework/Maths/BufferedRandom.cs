namespace PawBrawl.Framework.Maths;

/// <summary>
/// A bag from which values are drawn without being put back, until it is empty and filled anew. Waits for its first user;
/// <c>Lehmer</c> is everybody's.
/// </summary>
public abstract class BufferedRandom : TQObject
{
    public delegate int RangeDlg(int min, int max);

    /// <summary>Chooses the next place, from the first number up to but not including the second. Random without it.</summary>
    public RangeDlg? Range { get; set; }

    /// <summary>It holds no values at all.</summary>
    public abstract bool IsEmpty { get; }
    public abstract int SourceCount { get; }
    /// <summary>Draws until the bag is filled anew.</summary>
    public abstract int CycleCount { get; }

    public override void Initialize()
    {
        base.Initialize();
        TQActive = false;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        Range = null;
    }
}

/// <summary>Each value comes out as often as it was added before any comes again.</summary>
public class BufferedRandom<T> : BufferedRandom
{
    readonly List<T> m_SourceValues = [];
    readonly List<T> m_CurrentCycle = [];

    public override bool IsEmpty => m_SourceValues.Count == 0;
    public override int SourceCount => m_SourceValues.Count;
    public override int CycleCount => m_CurrentCycle.Count;

    /// <param name="addToCurrentCycle">Otherwise it takes part when the bag is filled next.</param>
    public void AddValue(T value, int occurrenceCount = 1, bool addToCurrentCycle = false)
    {
        for (int i = 0; i < occurrenceCount; i++)
        {
            m_SourceValues.Add(value);
            if (addToCurrentCycle) m_CurrentCycle.Add(value);
        }
    }

    /// <param name="removeFromSourceValues">Otherwise it comes back when the bag is filled next.</param>
    public void RemoveValue(T value, bool removeFromSourceValues = false)
    {
        bool Same(T other) => EqualityComparer<T>.Default.Equals(value, other);
        m_CurrentCycle.RemoveAll(Same);
        if (removeFromSourceValues) m_SourceValues.RemoveAll(Same);
    }

    public void Clear(bool clearSourceValues)
    {
        m_CurrentCycle.Clear();
        if (clearSourceValues) m_SourceValues.Clear();
    }

    public T DrawValue()
    {
        if (IsEmpty)
        {
            TQLog.Error("BufferedRandom.DrawValue() failed - m_Buffer.Count == 0! You should consider adding valid values first by calling AddValue()");
            return default!;
        }
        if (m_CurrentCycle.Count == 0) m_CurrentCycle.AddRange(m_SourceValues);
        int at = Range?.Invoke(0, m_CurrentCycle.Count) ?? Lehmer.Range(0, m_CurrentCycle.Count);
        var value = m_CurrentCycle[at];
        m_CurrentCycle.RemoveAt(at);
        return value;
    }

    public override void Reset()
    {
        base.Reset();
        Clear(clearSourceValues: false);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        Clear(clearSourceValues: true);
    }
}

/// <summary>Waits for its first user.</summary>
public class IntBufferedRandom : BufferedRandom<int>
{
    /// <summary>Adds every number from min up to but not including max.</summary>
    public void AddValueRange(int min, int max, int occurenceCount = 1)
    {
        for (int i = min; i < max; i++) AddValue(i, occurenceCount);
    }

    /// <summary>Adds the same numbers, the more often the nearer they are to the centre; those at the ends once.</summary>
    /// <param name="gaussianCenter">A share of the range, 0.1 to 0.9.</param>
    public void AddGaussianValueRange(int min, int max, int maxOccurenceCount = 100, float gaussianCenter = 0.5f)
    {
        float center = Math.Clamp(gaussianCenter, 0.1f, 0.9f);
        int count = max - min;
        if (count < 2)
        {
            AddValueRange(min, max);
            return;
        }
        for (int i = 0; i < count; i++)
        {
            float x = i / (float)(count - 1);
            float u = x < center ? 0.5f * x / center : 0.5f + 0.5f * (x - center) / (1 - center);
            float weight = Math.Clamp(0.5f * MathF.Cos(2 * MathF.PI * u + MathF.PI) + 0.5f, 0, 1);
            AddValue(min + i, (int)((maxOccurenceCount - 1) * weight + 1));
        }
    }
}

/// <summary>Waits for its first user.</summary>
public class EnumBufferedRandom<T> : IntBufferedRandom where T : struct, Enum
{
    public T DrawEnum() => (T)Enum.ToObject(typeof(T), DrawValue());
}
