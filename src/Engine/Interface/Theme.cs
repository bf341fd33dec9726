using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>The look of the whole interface in one file: colours by role, boxes and texts by name.</summary>
public sealed class Theme : DataAsset
{
    public const string c_Address = "UI/Theme";

    readonly BoxLook m_NoBox = new();
    readonly TextStyle m_NoText = new();

    public Dictionary<string, Color> Colors { get; set; } = [];
    public Dictionary<string, BoxLook> Boxes { get; set; } = [];
    public Dictionary<string, TextStyle> Texts { get; set; } = [];

    /// <summary>Grows when the file was changed while running.</summary>
    public int Version { get; private set; }

    protected internal override void OnLoaded() => Version++;

    public BoxLook Box(string name) => Boxes.GetValueOrDefault(name, m_NoBox);
    public TextStyle Text(string name) => Texts.GetValueOrDefault(name, m_NoText);

    /// <summary>A role, or one of the plain words that texts use.</summary>
    public Color? Find(string color) => Colors.TryGetValue(color, out var found) ? found : color switch
    {
        "white" => Color.White,
        "black" => Color.Black,
        "red" => new Color(1, 0, 0),
        "green" => new Color(0, 0.7f, 0),
        "blue" => new Color(0, 0.3f, 1),
        "yellow" => new Color(1, 0.9f, 0.54f),
        "grey" or "gray" => new Color(0.5f, 0.5f, 0.5f),
        _ => null,
    };
}
