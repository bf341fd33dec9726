using System.Globalization;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>
/// Shuffles two lists into one in which the elements of the first mostly come early: everybody draws a weight, they from a
/// narrower range.
/// </summary>
/// <param name="upper">Reach of the others' weights.</param>
/// <param name="lower">Reach of the preferred ones' weights.</param>
/// <param name="variance">Of both alike.</param>
public sealed class PreferedRandom<T>(float upper = 0.75f, float lower = 0.25f, float variance = 0.2f)
{
    public readonly record struct PreferedRandomObject(T Obj, int Order, float Value)
    {
        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Obj}[{Order}] w= {Value}");
    }

    List<PreferedRandomObject> m_Elements = [];

    /// <summary>Those of the last call, lightest first.</summary>
    public List<PreferedRandomObject> Elements => [.. m_Elements.OrderBy(static element => element.Value)];

    public List<T> RandomizePrefered(IReadOnlyList<T> prefered, IReadOnlyList<T> others)
    {
        m_Elements = [.. prefered.Concat(others).Select((element, i) => new PreferedRandomObject(element, i, (i < prefered.Count ? lower : upper) * Lehmer.Range(0, variance)))];
        return Elements.ConvertAll(static element => element.Obj);
    }
}
