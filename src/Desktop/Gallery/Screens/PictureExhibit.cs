using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Pictures;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.Services.Pictures;

namespace PawBrawl.Desktop.Gallery.Screens;

/// <summary>
/// What code does with pictures. "Atlas" lays photos on one picture and shows them from there in turn, "Blends" mixes and
/// resizes them, "Meshes" are made to wear them, and in "ScreenView" the whole view is a picture every other moment.
/// </summary>
public sealed class PictureExhibit : Exhibit
{
    const float c_Turn = 1.2f;

    public override IEnumerable<string> Names => ["Atlas", "Blends", "Meshes", "ScreenView"];

    public override void Show(string name)
    {
        if (name == "ScreenView") ShowScreenView();
        else if (name == "Blends") PhotoShoot.Begin(ShowBlends);
        else
        {
            Stand.Build(new(0, 2.6f, 11), new(0, 1.6f, 0), 26);
            PhotoShoot.Begin(name == "Atlas" ? ShowAtlas : ShowMeshes);
        }
    }

    /// <summary>The whole atlas, and frames that each show one sprite after the other.</summary>
    static void ShowAtlas(List<Texture> photos)
    {
        List<STexture> sprites = [.. photos.Concat(photos.Select(photo => Changed(photo, Tex.ConvertToGreyScale, "Grey"))).Select(photo => new STexture(photo))];
        AtlasMaker.Process(sprites, export: false, out var page, "");
        page!.Name = "Photos";
        ModifyUV.PushClassToAtlasTable(new(page.Name, sprites.ToDictionary(sprite => sprite.Texture.Name, sprite => (SpriteData?)new SpriteData(
            sprite.Offset.X / page.Width, sprite.Offset.Y / page.Height, sprite.Texture.Width / (float)page.Width, sprite.Texture.Height / (float)page.Height))));

        Put("Board", new(-2.4f, 1.6f, 0), Quad(2.8f), null, "1D3B5C");
        Put("Page", new(-2.4f, 1.6f, .05f), Quad(2.6f), page);
        for (int i = 0; i < 4; i++)
        {
            var at = new Vector3(.4f + i % 2 * 1.5f, .95f + i / 2 * 1.4f, 0);
            Put("Frame", at, Quad(1.3f), null, "FFF4DC");
            var frame = Put(photos[i].Name, at + new Vector3(0, 0, .05f), Quad(1.15f), page);
            var sprite = frame.Add<ModifyUV>();
            int next = i * 2;
            Repeat(frame, () => sprite.SetName(sprites[++next % sprites.Count].Texture.Name, reverseX: next % 2 == 0, reverseY: false));
        }
    }

    static void ShowBlends(List<Texture> photos)
    {
        var desk = SoundExhibit.Build("Prototype/PictureDesk");
        var sky = Tex.Create(128, 128, [.. Enumerable.Range(0, 128 * 128).Select(i => Color.Lerp(Color.Parse("FFD35C"), Color.Parse("3F7BD8"), i / 128 / 127f))]);
        var creature = photos[0];
        foreach (var (src, dst) in (ReadOnlySpan<(EBlendFactor, EBlendFactor)>)[(EBlendFactor.SrcAlpha, EBlendFactor.InvSrcAlpha), (EBlendFactor.One, EBlendFactor.One),
            (EBlendFactor.DestColor, EBlendFactor.Zero), (EBlendFactor.InvDestColor, EBlendFactor.One), (EBlendFactor.Zero, EBlendFactor.SrcAlpha), (EBlendFactor.SrcAlpha, EBlendFactor.InvSrcColor)])
            Add($"{src} {dst}", Tex.BlendTextures(creature, sky, src, dst)!);
        Add("Grey", Changed(creature, Tex.ConvertToGreyScale, "Grey"));
        foreach (var mode in Enum.GetValues<Tex.EInterpolation>())
        {
            var small = creature;
            Tex.Resize(ref small, 24, 24, Tex.EInterpolation.None);
            Tex.Resize(ref small, 128, 128, mode);
            Add("Enlarged, " + mode, small);
        }
        foreach (var photo in photos.Skip(3)) Add(photo.Name, photo);

        void Add(string label, Texture picture)
        {
            var card = World.Assets.Load<SceneObject>("Prototype/PictureCard")!.Copy(desk.Find("Cards")!);
            card.Find("Picture")!.Get<RawImage>()!.Texture = picture;
            card.Find("Label")!.Get<Text>()!.Value = label;
        }
    }

