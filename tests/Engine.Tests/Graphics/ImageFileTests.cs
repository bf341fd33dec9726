/*
 * Checks that pictures come back from PNG exactly and from JPEG nearly so, that halving one
 * averages its pixels, and that bytes which are no picture give null.
 */
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Engine.Tests.Graphics;

public sealed class ImageFileTests
{
    [Fact]
    public void Pictures_survive_their_files()
    {
        var picture = new Texture(40, 24);
        for (var y = 0; y < 24; y++)
            for (var x = 0; x < 40; x++) picture[x, y] = new(x / 40f, y / 24f, .5f, x < 20 ? 1 : .25f);

        Assert.Equal(picture.Pixels, ImageFile.Decode(ImageFile.EncodePng(picture))!.Pixels);

        var photo = ImageFile.Decode(ImageFile.EncodeJpeg(picture))!;
        Assert.Equal((40, 24), (photo.Width, photo.Height));
        Assert.Equal(picture[10, 12].R, photo[10, 12].R, .05f);

        // Pixels 20 and 21 of rows 12 and 13 become one: red 20.5/40 = .51 and green 12.5/24 =
        // .52.
        var small = ImageFile.Resize(picture, 20, 12);
        Assert.Equal(.5f, small[10, 6].R, .03f);
        Assert.Equal(.52f, small[10, 6].G, .03f);
    }

    [Fact]
    public void What_is_no_picture_gives_none()
    {
        var png = ImageFile.EncodePng(new Texture(64, 64));
        Assert.Null(ImageFile.Decode([]));
        Assert.Null(ImageFile.Decode("no picture at all"u8.ToArray()));
        for (var length = 0; length < png.Length; length += 7) ImageFile.Decode(png[..length]);      // never throws

        // Byte 16 is the highest of the big-endian width in the PNG header, so 64 becomes
        // 0x7F000040.
        png[16] = 0x7F;       // a width of two thousand million
        Assert.Null(ImageFile.Decode(png));
    }
}
