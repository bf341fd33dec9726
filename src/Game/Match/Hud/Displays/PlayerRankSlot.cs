using System.Globalization;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>One line of the ranking. Hidden until it is set up.</summary>
public sealed class PlayerRankSlot : TQBehaviour
{
    static readonly string[] s_Places = ["rank-gold", "rank-silver", "rank-bronze"];

    SceneObject? m_Opponent, m_Ally;
    Image? m_Place;
    Text? m_RankText, m_PlayerNameText, m_CrystalCountText;
    (int Rank, string? Name, bool IsMe, bool Ally)? m_Init;

    public void Setup(int rank, string? playerName, bool isMe, bool ally)
    {
        if (m_PlayerNameText == null)
        {
            m_Init = (rank, playerName, isMe, ally);
            return;
        }
        m_Ally.Live()?.SetActive(ally);
        m_Opponent.Live()?.SetActive(!ally);
        if (m_RankText != null) m_RankText.Value = rank.ToString(CultureInfo.InvariantCulture);
        // Two who are first have both won gold.
        if (m_Place != null) m_Place.Style = s_Places[Math.Clamp(rank, 1, s_Places.Length) - 1];
        m_PlayerNameText.Value = playerName ?? "";
        m_PlayerNameText.Role = isMe ? "me" : "";
        Object.SetActive(true);
    }

    public void SetCrystalScore(int crystalCount)
    {
        if (m_CrystalCountText != null) m_CrystalCountText.Value = DisplayHelper.DisplayWithThousandsSeparator(crystalCount, "n0");
    }

    public void Clear() => Object.SetActive(false);

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_Opponent, m_Ally) = (Object.Find("Opponent"), Object.Find("Ally"));
        m_Place = Object.Find("Place")?.Get<Image>();
        m_RankText = Object.Find("RankText")?.Get<Text>();
        m_PlayerNameText = Object.Find("PlayerNameText")?.Get<Text>();
        m_CrystalCountText = Object.Find("OpponentCrystalCount")?.Get<Text>();
        SetCrystalScore(0);
        Object.SetActive(false);
        if (m_Init is var (rank, name, isMe, ally)) Setup(rank, name, isMe, ally);
    }
}
