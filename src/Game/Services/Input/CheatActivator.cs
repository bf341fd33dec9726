namespace PawBrawl.Services.Input;

/// <summary>Opens the developers' cheats when the number of fingers on the screen goes through a secret sequence.</summary>
public sealed class CheatActivator : TQManager<CheatActivator>
{
    const int c_NotWatching = -1;

    static int[] s_CheatSequence = [];

    MovingValue<int> m_CheatEnabled = new(0);
    int m_CheatSequenceIdx;
    bool m_HasCheated;

    public static event Action? OnCheatActivated;
    public static event Action? OnCheatDeactivated;

    /// <summary>A build for developers may bring an enciphered number other than 0, and its key, to start with cheats on.</summary>
    public static string StoredFlag { get; set; } = "";
    public static string StoredKey { get; set; } = "";

    public static bool CheatEnabled => Instance.m_CheatEnabled.CurrentValue != 0;

    /// <summary>Cheats were on at least once in this run.</summary>
    public static bool HasCheated => Instance.m_HasCheated;

    public static void ConfigureSequence(List<int> sequence) => s_CheatSequence = [.. sequence];

    public static void SetMemoryReallocationFrequency(uint frequency) => Instance.m_CheatEnabled.ReallocFrequency = frequency;

    public static void Activate()
    {
        Instance.m_CheatEnabled.CurrentValue = 1;
        Instance.m_HasCheated = true;
        OnCheatActivated?.Invoke();
    }

    public static void Deactivate()
    {
        Instance.m_CheatEnabled.CurrentValue = 0;
        Instance.m_CheatSequenceIdx = 0;
        OnCheatDeactivated?.Invoke();
    }

    public static MovingValue<int> DecodeInt(string encodedText, int defaultValue)
    {
        if (encodedText.Length > 0 && StoredKey.Length > 0 && int.TryParse(Crypto.DecodeVigenere(encodedText, StoredKey, 8, 8), out int value)) defaultValue = value;
        return new(defaultValue);
    }

    public override void Initialize()
    {
        base.Initialize();
        m_CheatEnabled = DecodeInt(StoredFlag, World.Options.Cheats ? 1 : 0);
        Uninput.OnTouchCountChanged += OnTouchCountChanged;
        if (m_CheatEnabled.CurrentValue != 0) m_CheatSequenceIdx = c_NotWatching;
    }

    public override void Shutdown()
    {
        Uninput.OnTouchCountChanged -= OnTouchCountChanged;
        base.Shutdown();
    }

    /// <summary>A wrong count starts again, with the first one taken as done.</summary>
    void OnTouchCountChanged(int from, int to)
    {
        if (!TQActiveInHierarchy || m_CheatSequenceIdx == c_NotWatching || s_CheatSequence.Length < 2) return;
        bool goesOn = from == s_CheatSequence[m_CheatSequenceIdx] && to == s_CheatSequence[m_CheatSequenceIdx + 1];
        m_CheatSequenceIdx = goesOn ? m_CheatSequenceIdx + 1 : 0;
        if (m_CheatSequenceIdx < s_CheatSequence.Length - 1) return;
        m_CheatSequenceIdx = c_NotWatching;
        Activate();
    }
}
