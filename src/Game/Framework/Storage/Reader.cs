namespace PawBrawl.Framework.Storage;

/// <summary>Walks through a text by characters and lines. Waits for its first user.</summary>
public sealed class Reader(string str) : TQObject
{
    int m_Idx;

    public int GetSeek() => m_Idx;
    public void Seek(int idx) => m_Idx = idx;

    /// <summary>The next character, or -1 at the end.</summary>
    public int Peek() => m_Idx < str.Length ? str[m_Idx] : -1;
    public int Read() => m_Idx < str.Length ? str[m_Idx++] : -1;

    /// <summary>Up to the next line feed, which is stepped over; a carriage return before it stays in the line.</summary>
    public string ReadLine()
    {
        if (m_Idx >= str.Length) return "";
        int begin = m_Idx, end = str.IndexOf('\n', begin);
        m_Idx = end < 0 ? str.Length : end + 1;
        return str[begin..(end < 0 ? str.Length : end)];
    }

    /// <summary>What is still to come.</summary>
    public string NotRead() => m_Idx < str.Length ? str[m_Idx..] : "";

    /// <summary>What was read so far.</summary>
    public string ReadSucceed() => str[..Math.Min(m_Idx, str.Length)];
}
