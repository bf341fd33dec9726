using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>Something that can be played by name. It may have several recordings, chosen by chance and by a parameter.</summary>
sealed class SoundEvent(string name)
{
    readonly List<SoundClip> m_Clips = [];

    public string Name => name;
    public IReadOnlyList<SoundClip> Clips => m_Clips;
    public SoundFamily Family => m_Clips[0].Recipe.Family;

    /// <summary>Whether a parameter, which is set just after the start, decides what is heard.</summary>
    public bool HasParameter => m_Clips.Any(clip => clip.Recipe.Parameter != null || clip.Recipe.Music != null);

    /// <summary>It never ends by itself.</summary>
    public bool Lasts => m_Clips[0].Length == null;

    public void Add(SoundRecipe recipe) => m_Clips.Add(new(recipe));

    /// <summary>The clip for the labels that are set, or the plain one.</summary>
    public SoundClip Choose(Func<string, string?> label)
    {
        foreach (var clip in m_Clips)
            if (clip.Recipe.Parameter is { } parameter && label(parameter.Name) is { } chosen && parameter.Labels.Contains(chosen)) return clip;
        return m_Clips.Find(clip => clip.Recipe.Variant == "") ?? m_Clips[0];
    }
}
