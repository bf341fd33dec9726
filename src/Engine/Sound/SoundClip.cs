using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>The recordings of one recipe, made when first needed or ahead of that. Safe to use from any thread.</summary>
sealed class SoundClip(SoundRecipe recipe)
{
    readonly Lazy<SampleData>[] m_Takes =
        [.. Enumerable.Range(0, recipe.Music != null ? 0 : recipe.IsWide ? 2 : recipe.Takes ?? recipe.Family.Takes).Select(take =>
            new Lazy<SampleData>(() => new(RecipeRenderer.Render(recipe, take), recipe.Loop > 0)))];

    int m_Last = -1;
    bool m_IsAsked;

    public SoundRecipe Recipe => recipe;
    public long Bytes => m_Takes.Where(take => take.IsValueCreated).Sum(take => take.Value.Length * 2L);

    /// <summary>Samples until it ends by itself, known without making it; none for loops and music.</summary>
    public int? Length { get; } = recipe.Music != null || recipe.Loop > 0 ? null : (int)(RecipeRenderer.Length(recipe) * SoundFormat.SampleRate);

    /// <summary>Samples from its beginning to its end or seam; none for music, whose score knows.</summary>
    public int? Run { get; } = recipe.Music != null ? null : (int)(RecipeRenderer.Length(recipe) * SoundFormat.SampleRate);

    public void Make()
    {
        foreach (var take in m_Takes) _ = take.Value;
    }

    /// <summary>Makes it in the background, ahead of its turn. Main thread only.</summary>
    public void MakeSoon()
    {
        if (m_IsAsked) return;
        m_IsAsked = true;
        Task.Run(Make);
    }

    /// <summary>What the right side plays while <see cref="Take"/> is heard on the left; none for a sound that has but one side.</summary>
    public SampleData? OtherSide => recipe.IsWide ? m_Takes[1].Value : null;

    /// <summary>A recording that is ready, if possible not the same as last time; none while the first is being made.</summary>
    public SampleData? Take(ref SoundRandom random)
    {
        if (recipe.IsWide) return m_Takes.All(take => take.IsValueCreated) ? m_Takes[0].Value : null;

        var ready = 0;
        foreach (var take in m_Takes)
            if (take.IsValueCreated) ready++;

        var others = random.Below(Math.Max(1, ready - 1));
        for (var i = 0; i < m_Takes.Length; i++)
        {
            if (!m_Takes[i].IsValueCreated || ready > 1 && i == m_Last || others-- > 0) continue;
            m_Last = i;
            return m_Takes[i].Value;
        }
        return null;
    }
}
