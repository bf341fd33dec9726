using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Bodies.Panels;

/// <summary>
/// What a wild creature shows of itself: who it is, how old and how hard to catch while the player looks at it, from afar that
/// his net cannot hold it, and what it feels. The elements come from the screen's pools.
/// </summary>
public sealed class BuddyStats : ActionWorldUI
{
    const int c_Oldest = 5;
    const float c_ImpossibleIconYOffset = 2, c_BuddyStatsUIYOffset = 0.5f, c_BuddyBubbleUIYOffset = 0, c_BubbleOverPanel = 1.35f;

    /// <summary>Nobody is in focus from now on.</summary>
    static event Action? OnUnfocusOrdered;

    readonly int m_DrawnAge = Lehmer.Range(1, c_Oldest + 1);
    BuddyManager? m_BuddyManager;
    WorldToScreenUI? m_ImpossibleIcon, m_WTSUIBuddyStats, m_WTSUISpeechBubble;
    SceneObject? m_BubbleAnchor;
    bool m_Capturable, m_IsOnScreen;

    /// <summary>1 to 5: that of its record; without one it has any.</summary>
    public int Age => m_BuddyManager.Live()?.BuddyData is { Age: > 0 and var age } ? age : m_DrawnAge;
    public string BuddyName { get; private set; } = "";

    /// <summary>The player looks at it, and it can be seen.</summary>
    public bool Capturable => m_Capturable && m_IsOnScreen;

    public static void OrderUnfocus() => OnUnfocusOrdered?.Invoke();

    public void Initialize(BuddyManager buddy)
    {
        m_BuddyManager = buddy;
        BuddyName = Localization.GetLocalizedText(buddy.BuddyType.ToString());
        buddy.Animator.Live()?.SetNumber("Age", Age);
        CaptureNet.OnNetChanged += OnNetChanged;
        OnUnfocusOrdered += Unfocused;
        SetReferenceObject(buddy);
        RefreshVisibility();
    }

    public void Focused() => EnableCapturable(true);
    public void Unfocused() => EnableCapturable(false);

    /// <summary>With the net in the player's hand; Count without one.</summary>
    public EDifficultyQTE GetQTEDifficulty() => CaptureNet.InHand.Live()?.GetDifficultyForBuddy(Age) ?? EDifficultyQTE.Count;
    public bool IsImpossibleDifficulty() => GetQTEDifficulty() == EDifficultyQTE.Impossible;

    /// <param name="feeling">None hides it.</param>
    public void EnableSpeechBubble(EFeelings? feeling)
    {
        if (m_BuddyManager == null) return;
        if (m_BubbleAnchor == null) m_BubbleAnchor = Object.Find("Bubble").Live() ?? Object;
        Hold(ref m_WTSUISpeechBubble, feeling != null, EWorldToScreenType.SpeechBubble, m_BubbleAnchor, c_BuddyBubbleUIYOffset);
        if (feeling is { } felt) m_WTSUISpeechBubble.Live()?.Get<SpeechBubbleUI>()?.UpdateBubbleFeeling(felt);
        // Refreshed, as a bubble takes the place of the sign for creatures that nobody can catch.
        EnableCapturable(m_Capturable);
    }

    protected override void RefreshVisibility()
    {
        m_IsOnScreen = m_BuddyManager!.OnScreen;
        EnableCapturable(m_Capturable);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CaptureNet.OnNetChanged -= OnNetChanged;
        OnUnfocusOrdered -= Unfocused;
        foreach (var held in (WorldToScreenUI?[])[m_ImpossibleIcon, m_WTSUIBuddyStats, m_WTSUISpeechBubble]) held.Live()?.Hide(false);
    }

    void OnNetChanged() => EnableCapturable(m_Capturable);

    void EnableCapturable(bool capturable)
    {
        if (m_BuddyManager == null) return;
        m_Capturable = capturable;
        var difficulty = GetQTEDifficulty();
        Hold(ref m_WTSUIBuddyStats, capturable, EWorldToScreenType.BuddyStats, m_BuddyManager.Object, c_BuddyStatsUIYOffset);
        m_WTSUIBuddyStats.Live()?.Get<BuddyStatsUI>()?.SetStats(BuddyName, Age, difficulty);
        Hold(ref m_ImpossibleIcon, difficulty == EDifficultyQTE.Impossible && !capturable && m_IsOnScreen && m_WTSUISpeechBubble == null, EWorldToScreenType.ImpossibleIcon, m_BuddyManager.Object, c_ImpossibleIconYOffset);
        PlaceBubble();
    }

    void PlaceBubble() => m_WTSUISpeechBubble.Live()?.SetOffset(new Vector3(0, c_BuddyBubbleUIYOffset + (m_WTSUIBuddyStats != null ? c_BubbleOverPanel : 0), 0));

    /// <summary>Takes an element out of its pool, or gives it back.</summary>
    static void Hold(ref WorldToScreenUI? held, bool holds, EWorldToScreenType kind, SceneObject target, float above)
    {
        if (holds == (held != null)) return;
        if (holds) (held = WorldToScreenUIManager.Take(kind)).Live()?.Show(target, new Vector3(0, above, 0));
        else
        {
            held.Live()?.Hide(true);
            held = null;
        }
    }
}
