namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>
/// A text of recipes: families, throats, building parts (also the instruments of the music) and events.
/// Each event is one line: name, family, options, then its layers between "|".
/// </summary>
sealed class RecipeBook
{
    readonly Dictionary<string, SoundFamily> m_Families = [];
    readonly Dictionary<string, Throat> m_Throats = [];
    readonly Dictionary<string, List<SoundLayer>> m_Parts = [];
    readonly List<SoundRecipe> m_Recipes = [];

    /// <exception cref="FormatException">Names file, line and what is wrong with it.</exception>
    public RecipeBook(string file, string text)
    {
        List<SoundLayer>? open = null;
        var number = 0;
        foreach (var raw in text.Split('\n'))
        {
            number++;
            var line = WithoutComment(raw).TrimEnd();
            if (line.Trim() == "") continue;

            try
            {
                var pieces = line.Split('|');
                var isHead = !char.IsWhiteSpace(line[0]);
                if (isHead) open = ReadHead(RecipeText.Words(pieces[0]));
                foreach (var piece in pieces.Skip(isHead ? 1 : 0))
                {
                    if (piece.Trim() == "") throw new FormatException("a layer is empty");
                    if (open == null) throw new FormatException("a layer stands outside of any sound");
                    open.Add(LayerReader.Read(piece.Trim(), m_Throats));
                }
            }
            catch (Exception e) when (e is FormatException or ArgumentException)
            {
                throw new FormatException($"{file}:{number}: {e.Message}", e);
            }
        }
        Connect(file);
    }

    public IReadOnlyDictionary<string, List<SoundLayer>> Parts => m_Parts;
    public IReadOnlyList<SoundRecipe> Recipes => m_Recipes;

    /// <summary>A "#" begins a comment unless it stands behind a letter: C#5 is a note.</summary>
    static string WithoutComment(string line)
    {
        var at = line.IndexOf('#');
        while (at > 0 && char.IsLetter(line[at - 1])) at = line.IndexOf('#', at + 1);
        return at >= 0 ? line[..at] : line;
    }

    List<SoundLayer>? ReadHead(string[] words)
    {
        if (words.Length < 2) throw new FormatException($"{words[0]} stands alone");
        switch (words[0])
        {
            case "family":
                m_Families.Add(words[1], ReadFamily(words));
                return null;
            case "throat":
                m_Throats.Add(words[1], ReadThroat(words));
                return null;
            case "def":
                if (LayerReader.SourceOf(words[1]) != ESource.Part || m_Parts.ContainsKey(words[1])) throw new FormatException($"the name {words[1]} is taken");
                return m_Parts[words[1]] = [];
            default:
                var recipe = ReadRecipe(words);
                m_Recipes.Add(recipe);
                return recipe.Layers;
        }
    }

    static SoundFamily ReadFamily(string[] words)
    {
        var family = new SoundFamily { Name = words[1] };
        foreach (var (key, value) in RecipeText.Settings(words.Skip(2)))
        {
            switch (key)
            {
                case "bus": family.Bus = Enum.Parse<ESoundBus>(value); break;
                case "loud": family.Loudness = RecipeText.Number(value); break;
                case "send": family.Send = RecipeText.Number(value); break;
                case "vary": family.Vary = RecipeText.Number(value); break;
                case "varygain": family.VaryGain = RecipeText.Number(value); break;
                case "takes": family.Takes = (int)RecipeText.Number(value); break;
                case "press": family.Press = RecipeText.Number(value); break;
                case "max": family.Longest = RecipeText.Number(value); break;
                case "duck": family.Duck = RecipeText.Number(value); break;
                case "hush": family.Hush = RecipeText.Number(value); break;
                default: throw new FormatException($"unknown key {key}");
            }
        }
        return family;
    }

    static Throat ReadThroat(string[] words)
    {
        var throat = new Throat();
        foreach (var (key, value) in RecipeText.Settings(words.Skip(2)))
        {
            var number = (float)RecipeText.Number(value);
            switch (key)
            {
                case "pitch": throat.Pitch = number; break;
                case "size": throat.Size = number; break;
                case "rough": throat.Roughness = number; break;
                case "breath": throat.Breath = number; break;
                case "crisp": throat.Crispness = number; break;
                case "bright": throat.Brightness = number; break;
                case "nasal": throat.Nasality = number; break;
                default: throw new FormatException($"unknown key {key}");
            }
        }
        return throat;
    }

    SoundRecipe ReadRecipe(string[] words)
    {
        if (!m_Families.TryGetValue(words[1], out var family)) throw new FormatException($"no family {words[1]}");

        var name = words[0].Split('@');
        var recipe = new SoundRecipe { Event = name[0], Variant = name.Length > 1 ? name[1] : "", Family = family };
        foreach (var (key, value) in RecipeText.Settings(words.Skip(2)))
        {
            switch (key)
            {
                case "loop": recipe.Loop = RecipeText.Number(value); break;
                case "loud": recipe.Gain = RecipeText.Number(value); break;
                case "send": recipe.Send = RecipeText.Number(value); break;
                case "takes": recipe.Takes = (int)RecipeText.Number(value); break;
                case "wide": recipe.IsWide = value == "1"; break;
                case "max": recipe.Longest = RecipeText.Number(value); break;
                case "by": recipe.Parameter = SoundParameter.Parse(value); break;
                case "music":
                    var piece = value.Split(':');
                    (recipe.Music, recipe.MusicLabel) = (piece[0], piece.Length > 1 ? piece[1] : null);
                    break;
                default: throw new FormatException($"unknown key {key}");
            }
        }
        return recipe;
    }

    void Connect(string file)
    {
        foreach (var layer in m_Parts.Values.Concat(m_Recipes.Select(recipe => recipe.Layers)).SelectMany(layers => layers))
        {
            if (layer.Source != ESource.Part) continue;
            layer.Part = m_Parts.TryGetValue(layer.Name, out var part) ? part : throw new FormatException($"{file}: no source or part {layer.Name}");
        }
    }
}
