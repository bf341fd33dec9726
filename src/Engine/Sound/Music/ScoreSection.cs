namespace PawBrawl.Engine.Sound.Music;

/// <param name="Start">Beats from the beginning of the section.</param>
/// <param name="Length">Beats.</param>
/// <param name="Track">Index of the track.</param>
readonly record struct ScoreNote(double Start, double Length, int Track, int Number, float Strength);

/// <summary>Some bars of music. Its notes stand in the order in which they begin.</summary>
sealed record ScoreSection(int Bars, ScoreNote[] Notes);
