namespace PawBrawl.Engine.Models.Marks;

/// <summary>A round spot: cheeks, noses, freckles.</summary>
sealed class Dot : Mark
{
    public required Coat Coat { get; init; }

    public override IEnumerable<Patch> Patches(bool fine) => [Patch.Disc(default, Size, Coat, 0, fine ? 16 : 9, Size.X > .08f ? 3 : 1)];
}
