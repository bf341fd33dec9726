using System.Globalization;
using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// Lets a template take text=, icon=, note= and value= for the parts below it called "Label", "Icon", "Note" and "Value".
/// On buttons it also gives them the size that suits the button's height.
/// </summary>
[ReadFirst, Requires(typeof(Area))]
public sealed class Caption : Component
{
    /// <summary>Sizes follow the height of the area.</summary>
    public bool Fits { get; set; }

    /// <summary>Of the label; 0 takes it from the height.</summary>
    public float TextSize { get; set; }

    public string Text { set => SetText("Label", value); }
    public string Note { set => SetText("Note", value); }

    /// <summary>On a slider or bar it is the slider's.</summary>
    public string Value
    {
        set
        {
            if (Get<Slider>() is { } slider) slider.Value = float.Parse(value, CultureInfo.InvariantCulture);
            else SetText("Value", value);
        }
    }

    public string Icon
    {
        set
        {
            foreach (var part in Parts("Icon"))
            {
                part.SetActive(value.Length > 0);
                if (part.Get<Image>() is { } image) image.Icon = value;
            }
        }
    }

    protected override void OnCreate()
    {
        if (!Fits) return;
        float height = Get<Area>()!.Wanted.Y;
        float size = TextSize > 0 ? TextSize : height >= 72 ? 30 : height >= 56 ? 24 : 20;
        bool hasText = false;
        foreach (var part in Parts("Label"))
        {
            if (part.Get<Text>() is not { } label) continue;
            label.FontSize = size;
            hasText |= part.Active && label.Value.Length > 0;
        }
        foreach (var part in Parts("Icon"))
            if (part.Get<Area>() is { } area) area.SizeDelta = new Vector2(hasText ? size * 1.35f : MathF.Min(height, Get<Area>()!.Wanted.X) * 0.58f);
    }

    void SetText(string name, string value)
    {
        foreach (var part in Parts(name))
            if (part.Get<Text>() is { } text) text.Value = value;
    }

    List<SceneObject> Parts(string name)
    {
        var parts = new List<SceneObject>();
        Collect(Object, name, parts);
        return parts;
    }

    /// <summary>What has a caption of its own keeps its parts.</summary>
    static void Collect(SceneObject o, string name, List<SceneObject> parts)
    {
        foreach (var child in o.Children)
        {
            if (child.Name == name) parts.Add(child);
            if (child.Get<Caption>() == null) Collect(child, name, parts);
        }
    }
}
