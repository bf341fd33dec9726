/*
 * Checks the picture tools: blending and resizing pixels, packing sprites into atlas pages,
 * showing sprites on meshes, and the components that change how a renderer or camera draws. Small
 * plain-coloured textures stand for sprites, so a single pixel tells which sprite lies where. The
 * atlas tests set static options of AtlasMaker before packing and read the written files back
 * through Written. Component tests build scene objects and step frames where a component needs
 * them to take effect.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Pictures;
using PawBrawl.Services.Input;
using PawBrawl.Services.Pictures;

namespace PawBrawl.Game.Tests.Services;

public sealed class PictureToolTests : IDisposable
{
    static readonly Color s_Red = new(1, 0, 0), s_Blue = new(0, 0, 1);

    /// <summary>
    /// A single empty file is enough to get a temporary content folder instead of the repository's.
    /// </summary>
    readonly ContentGame m_Content = new([("Empty.txt", "")]);

    public void Dispose() => m_Content.Dispose();

    static Texture Plain(int width, int height, Color color, string name = "")
    {
        var texture = Tex.Create(width, height, Enumerable.Repeat(color, width * height).ToArray());
        texture.Name = name;
        return texture;
    }

    static string Written(string file) => File.ReadAllText(Path.Combine(IO.DataPath, file));

    /// <summary>
    /// The source is (1, 0, 0, .5) and the target (0, 0, 1, 1). In the first case alpha is .5 * .5
    /// + 1 * .5 = .75, or BF. In the second the sum of 1.5 is held at FF. In the third red and blue
    /// cancel each other and only alpha is left. In the last the colour factor is min(.5, 1 - 1) =
    /// 0, which leaves the blue.
    /// </summary>
    [Theory]
    [InlineData(EBlendFactor.SrcAlpha, EBlendFactor.InvSrcAlpha, "80007FBF")]
    [InlineData(EBlendFactor.One, EBlendFactor.One, "FF00FFFF")]
    [InlineData(EBlendFactor.DestColor, EBlendFactor.Zero, "00000080")]
    [InlineData(EBlendFactor.SrcAlphaSat, EBlendFactor.InvSrcColor, "0000FFFF")]
    public void Half_red_over_blue(EBlendFactor src, EBlendFactor dst, string expected) =>
        Assert.Equal(expected, Tex.BlendTextures(Plain(1, 1, s_Red.Faded(.5f)), Plain(1, 1, s_Blue), src, dst)![0, 0].ToString());

    [Fact]
    public void Pictures_are_laid_in_the_middle_resized_and_turned()
    {
        var canvas = Tex.GetPixels(Plain(2, 2, s_Red), 4, 4);
        // The margin is (4 - 2) / 2 = 1, so red fills columns 1 and 2 of rows 1 and 2: 4 + 1 = 5,
        // 6, 9 and 10.
        Assert.Equal([5, 6, 9, 10], Enumerable.Range(0, 16).Where(i => canvas[i] == s_Red));

        // The red of each pixel holds its index divided by 15, so the picked pixels can be told
        // after resizing: every second one of every second row.
        var picture = Tex.Create(4, 4, [.. Enumerable.Range(0, 16).Select(i => new Color(i / 15f, 0, 0))]);
        Tex.Resize(ref picture, .5f, Tex.EInterpolation.None);
        Assert.Equal([0, 2, 8, 10], Tex.GetPixels(picture).Select(pixel => (int)MathF.Round(pixel.R * 15)));

        Color[] screen = [s_Red, s_Blue, s_Blue, s_Blue, s_Blue, s_Blue];
        int Red(EDeviceOrientation orientation) => Array.IndexOf(Tex.Turn(screen, 3, 2, orientation), s_Red);
        // One red corner is followed through the turns. Upside down it goes from first to last; on
        // its side the picture is 2 wide and 3 high, so index 4 is the start of the last row and
        // index 1 the end of the first.
        Assert.Equal((0, 5, 4, 1), (Red(EDeviceOrientation.Portrait), Red(EDeviceOrientation.PortraitUpsideDown), Red(EDeviceOrientation.LandscapeLeft), Red(EDeviceOrientation.LandscapeRight)));
    }

    [Fact]
    public void The_manual_packer_lets_a_page_grow_and_writes_where_its_sprites_are()
    {
        AtlasMaker.UsePackTexture = false;
        var page = AtlasMaker.MakeAtlas([Plain(64, 64, s_Blue, "b-1"), Plain(64, 64, s_Red, "a")])!;
        // The sprite "a" comes first on the page although it was given second. The page has grown
        // from the 64 of one sprite to 128 for both.
        Assert.Equal((128, s_Red, s_Blue), (page.Width, page[0, 127], page[64, 127]));
        // Places and sizes are fractions of the page, 64 / 128 = .5, and "b-1" becomes b_1 because
        // a hyphen cannot stand in a C# name.
        Assert.Equal("""
            using PawBrawl.Services.Pictures;
            public class FileName
            {
            	public static SpriteData a = new SpriteData(0.000f, 0.000f, 0.500f, 0.500f);
            	public static SpriteData b_1 = new SpriteData(0.500f, 0.000f, 0.500f, 0.500f);
            }
            """, Written("FileName.cs"));

        // A page now has room for one sprite of 64 x 64, so "a" fills the first page and "b" the
        // second, and the classes are numbered up to 03.
        AtlasMaker.SizeMax = 64;
        AtlasMaker.MakeAtlas([Plain(64, 64, s_Blue, "b"), Plain(64, 64, s_Red, "a"), Plain(100, 10, s_Red, "c")]);
        Assert.Contains("class FileName03", Written("FileName03.cs"));
        Assert.Equal([s_Red, s_Blue], new[] { "FileName/FileName.png", "FileName/FileName02.png" }.Select(file => ImageFile.Decode(File.ReadAllBytes(Path.Combine(IO.DataPath, file)))![0, 63]));
    }

    /// <summary>The second one just fits beside the first, without its padding, and the third stands right behind it once the page has grown.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(4, 2)]
    public void Sprites_that_lie_close_together_stay_whole(int padding, int half)
    {
        (AtlasMaker.Padding, AtlasMaker.PaddingHalfSize) = (padding, half);
        // With a padding of 2 the first two need 64 + 2 + 62 = 128, exactly a page; the second
        // one's own padding would reach past the edge.
        List<STexture> sprites = [new(Plain(64, 64, s_Red, "a")), new(Plain(64 - padding, 64, s_Blue, "b")), new(Plain(100, 64, Color.White, "c"))];
        var page = Assert.Single(AtlasMaker.Process(sprites, export: false, out _, "")!);
        // Each sprite has its own colour, so one drawn over another, or cut off, would leave fewer
        // pixels than its width times 64.
        Assert.Equal(sprites.Select(sprite => sprite.Texture.Width * 64), new[] { s_Red, s_Blue, Color.White }.Select(color => Tex.GetPixels(page).Count(pixel => pixel == color)));
    }

    [Fact]
    public void All_sprites_find_room_on_one_page()
    {
        (AtlasMaker.SizeMax, AtlasMaker.Padding, AtlasMaker.ExportAsJson) = (194, 2, true);
        // Sizes run from 30 x 60 to 38 x 52, each with its own shade, so that a sprite in the
        // wrong place is noticed.
        var sprites = Enumerable.Range(0, 9).Select(i => Plain(30 + i, 60 - i, new(i / 8f, 1, 0), $"s{i}")).ToList();
        var page = AtlasMaker.MakeAtlas(sprites)!;
        Assert.InRange(page.Width, 1, 194);
        // Pairs sprites and frames by position, so the file must list them in the order in which
        // they were given.
        foreach (var (sprite, frame) in sprites.Zip(System.Text.Json.JsonDocument.Parse(Written("FileName/FileName.txt")).RootElement.GetProperty("frames").EnumerateObject()))
        {
            var at = frame.Value.GetProperty("spriteSourceSize");
            int Of(string side) => at.GetProperty(side).GetInt32();
            // The file counts y from the top and the texture from the bottom, hence the
            // subtraction from the height. The first and the last corner are compared, which also
            // checks width and height.
            Assert.Equal((sprite.Name, sprite[0, 0], sprite[0, 0]), (frame.Name, page[Of("x"), page.Height - 1 - Of("y")], page[Of("x") + Of("w") - 1, page.Height - Of("y") - Of("h")]));
        }
    }

    [Fact]
    public void A_mesh_shows_one_sprite_and_then_another()
    {
        ModifyUV.PushClassToAtlasTable(new("Game.Items", new Dictionary<string, SpriteData?> { ["Coin"] = new(.5f, .25f, .25f, .25f), ["Gem"] = new(0, 0, .5f, .5f) }));
        var material = new Material { Name = "Atlas" };
        material.SetTexture("_MainTex", Plain(4, 4, s_Red, "Items_hd"));
        var obj = new SceneObject("Coin_gold");
        obj.Add<PictureRenderer>(r => (r.SharedMesh, r.SharedMaterials) = (MeshCreator.CreateQuad(default, Vector3.UnitX, new(1, 1, 0), Vector3.UnitY), [material]));
        // Names are cut at these marks before the lookup: "Coin_gold" becomes "Coin" and
        // "Items_hd" becomes "Items", which finds the table of Game.Items.
        var sprite = obj.Add<ModifyUV>(m => (m.CleanNameFrom, m.CleanSheetNameFrom) = ("_", "_hd"));
        Vector2[] Shown() => obj.Get<PictureRenderer>()!.Mesh!.Uv;

        m_Content.Game.Frames();
        // Coin starts at (.5, .25) and is .25 wide and high, so u runs to .75 and v to .5.
        Assert.Equal([new(.5f, .25f), new(.75f, .25f), new(.5f, .5f), new(.75f, .5f)], Shown());
        // Nothing has changed since the last time, so there is nothing to do and the answer is
        // false.
        Assert.False(sprite.ModifyUVs());
        sprite.SetName("Gem", reverseX: true, reverseY: false);
        Assert.Equal([new(.5f, 0), new(0, 0), new(.5f, .5f), new(0, .5f)], Shown());
        sprite.Enabled = false;
        // While disabled the mesh shows the whole texture, still mirrored, so the first corner is
        // at u = 1.
        Assert.Equal(new(1, 0), Shown()[0]);
        sprite.Enabled = true;
        Assert.Equal(new(.5f, 0), Shown()[0]);
        sprite.OverScale = 1;
        sprite.ModifyUVs();
        // At a scale of 1 the area shrinks to a single point.
        Assert.Single(Shown().Distinct());
        sprite.OverScale = 0;
        sprite.ModifyUVs();
        // The coordinates come back exactly, so they are worked out from the sprite and not from
        // those shown before, which had all become equal.
        Assert.Equal([new(.5f, 0), new(0, 0), new(.5f, .5f), new(0, .5f)], Shown());
        sprite.Name = "Pearl";
        // Also shows that the steps before raised no error, since this is the first time the
        // errors are taken.
        Assert.Contains("FieldInfo is null on 'Coin_gold'", Assert.Single(m_Content.Game.TakeErrors()));
    }

    [Fact]
    public void An_atlas_that_was_missed_can_still_be_made_known()
    {
        var obj = new SceneObject("Coin");
        obj.Add<PictureRenderer>(r => r.SharedMesh = MeshCreator.CreateQuad(default, Vector3.UnitX, new(1, 1, 0), Vector3.UnitY));
        var sprite = obj.Add<ModifyUV>(m => m.OverridenSheetName = "Late");
        m_Content.Game.Frames();
        // The frame runs before the table is known, so the component reports the missing atlas.
        Assert.Contains("please add it", m_Content.Game.TakeErrors()[^1]);
        ModifyUV.PushClassToAtlasTable(new("Late", new Dictionary<string, SpriteData?> { ["Coin"] = new(.5f, 0, .5f, 1) }), log: true);
        // Initialize can be called again after that failure and now finds the sprite.
        Assert.True(sprite.Initialize());
    }

    /// <summary>
    /// The third part of the modifier is pi for all of them. After one second the linear style has
    /// moved by x and y, while the horizontal snake has swung to the other side: .2 * cos(pi) =
    /// -.2.
    /// </summary>
    [Theory]
    [InlineData(ModifyOffsetUV.EStyle.Linear, 1, .2f, 1, .2f)]
    [InlineData(ModifyOffsetUV.EStyle.HorizontalSnake, 1, .2f, 1, -.2f)]
    [InlineData(ModifyOffsetUV.EStyle.VerticalSnake, .5f, 5, .5f, .5f)]
    public void A_picture_runs_or_winds_over_its_surface(ModifyOffsetUV.EStyle style, float x, float y, float afterX, float afterY)
    {
        var obj = new SceneObject("Water");
        var renderer = obj.Add<PictureRenderer>();
        obj.Add<ModifyOffsetUV>(m => (m.Style, m.OffsetModifier) = (style, new(x, y, MathF.PI)));
        m_Content.Game.Seconds(1);
        var area = renderer.Material.GetTextureArea("_MainTex");
        // The offset is in Z and W of the area. Rounding takes out what the many small frame steps
        // add up to.
        Assert.Equal((afterX, afterY), (MathF.Round(area.Z, 2), MathF.Round(area.W, 2)));
    }

    [Fact]
    public void One_renderer_gets_a_colour_and_the_material_stays_shared()
    {
        var shared = new Material { Name = "Shared" };
        PictureRenderer Show(string name) => new SceneObject(name).Add<PictureRenderer>(r => r.SharedMaterials = [shared]);
        var (one, other) = (Show("One"), Show("Other"));
        // The colour goes to the look of this renderer, not to the material, which would have
        // changed the other one too.
        one.Object.Add<TQMaterialPropertyBlock>().SetProperty(s_Red, "_EmissionColor");
        Assert.Equal((s_Red, Color.Black, shared), (one.Look.Emission, other.Look.Emission, one.SharedMaterials[0]));
    }

    [Fact]
    public void Only_cameras_of_the_screen_draw_into_the_view()
    {
        var portrait = new TargetTexture(8, 8);
        Camera Look(TargetTexture? target, uint mask) => new SceneObject("Camera").Add<Camera>(c => (c.Target, c.CullingMask) = (target, mask));
        var (screen, booth) = (Look(null, uint.MaxValue), Look(portrait, 1));
        var view = new SceneObject("View").Add<RTTHelper>();
        // The view starts inactive, yet the screen camera has already lost the highest bit of its
        // mask. Its target stays null until the view is switched on.
        Assert.Equal((false, null, 0x7FFFFFFFu), (view.Active, screen.Target, screen.CullingMask));
        view.Toggle();
        Assert.NotNull(screen.Target);
        // Drawing into a texture must not cost the camera its place as main camera.
        Assert.Same(screen, Visuals.Current.MainCamera);
        // The booth camera already had a target of its own, so its target and mask are left alone.
        Assert.Equal((portrait, 1u), (booth.Target, booth.CullingMask));
        view.Object.DestroyNow();
        // Destroying the view while it is active has to give the camera back to the screen.
        Assert.Null(screen.Target);
    }
}
