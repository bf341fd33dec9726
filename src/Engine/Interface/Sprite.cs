using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface.Drawing;
using PawBrawl.Engine.Interface.Icons;

namespace PawBrawl.Engine.Interface;

/// <summary>A picture for images: drawn from shapes, sharp at every size, a part of a texture, or a box of the theme.</summary>
public sealed class Sprite
{
    internal readonly FieldCell[] Cells = [];

    public Sprite(string name, IconRecipe recipe)
    {
        Name = name;
        Recipe = recipe;
        Cells = new FieldCell[recipe.Layers.Count + 1];
        for (int i = 0; i < Cells.Length; i++) Cells[i] = new FieldCell();
    }

    /// <param name="part">In pixels from the texture's lower left corner; all of it when left out.</param>
    /// <param name="border">Pixels from the left, top, right and bottom edge that keep their size when it is stretched.</param>
    public Sprite(string name, Texture texture, Rect? part = null, Vector4 border = default)
    {
        Name = name;
        Texture = texture;
        Part = part ?? new Rect(0, 0, texture.Width, texture.Height);
        Border = border;
    }

    public Sprite(string name, string box) => (Name, Box) = (name, box);

    public string Name { get; }

    /// <summary>The box style that stands for the picture, or nothing.</summary>
    public string Box { get; } = "";

    public IconRecipe? Recipe { get; }
    public Texture? Texture { get; }
    public Rect Part { get; } = new(0, 0, 100, 100);
    public Vector4 Border { get; }

    /// <summary>In units, as it is shown without a given size.</summary>
    public Vector2 Size => Recipe != null ? new(48) : Part.Size;

    /// <summary>Whether the picture has anything at a place, as fractions of its size from the lower left corner.</summary>
    public bool Covers(Vector2 at)
    {
        if (Box.Length > 0) return true;
        if (Recipe != null) return Recipe.Covers(at.X * 100, 100 - at.Y * 100);
        int x = (int)(Part.X + at.X * Part.Width), y = Texture!.Height - 1 - (int)(Part.Y + at.Y * Part.Height);
        return x >= 0 && y >= 0 && x < Texture.Width && y < Texture.Height && (Texture.Pixels.Length == 0 || Texture[x, y].A > 0.1f);
    }
}

/// <summary>Icons written as text, one a file; "box NAME" takes a box of the theme, so that code may change it like a picture.</summary>
sealed class IconReader : IAssetReader
{
    public string Extension => ".icon";
    public Type AssetType => typeof(Sprite);

    public object Read(AssetFile file)
    {
        string name = Path.GetFileName(file.Address), text = file.ReadText();
        if (text.StartsWith("box ")) return new Sprite(name, text[4..].Trim());
        try { return new Sprite(name, new IconRecipe(text)); }
        catch (FormatException e) { throw new ContentException(1, e.Message); }
    }
}
