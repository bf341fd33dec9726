/*
 * Works out an AnimatorController's texts once, so that running layers compare numbers instead of
 * names. Make numbers a layer's states by their place in the list and turns its transitions into
 * ways that refer to those places. The order of the ways is kept, because AnimatorLayer takes the
 * first open one.
 */
using System.Globalization;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Animation;

/// <summary>A controller's texts, worked out once: names as numbers, conditions taken apart.</summary>
sealed class ControllerPlan
{
    /// <summary>
    /// Above is NaN when a bool is asked for rather than a number.
    /// </summary>
    internal readonly record struct Condition(int Parameter, bool Wanted, float Above);

    internal sealed record Way(bool[]? From, int To, int On, Condition[] Conditions, float After, float Fade);

    internal sealed record State(string Name, int Id, string Clip, int[] Pace);

    internal sealed record Layer(string Name, State[] States, Way[] Ways);

    public ControllerPlan(AnimatorController controller) => Layers = [.. controller.Layers.Select(Make)];

    public Layer[] Layers { get; }

    static Layer Make(ControllerLayer layer)
    {
        var states = layer.States.Select(s => new State(s.Name, Animator.Id(s.Name), s.Clip, [.. Words(s.Pace).Select(Animator.Id)])).ToArray();
        // Of two states with the same name the first is found; an unknown name ends the loading.
        int Find(string name) => Array.FindIndex(states, s => s.Name == name) is >= 0 and var i
            ? i : throw new ContentException(0, $"layer '{layer.Name}' has no state '{name}'");
        return new Layer(layer.Name, states, [.. layer.Transitions.Select(t =>
        {
            // Stays null if no state is named, which means every state. With idle, run and hit,
            // "idle hit" gives true, false, true.
            bool[]? from = null;
            foreach (string name in Words(t.From)) (from ??= new bool[states.Length])[Find(name)] = true;
            return new Way(from, Find(t.To), Animator.Id(t.On), [.. Words(t.When).Select(Read)], t.After, t.Fade);
        })]);
    }

    static Condition Read(string text)
    {
        // "!Speed>0.1" gives Speed, not wanted, above 0.1. Spaces already separate conditions, so
        // "Speed > 0.1" fails at its lone ">".
        bool wanted = !text.StartsWith('!');
        var parts = text.TrimStart('!').Split('>');
        if (parts.Length == 1) return new(Animator.Id(parts[0]), wanted, float.NaN);
        if (parts.Length == 2 && float.TryParse(parts[1], NumberStyles.Float, CultureInfo.InvariantCulture, out float above))
            return new(Animator.Id(parts[0]), wanted, above);
        throw new ContentException(0, $"'{text}' is no condition (Name, !Name, Name>1)");
    }

    static string[] Words(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
}
