using System.Collections.Frozen;

namespace PawBrawl.Engine.Sound.Synthesis;

enum EPhoneme { Vowel, Soft, Hiss, Stop, Gap }

/// <summary>One sound of speech: where its three lowest resonances lie and what excites them.</summary>
/// <param name="Resonances">Hz; none takes over those of its neighbour.</param>
/// <param name="Glide">Where a double vowel ends.</param>
sealed record Phoneme(EPhoneme Kind, int Milliseconds, float[]? Resonances, float Voiced = 1, float Air = 0, float Hiss = 0,
    float HissHertz = 0, float HissFocus = 1, float[]? Glide = null)
{
    /// <summary>Its hiss follows the vowel beside it: k and g.</summary>
    public bool LeansOnNeighbour { get; init; }

    /// <summary>Its burst rubs on: ch and j.</summary>
    public bool Rubs { get; init; }
}

/// <summary>The 38 sounds that all words and cries are spelt with.</summary>
static class Phonemes
{
    static readonly FrozenDictionary<string, Phoneme> s_All = new Dictionary<string, Phoneme>
    {
        ["iy"] = new(EPhoneme.Vowel, 130, [290, 2200, 2950]),
        ["ih"] = new(EPhoneme.Vowel, 90, [400, 1850, 2570]),
        ["eh"] = new(EPhoneme.Vowel, 110, [540, 1720, 2500]),
        ["ae"] = new(EPhoneme.Vowel, 140, [660, 1680, 2430]),
        ["aa"] = new(EPhoneme.Vowel, 150, [720, 1180, 2550]),
        ["ao"] = new(EPhoneme.Vowel, 150, [590, 900, 2500]),
        ["ah"] = new(EPhoneme.Vowel, 100, [620, 1220, 2550]),
        ["uh"] = new(EPhoneme.Vowel, 90, [450, 1080, 2350]),
        ["uw"] = new(EPhoneme.Vowel, 140, [320, 900, 2250]),
        ["er"] = new(EPhoneme.Vowel, 140, [470, 1270, 1560]),
        ["ey"] = new(EPhoneme.Vowel, 170, [500, 1750, 2520], Glide: [320, 2150, 2700]),
        ["ay"] = new(EPhoneme.Vowel, 190, [700, 1200, 2550], Glide: [380, 1950, 2550]),
        ["ow"] = new(EPhoneme.Vowel, 190, [550, 1050, 2350], Glide: [380, 830, 2250]),
        ["aw"] = new(EPhoneme.Vowel, 190, [700, 1250, 2550], Glide: [410, 900, 2350]),
        ["oy"] = new(EPhoneme.Vowel, 200, [550, 900, 2400], Glide: [360, 1850, 2500]),
        ["w"] = new(EPhoneme.Soft, 70, [290, 640, 2150], .7f),
        ["y"] = new(EPhoneme.Soft, 60, [260, 2150, 3020], .7f),
        ["r"] = new(EPhoneme.Soft, 75, [320, 1080, 1420], .75f),
        ["l"] = new(EPhoneme.Soft, 65, [330, 1050, 2850], .65f),
        ["m"] = new(EPhoneme.Soft, 75, [260, 1050, 2150], .4f),
        ["n"] = new(EPhoneme.Soft, 70, [260, 1500, 2500], .4f),
        ["ng"] = new(EPhoneme.Soft, 85, [260, 2000, 2700], .4f),
        ["s"] = new(EPhoneme.Hiss, 110, [320, 1390, 2530], 0, 0, .34f, 6600, 1.6f),
        ["sh"] = new(EPhoneme.Hiss, 115, [300, 1840, 2750], 0, 0, .36f, 3100, 1.8f),
        ["f"] = new(EPhoneme.Hiss, 95, [340, 1100, 2080], 0, 0, .10f, 7000, .5f),
        ["th"] = new(EPhoneme.Hiss, 85, [320, 1290, 2540], 0, 0, .10f, 6000, .6f),
        ["z"] = new(EPhoneme.Hiss, 80, [240, 1390, 2530], .4f, 0, .18f, 6600, 1.6f),
        ["v"] = new(EPhoneme.Hiss, 60, [220, 1100, 2080], .5f, 0, .06f, 6500, .5f),
        ["h"] = new(EPhoneme.Hiss, 60, null, 0, .5f),
        ["x"] = new(EPhoneme.Hiss, 110, [420, 1500, 2500], .1f, .5f, .22f, 1700, 1.2f),
        ["p"] = new(EPhoneme.Stop, 60, [300, 800, 2000], 0, .45f, .25f, 900, .6f),
        ["b"] = new(EPhoneme.Stop, 50, [220, 850, 2100], .16f, 0, .22f, 900, .6f),
        ["t"] = new(EPhoneme.Stop, 55, [300, 1700, 2700], 0, .45f, .5f, 4800, 1.1f),
        ["d"] = new(EPhoneme.Stop, 45, [220, 1700, 2650], .16f, 0, .34f, 4300, 1.1f),
        ["k"] = new(EPhoneme.Stop, 60, [300, 1900, 2350], 0, .5f, .55f, 1900, 2.2f) { LeansOnNeighbour = true },
        ["g"] = new(EPhoneme.Stop, 50, [220, 1800, 2200], .16f, 0, .7f, 1800, 2.5f) { LeansOnNeighbour = true },
        ["ch"] = new(EPhoneme.Stop, 60, [300, 1840, 2750], 0, .2f, .5f, 3100, 1.5f) { Rubs = true },
        ["j"] = new(EPhoneme.Stop, 45, [220, 1840, 2750], .16f, 0, .36f, 3000, 1.5f) { Rubs = true },
        ["_"] = new(EPhoneme.Gap, 60, null, 0),
    }.ToFrozenDictionary();

    public static Phoneme Find(string name) =>
        s_All.TryGetValue(name, out var phoneme) ? phoneme : throw new FormatException($"'{name}' is no sound of speech");
}
