namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Reads one layer: a source and its keys, such as <c>sine f=95>45:.12 d=.3 g=-1</c>.</summary>
static class LayerReader
{
    public static SoundLayer Read(string text, IReadOnlyDictionary<string, Throat> throats)
    {
        var spoken = "";
        var quote = text.IndexOf('"');
        if (quote >= 0)
        {
            var end = text.IndexOf('"', quote + 1);
            if (end < 0) throw new FormatException("a quote is not closed");
            spoken = text[(quote + 1)..end];
            text = text[..quote] + text[(end + 1)..];
        }

        var words = RecipeText.Words(text);
        var throat = throats.GetValueOrDefault(words[0]);
        if (throat != null && spoken == "") throw new FormatException($"{words[0]} says nothing");

        var layer = new SoundLayer { Source = throat != null ? ESource.Voice : SourceOf(words[0]), Name = words[0], Throat = throat, Words = spoken };
        foreach (var (key, value) in RecipeText.Settings(words.Skip(1))) Set(layer, key, value);
        return layer;
    }

    public static ESource SourceOf(string name) => name switch
    {
        "sine" => ESource.Sine,
        "tri" => ESource.Triangle,
        "saw" => ESource.Saw,
        "square" => ESource.Square,
        "noise" => ESource.Noise,
        "pink" => ESource.Pink,
        "grain" => ESource.Grain,
        "pluck" => ESource.Pluck,
        _ => StruckBody.Exists(name) ? ESource.Struck : ESource.Part,
    };

    static void Set(SoundLayer layer, string key, string value)
    {
        switch (key)
        {
            case "f": layer.Frequency = Sweep.Parse(value); break;
            case "lp": layer.LowPass = Sweep.Parse(value); break;
            case "hp": layer.HighPass = Sweep.Parse(value); break;
            case "bp": layer.BandPass = Sweep.Parse(value); break;
            case "q": layer.Resonance = RecipeText.Number(value); break;
            case "drive": layer.Drive = RecipeText.Number(value); break;
            case "ring": layer.Ring = RecipeText.Number(value); break;
            case "bright": layer.Brightness = RecipeText.Number(value); break;
            case "duty": layer.PulseWidth = RecipeText.Number(value); break;
            case "rate": layer.GrainRate = Sweep.Parse(value); break;

            case "n": layer.Played = [.. value.Split(',').Select(note => Notes.Hertz(Notes.Number(note)))]; break;
            case "step": layer.NoteStep = RecipeText.Number(value); break;
            case "p": layer.HalfTones = RecipeText.Number(value); break;
            case "vib": (layer.VibratoHertz, layer.VibratoCents) = (RecipeText.Item(value, 0, 0), RecipeText.Item(value, 1, 30)); break;
            case "uni": (layer.Unison, layer.UnisonCents) = ((int)RecipeText.Item(value, 0, 1), RecipeText.Item(value, 1, 12)); break;

            case "a": layer.Attack = RecipeText.Number(value); break;
            case "h": layer.Hold = RecipeText.Number(value); break;
            case "d": layer.Decay = RecipeText.Number(value); break;
            case "s": layer.Sustain = RecipeText.Number(value); break;
            case "r": layer.Release = RecipeText.Number(value); break;
            case "k": layer.Steepness = RecipeText.Number(value); break;
            case "g": layer.Gain = RecipeText.Number(value); break;
            case "take": layer.Take = (int)RecipeText.Number(value); break;
            case "t": layer.Start = RecipeText.Number(value); break;
            case "x": layer.Stretch = RecipeText.Number(value); break;
            case "trem": (layer.TremoloHertz, layer.TremoloDepth) = (RecipeText.Item(value, 0, 0), RecipeText.Item(value, 1, .5)); break;

            case "rep": (layer.Repeats, layer.RepeatTime) = ((int)RecipeText.Item(value, 0, 1), RecipeText.Item(value, 1, .1)); break;
            case "rain": (layer.Repeats, layer.RepeatTime, layer.Scattered) = ((int)RecipeText.Item(value, 0, 1), RecipeText.Item(value, 1, .3), true); break;
            case "j": (layer.RandomHalfTones, layer.RandomGain) = (RecipeText.Item(value, 0, 0), RecipeText.Item(value, 1, 0)); break;
            default: throw new FormatException($"unknown key {key}");
        }
    }
}