    /// <summary>Above: the shapes, the second with its picture laid evenly. Below: flat and round light, a running and a winding picture, one with a colour of its own.</summary>
    static void ShowMeshes(List<Texture> photos)
    {
        var tiles = Tiles(photos);
        Vector3 a = new(-.75f, -.6f, 0), b = new(.75f, -.6f, 0), c = new(.35f, .6f, 0), d = new(-.35f, .6f, 0);
        PictureMesh[] shapes =
        [
            MeshCreator.CreateTrapezium(a, b, c, d, new(6, 6)), MeshCreator.CreateTrapezium(a, b, c, d, new(6, 6)), MeshCreator.CreateCurvedTrapezium(a, b, c, d, new(12, 6), curveDir: new(0, .5f, 0)),
            MeshCreator.CreateDonut(Vector3.Zero, .35f, .7f, 24), Quad(1.2f),
        ];
        for (int i = 0; i < shapes.Length; i++)
        {
            var shape = Put(shapes[i].Name, new(-3.2f + i * 1.6f, 2.5f, 0), shapes[i], tiles);
            if (i > 0 && shapes[i].Uv2.Length > 0) shape.Get<Renderer>()!.Material.Shader = PictureRenderer.c_Divided;
            else if (shapes[i].Uv2.Length > 0) shapes[i].Uv = [.. shapes[i].Uv.Select((_, k) => new Vector2(shapes[i].Vertices[k].X / 1.5f + .5f, shapes[i].Vertices[k].Y / 1.2f + .5f))];
        }

        for (int i = 0; i < 2; i++)
        {
            var gem = Put("Gem", new(-3.2f + i * 1.6f, .95f, 0), Gem(), null, "7FD457");
            gem.Get<PictureRenderer>()!.IsSolid = true;
            if (i == 1) gem.Add<NoSharedVertices>();
            gem.Add<Spin>();
        }
        foreach (var (style, x) in (ReadOnlySpan<(ModifyOffsetUV.EStyle, float)>)[(ModifyOffsetUV.EStyle.Linear, 0), (ModifyOffsetUV.EStyle.HorizontalSnake, 1.6f)])
            Put(style.ToString(), new(x, .95f, 0), Quad(1.2f), tiles).Add<ModifyOffsetUV>(m => (m.Style, m.OffsetModifier) = (style, new(.25f, .15f, 6)));
        Put("Tinted", new(3.2f, .95f, 0), Quad(1.2f), tiles).Add<TQMaterialPropertyBlock>().SetProperty(Color.Parse("FF9C9C"));
    }

    static void ShowScreenView()
    {
        Stand.Build(new(0, 2.6f, 10.5f), new(0, .9f, 0), 26);
        for (int i = 0; i < 3; i++)
            World.Assets.Load<SceneObject>("Characters/Vuzizo/Vuzizo")!.Copy().Position = new((i - 1) * 1.8f, 0, 0);
        var view = new SceneObject("View").Add<RTTHelper>(v =>
        {
            v.Material = new Material { Name = "Old" };
            v.Material.SetColor("_Color", Color.Parse("FFD9A0"));
        });
        Repeat(view.Object, view.Toggle);

        // A photo of the place stands in it.
        Put("Frame", new(3.4f, 1.5f, -1), Quad(1.9f), null, "FFF4DC");
        var photo = Put("Photo", new(3.4f, 1.5f, -.95f), Quad(1.7f), null);
        Repeat(photo, () => photo.Get<Renderer>()!.Material.SetTexture("_MainTex", Tex.Screenshot(Visuals.Current.Cameras.Find(camera => camera.Name == "Camera")!, EDeviceOrientation.Portrait)), 3);
    }

    static Texture Changed(Texture texture, Action<Texture> change, string name)
    {
        var copy = new Texture(texture.Width, texture.Height, [.. texture.Pixels]) { Name = name + texture.Name };
        change(copy);
        return copy;
    }

    static PictureMesh Quad(float side) => MeshCreator.CreateQuad(new(-side / 2, -side / 2, 0), new(side / 2, -side / 2, 0), new(side / 2, side / 2, 0), new(-side / 2, side / 2, 0));

    /// <summary>Two photos in turn on light and dark squares, to be laid side by side.</summary>
    static Texture Tiles(List<Texture> photos)
    {
        const int c_Count = 4, c_Side = 64;
        var tiles = new Texture(c_Count * c_Side, c_Count * c_Side) { Wrap = ETextureWrap.Repeat };
        for (int i = 0; i < c_Count * c_Count; i++)
        {
            var (x, y) = (i % c_Count, i / c_Count);
            bool isDark = (x + y) % 2 == 0;
            var ground = Tex.Create(c_Side, c_Side, Enumerable.Repeat(Color.Parse(isDark ? "2E6FB0" : "FFE9B8"), c_Side * c_Side).ToArray());
            var photo = photos[isDark ? 0 : 3];
            Tex.Resize(ref photo, c_Side, c_Side, Tex.EInterpolation.Bilineare);
            var tile = Tex.BlendTextures(photo, ground)!;
            for (int row = 0; row < c_Side; row++)
                for (int column = 0; column < c_Side; column++) tiles[x * c_Side + column, y * c_Side + row] = tile[column, row] with { A = 1 };
        }
        return tiles;
    }

    /// <summary>Eight faces that share their corners.</summary>
    static PictureMesh Gem()
    {
        var gem = new PictureMesh
        {
            Name = "Gem", Vertices = [new(0, .7f, 0), new(.5f, 0, 0), new(0, 0, .5f), new(-.5f, 0, 0), new(0, 0, -.5f), new(0, -.7f, 0)],
            Triangles = [0, 1, 2, 0, 2, 3, 0, 3, 4, 0, 4, 1, 5, 2, 1, 5, 3, 2, 5, 4, 3, 5, 1, 4],
        };
        gem.RecalculateBounds();
        gem.RecalculateNormals();
        return gem;
    }

    static SceneObject Put(string name, Vector3 at, PictureMesh mesh, Texture? picture, string color = "FFFFFF")
    {
        var obj = new SceneObject(name) { Position = at };
        var material = new Material { Name = name };
        material.SetColor("_Color", Color.Parse(color));
        material.SetTexture("_MainTex", picture);
        obj.Add<PictureRenderer>(r => (r.SharedMesh, r.SharedMaterials) = (mesh, [material]));
        return obj;
    }

    static void Repeat(SceneObject owner, Action action, float seconds = c_Turn)
    {
        System.Collections.IEnumerator Run()
        {
            while (true)
            {
                yield return Wait.Seconds(seconds);
                action();
            }
        }
        owner.Components[0].StartRoutine(Run());
    }

    sealed class Spin : Component
    {
        protected override void OnUpdate() => Object.LocalAngles = new(0, (float)World.Time * 40, 0);
    }
}
