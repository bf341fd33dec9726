/*
 * Tuning for the mini-games, read as the one row of the sheet "QTE". Names begin with the
 * mini-game they belong to, and an entry's place in its list stands for the difficulty, so entries
 * at the same place are used together. The lists start empty, so an index into one is valid only
 * after the sheet has been read.
 */
namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>How hard the mini-games of a capture are: each list has one entry for each difficulty.</summary>
public sealed class QuickTimeEventsRSD : SingleRowRSD<QuickTimeEventsRSD>, ISheet
{
    /// <summary>
    /// The enum's Count gives the length that the attribute on each list asks for. Another
    /// difficulty before Count therefore needs another entry in each column of the sheet.
    /// </summary>
    const int c_Difficulties = (int)EDifficultyQTE.Count;

    /// <summary>
    /// GameContent calls this by reflection and puts its folder in front, which gives
    /// "Static/RapidSheetData/RSD_PawBrawl/QTE".
    /// </summary>
    static string ISheet.Sheet => "QTE";

    [Entries(c_Difficulties)] public List<float> Swipe_SessionsTimes { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> Swipe_SwipesCounts { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> TimingBar_SessionsTimes { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> TimingBar_GoalsTolerences { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> TimingCircle_SessionsTimes { get; set; } = [];
    [Entries(c_Difficulties), Within(0, 0.3)] public List<float> TimingCircle_GoalsTolerences { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> TimingCircle_Speed { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> Surgeon_SessionsTimes { get; set; } = [];
    /// <summary>
    /// A share from 0 to 1 in spite of the name: a quarter is 0.25, not 25.
    /// </summary>
    [Entries(c_Difficulties), Within(0, 1)] public List<float> Surgeon_PercentChanceOfTurning { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> Surgeon_NbRow { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> Tapping_Goals { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> Tapping_SessionTimes { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> BuddyFinder_SessionTimes { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> BuddyFinder_PerfectTimers { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> BuddyFinder_BuddiesToFind { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> BuddyFinder_BuddiesSpawns { get; set; } = [];
    [Entries(c_Difficulties)] public List<int> BuddyFinder_BuddiesSpecies { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> BuddyFinder_BuddiesSpeedMin { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> BuddyFinder_BuddiesSpeedMax { get; set; } = [];
    [Entries(c_Difficulties)] public List<float> BuddyFinder_MalusTimer { get; set; } = [];
}
