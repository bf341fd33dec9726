namespace PawBrawl.Engine.Sound.Music;

/// <summary>An order of sections.</summary>
/// <param name="Again">Index of the section that follows the last one.</param>
sealed record ScoreForm(string Name, ScoreSection[] Sections, int Again);
