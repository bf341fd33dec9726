namespace PawBrawl.Tutorials.Layer;

/// <summary>One speech of a lesson: what is said, by which face, and about whom.</summary>
public sealed record FTUEInstructionData(string InstructionTextKey, EFTUELocalizationKey FTUELocalizationKey,
    EDrZavaruzaExpression DrZavaruzaExpression = EDrZavaruzaExpression.None, EBuddyToShow BuddyToShow = EBuddyToShow.None)
{
    /// <summary>In the player's language; none without a key or a lesson.</summary>
    public string? GetInstructionText() => string.IsNullOrEmpty(InstructionTextKey) || FTUELocalizationKey is EFTUELocalizationKey.None or EFTUELocalizationKey.Count ? null
        : Localization.GetLocalizedText($"{FTUELocalizationKey}_{InstructionTextKey}");
}
