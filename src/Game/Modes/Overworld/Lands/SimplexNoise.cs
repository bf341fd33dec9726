/*
 * Computes three-dimensional simplex noise from a seeded table of bytes. Generate skews a point
 * onto a grid of cubes, finds which of the six tetrahedra of its cube holds it, and adds up what
 * the four corners give. Randomize fills the table that Generate reads, so calling it again
 * changes the field for all later points.
 */
using System.Numerics;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>A smooth random field in space, -1 to 1, the same for the same seed on every machine.</summary>
public sealed class SimplexNoise
{
    const int c_Size = 256;
    /// <summary>
    /// Skewing and its inverse for three dimensions. Grid corner (1, 0, 0) lies at (5/6, -1/6,
    /// -1/6) in space.
    /// </summary>
    const double c_Skew = 1 / 3.0, c_Unskew = 1 / 6.0;

    /// <summary>
    /// The table stands here twice, so that an index of up to 255 + 255 = 510 needs no wrapping.
    /// </summary>
    readonly int[] m_Random = new int[2 * c_Size];

    public SimplexNoise(int seed = 0) => Randomize(seed);

    static ReadOnlySpan<byte> Source =>
    [
        151, 160, 137, 91, 90, 15, 131, 13, 201, 95, 96, 53, 194, 233, 7, 225, 140, 36, 103, 30, 69, 142, 8, 99, 37, 240, 21, 10, 23, 190, 6, 148,
        247, 120, 234, 75, 0, 26, 197, 62, 94, 252, 219, 203, 117, 35, 11, 32, 57, 177, 33, 88, 237, 149, 56, 87, 174, 20, 125, 136, 171, 168, 68, 175,
        74, 165, 71, 134, 139, 48, 27, 166, 77, 146, 158, 231, 83, 111, 229, 122, 60, 211, 133, 230, 220, 105, 92, 41, 55, 46, 245, 40, 244, 102, 143, 54,
        65, 25, 63, 161, 1, 216, 80, 73, 209, 76, 132, 187, 208, 89, 18, 169, 200, 196, 135, 130, 116, 188, 159, 86, 164, 100, 109, 198, 173, 186, 3, 64,
        52, 217, 226, 250, 124, 123, 5, 202, 38, 147, 118, 126, 255, 82, 85, 212, 207, 206, 59, 227, 47, 16, 58, 17, 182, 189, 28, 42, 223, 183, 170, 213,
        119, 248, 152, 2, 44, 154, 163, 70, 221, 153, 101, 155, 167, 43, 172, 9, 129, 22, 39, 253, 19, 98, 108, 110, 79, 113, 224, 232, 178, 185, 112, 104,
        218, 246, 97, 228, 251, 34, 242, 193, 238, 210, 144, 12, 191, 179, 162, 241, 81, 51, 145, 235, 249, 14, 239, 107, 49, 192, 214, 31, 181, 199, 106, 157,
        184, 84, 204, 176, 115, 121, 50, 45, 127, 4, 150, 254, 138, 236, 205, 93, 222, 114, 67, 29, 24, 72, 243, 141, 128, 195, 78, 66, 215, 61, 156, 180,
    ];

    /// <summary>The middles of a cube's edges.</summary>
    static ReadOnlySpan<sbyte> Grad3 => [1, 1, 0, -1, 1, 0, 1, -1, 0, -1, -1, 0, 1, 0, 1, -1, 0, 1, 1, 0, -1, -1, 0, -1, 0, 1, 1, 0, -1, 1, 0, 1, -1, 0, -1, -1];

    public void Randomize(int seed)
    {
        // Folds the seed's four bytes into one, so seeds 1 and 256 give the same field, and 0
        // leaves the bytes as they are.
        int mix = (seed ^ seed >> 8 ^ seed >> 16 ^ seed >> 24) & 0xFF;
        for (int i = 0; i < m_Random.Length; i++) m_Random[i] = Source[i % c_Size] ^ mix;
    }

    public float Generate(Vector3 at) => Generate(at.X, at.Y, at.Z);

    public float Generate(float x, float y, float z)
    {
        double skew = ((double)x + y + z) * c_Skew;
        int i = Floor(x + skew), j = Floor(y + skew), k = Floor(z + skew);
        double back = (i + j + k) * c_Unskew;
        double x0 = x - (i - back), y0 = y - (j - back), z0 = z - (k - back);
        // From the corner at the origin to the opposite one, along the greatest part first.
        int xRank = (x0 >= y0 ? 1 : 0) + (x0 >= z0 ? 1 : 0), yRank = (x0 < y0 ? 1 : 0) + (y0 >= z0 ? 1 : 0), zRank = 3 - xRank - yRank;
        double sum = 0;
        for (int corner = 0; corner < 4; corner++)
        {
            // Ranks are 2, 1 and 0, and each corner steps along one more axis. For (0.5, 0.2, 0.1)
            // the corners are (0,0,0), (1,0,0), (1,1,0) and (1,1,1).
            int di = xRank >= 3 - corner ? 1 : 0, dj = yRank >= 3 - corner ? 1 : 0, dk = zRank >= 3 - corner ? 1 : 0;
            double dx = x0 - di + corner * c_Unskew, dy = y0 - dj + corner * c_Unskew, dz = z0 - dk + corner * c_Unskew;
            double t = 0.6 - dx * dx - dy * dy - dz * dz;
            // A corner too far away gives nothing. Without this the fourth power would turn a
            // negative t positive again.
            if (t <= 0) continue;
            // The mask wraps negative cells too: -1 becomes 255. The remainder picks one of twelve
            // directions, and 3 is the length of each in Grad3.
            int gradient = 3 * (m_Random[(i + di & 255) + m_Random[(j + dj & 255) + m_Random[k + dk & 255]]] % 12);
            sum += t * t * t * t * (Grad3[gradient] * dx + Grad3[gradient + 1] * dy + Grad3[gradient + 2] * dz);
        }
        // Stretches the small sum to the field's range; at a grid corner such as (0, 0, 0) it is
        // 0.
        return (float)(32 * sum);
    }

    /// <summary>One less for all negative numbers, whole ones too.</summary>
    static int Floor(double value) => value < 0 ? (int)value - 1 : (int)value;
}
