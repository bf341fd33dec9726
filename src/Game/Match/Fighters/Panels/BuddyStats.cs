using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Match.Fighters.Panels;

/// <summary>Above a wild creature while the player looks at it: who it is, how old, and how hard to catch with his net.</summary>
public sealed class BuddyStats : ActionWorldUI
{
    const int c_Oldest = 5;

    readonly int m_WildAge = Lehmer.Range(1, c_Oldest + 1);
    BuddyManager m_BuddyManager = null!;
    bool m_Focused;

    /// <summary>1 to 5. One that the services do not know has any age.</summary>
    public int Age => m_BuddyManager.BuddyData?.EvolutionLevel is { } level ? (int)level + 1 : m_WildAge;

    /// <summary>"Count" without a player to catch it.</summary>
    public EDifficultyQTE Difficulty =>
        VoduzManager.Player.Live() is { } player && CaptureNetRSD.GetNetInfo(player.NetType) is { } net ? net.GetBuddyDifficulty(Age) : EDifficultyQTE.Count;

    public void Initialize(BuddyManager buddy)
    {
        m_BuddyManager = buddy;
        SetReferenceObject(buddy);
        buddy.OnFocusChange += Focus;
        RefreshVisibility();
    }

    protected override void RefreshVisibility() => SetVisible(m_Focused && m_BuddyManager.OnScreen);

    void Focus(bool focused)
    {
        m_Focused = focused;
        RefreshVisibility();
        if (focused) Get<BuddyStatsUI>()?.SetStats(Localization.GetLocalizedText(m_BuddyManager.BuddyType.ToString()), Age, Difficulty);
    }
}
