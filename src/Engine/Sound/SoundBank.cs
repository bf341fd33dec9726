using PawBrawl.Engine.Sound.Music;
using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>What one text brings: events, or the scores that music events play.</summary>
sealed class SoundBank
{
    /// <summary>The kinds of sound that menus need; they are made first.</summary>
    static readonly string[] s_First = ["click", "menu", "warn", "reward"];

    readonly Dictionary<string, SoundEvent> m_Events = [];

    /// <exception cref="FormatException">Names file, line and what is wrong with it.</exception>
    public SoundBank(string name, string text)
    {
        Name = name;
        if (IsScores(text)) Scores = new(name, text);
        else
        {
            Recipes = new(name, text);
            foreach (var recipe in Recipes.Recipes)
            {
                if (!m_Events.TryGetValue(recipe.Event, out var sound)) m_Events[recipe.Event] = sound = new(recipe.Event);
                sound.Add(recipe);
            }
        }
    }

    public string Name { get; }
    public IReadOnlyDictionary<string, SoundEvent> Events => m_Events;
    public RecipeBook? Recipes { get; }
    public ScoreBook? Scores { get; }

    /// <summary>Whether it brings pieces or instruments.</summary>
    public bool HasMusic => Scores != null || Recipes!.Parts.Count > 0;

    static bool IsScores(string text) => text.StartsWith("piece ") || text.Contains("\npiece ");

    /// <summary>Half of all cores: the game starts meanwhile, and what can be heard already must not wait for one.</summary>
    public static ParallelOptions Studio { get; } = new() { MaxDegreeOfParallelism = Math.Max(1, Environment.ProcessorCount / 2) };

    /// <summary>Makes every clip; those of the menus first.</summary>
    public void MakeClips(CancellationToken stop)
    {
        var clips = m_Events.Values.SelectMany(sound => sound.Clips).OrderBy(clip => s_First.Contains(clip.Recipe.Family.Name) ? 0 : 1);
        Parallel.ForEach(clips, Studio, (clip, loop) =>
        {
            if (stop.IsCancellationRequested) loop.Stop();
            else clip.Make();
        });
    }
}
