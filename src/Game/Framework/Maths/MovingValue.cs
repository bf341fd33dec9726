namespace PawBrawl.Framework.Maths;

/// <summary>Keeps a value on the move in memory, so that it is hard to find there.</summary>
public class MovingValue<T>(T value) : TQObject
{
    sealed class Box(T value)
    {
        public T Value { get; set; } = value;
    }

    Box m_Box = new(value);
    uint m_ReallocCounter;

    /// <summary>After how many reads the value moves; 0 keeps it in place until it is written.</summary>
    public uint ReallocFrequency { get; set; } = 1;

    /// <summary>Reads count, and every write moves the value.</summary>
    public T CurrentValue
    {
        get
        {
            if (ReallocFrequency != 0 && ++m_ReallocCounter >= ReallocFrequency) Reallocate();
            return m_Box.Value;
        }
        set
        {
            m_Box.Value = value;
            Reallocate();
        }
    }

    /// <summary>The same value without counting or moving, for reads of every frame.</summary>
    public T UnsafeCurrentValue { get => m_Box.Value; set => m_Box.Value = value; }

    public void Reallocate()
    {
        m_Box = new Box(m_Box.Value);
        m_ReallocCounter = 0;
    }
}
