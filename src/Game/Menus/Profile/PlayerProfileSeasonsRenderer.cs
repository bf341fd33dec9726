/*
 * Shows a player's league figures for one season and lets him choose another. OnSetRoot finds the
 * parts and sets them to zero; Initialize takes the list and picks a season. That choice and each
 * later one from the dropdown go through AnimateUpdateSeason, which resets the figures and starts
 * a timer that raises them in UpdateAnimation. While the timer runs, m_CurrentSeasonIndex must be
 * a valid place in m_SeasonDatas.
 */
using PawBrawl.App.Panels;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Interface;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Profile;

/// <summary>What the player has done in a season of the league. He chooses which, and its figures count up.</summary>
public sealed class PlayerProfileSeasonsRenderer : StateRenderer
{
    const float c_CountTime = 0.6f;
    const string c_Dropdown = "SeasonsDropdown", c_Unknown = "-";

    List<ZenithLeagueSeasonPlayerDataData> m_SeasonDatas = [];
    Dropdown m_SeasonsDropdown = null!;
    Text m_TotalCrystalsTextfield = null!, m_AverageCrystalsTextfield = null!, m_TotalBattlesTextfield = null!, m_WinRateTextfield = null!;
    Image m_WinRateImage = null!;
    SceneObject m_WinRateContainerObj = null!, m_WinRateEmptyObj = null!;
    /// <summary>
    /// At -1 no season is chosen: ElementAtOrDefault then gives null and the display shows zeros.
    /// </summary>
    int m_CurrentSeasonIndex = -1;
    TQTimer? m_Timer;

    public void Initialize(List<ZenithLeagueSeasonPlayerDataData>? seasons)
    {
        m_SeasonDatas = seasons ?? [];
        // A missing list and an empty one are treated alike.
        if (m_SeasonDatas.Count == 0)
        {
            InitializeWithNoSeason();
            return;
        }
        // FindIndex gives -1 if no season is marked as current, and Max turns that into 0, the
        // first of the list.
        m_CurrentSeasonIndex = Math.Max(0, m_SeasonDatas.FindIndex(static season => season.CurrentSeason == true));
        if (m_SeasonsDropdown != null)
        {
            m_SeasonsDropdown.Options = [.. m_SeasonDatas.Select(static season => season.SeasonName ?? "")];
            m_SeasonsDropdown.SetSilently(m_CurrentSeasonIndex);
        }
        AnimateUpdateSeason();
    }

    public override bool OnUIDropDown(Dropdown dropDown, int index)
    {
        if (base.OnUIDropDown(dropDown, index)) return true;
        // An index past the list is refused. With no seasons the dropdown still holds one entry,
        // and its index 0 is not below the count of 0.
        if (!dropDown.Name.Contains(c_Dropdown) || index >= m_SeasonDatas.Count) return false;
        m_CurrentSeasonIndex = index;
        AnimateUpdateSeason();
        return true;
    }

    protected override void OnSetRoot()
    {
        base.OnSetRoot();
        FindComponent(out m_SeasonsDropdown, c_Dropdown);
        FindComponent(out m_TotalCrystalsTextfield, "TotalCrystalsText");
        FindComponent(out m_AverageCrystalsTextfield, "AverageCrystalsText");
        FindComponent(out m_TotalBattlesTextfield, "TotalBattlesText");
        FindComponent(out m_WinRateTextfield, "WinRateText");
        FindComponent(out m_WinRateImage, "WinRateFiller");
        FindGameObject(out m_WinRateContainerObj, "WinRateContainer");
        // This must follow the lookups above, since it writes into the parts they find.
        FindGameObject(out m_WinRateEmptyObj, "WinRateEmpty");
        // Nothing of another player is seen until the figures come.
        UpdateSeasonDisplay();
    }

    void AnimateUpdateSeason()
    {
        UpdateSeasonDisplay();
        // The old timer goes first; otherwise two would write different figures into the same
        // texts after a quick second choice.
        if (m_Timer != null) RemoveTQComponent(m_Timer);
        m_Timer = AddTQComponent<TQTimer>();
        m_Timer.SetValue = UpdateAnimation;
        m_Timer.StartTimer(c_CountTime);
    }

    void UpdateSeasonDisplay()
    {
        var season = m_SeasonDatas.ElementAtOrDefault(m_CurrentSeasonIndex);
        if (m_SeasonsDropdown != null) m_SeasonsDropdown.Interactable = m_SeasonDatas.Count > 1;
        // Only the total is written in full at once. The other figures start at zero and are
        // raised by UpdateAnimation.
        Write(DisplayHelper.DisplayWithUnit((long)(season?.TotalCrystals ?? 0)), "0", "0", DisplayHelper.DisplayPercent(0));
        ShowWinRate(true);
        if (m_WinRateImage != null) m_WinRateImage.FillAmount = 0;
    }

    void UpdateAnimation(float t)
    {
        // If one of these four parts is missing, none of them counts up.
        if (m_WinRateImage == null || m_WinRateTextfield == null || m_AverageCrystalsTextfield == null || m_TotalBattlesTextfield == null) return;
        var season = m_SeasonDatas[m_CurrentSeasonIndex];
        // WinRate is a fraction of 1. With 0.627 and eased at 0.5, won is 0.3135: the ring fills
        // to that and the text says 31 percent.
        float eased = EEasing.OutSine.At(t), won = (season.WinRate ?? 0) * eased;
        m_WinRateImage.FillAmount = won;
        m_WinRateTextfield.Value = DisplayHelper.DisplayPercent((int)MathF.Floor(won * 100));
        m_AverageCrystalsTextfield.Value = Count(season.AverageCrystals);
        m_TotalBattlesTextfield.Value = Count(season.NumberOfBattles);

        // Rounding down gives whole figures on the way: 25 at eased 0.5 is 12.5 and shows as 12. A
        // missing value counts as 0.
        string Count(int? value) => DisplayHelper.DisplayWithUnit((long)MathF.Floor((value ?? 0) * eased));
    }

    void InitializeWithNoSeason()
    {
        if (m_SeasonsDropdown != null) (m_SeasonsDropdown.Options, m_SeasonsDropdown.Interactable) = ([Localization.GetLocalizedText("PrivateProfileNoSeason")], false);
        // A dash tells "no season" apart from a season with zero crystals or battles.
        Write(c_Unknown, c_Unknown, c_Unknown, DisplayHelper.DisplayPercent(c_Unknown));
        ShowWinRate(false);
    }

    void Write(string total, string average, string battles, string winRate)
    {
        foreach (var (label, text) in (ReadOnlySpan<(Text, string)>)[(m_TotalCrystalsTextfield, total), (m_AverageCrystalsTextfield, average), (m_TotalBattlesTextfield, battles), (m_WinRateTextfield, winRate)])
            if (label != null) label.Value = text;
    }

    void ShowWinRate(bool hasSeason)
    {
        // The two objects are opposites, so one of them is shown at a time.
        m_WinRateContainerObj.Live()?.SetActive(hasSeason);
        m_WinRateEmptyObj.Live()?.SetActive(!hasSeason);
    }
}
