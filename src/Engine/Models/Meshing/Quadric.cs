/*
 * Keeps a weighted sum of squared plane distances in ten numbers, however many planes go in.
 * AddPlane and Add fill it, At reads the sum at a point and TryBest solves for the lowest one.
 */
using System.Numerics;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>Sum of squared distances to a set of planes.</summary>
struct Quadric
{
    double m_XX, m_XY, m_XZ, m_XW, m_YY, m_YZ, m_YW, m_ZZ, m_ZW, m_WW;

    /// <summary>
    /// The normal needs length 1 for this to measure distance. The plane y = 2 with weight 3 gives
    /// YY 3, YW -6 and WW 12, so At (0, 5, 0) is 75 - 60 + 12 = 27, or 3 times 3 squared.
    /// </summary>
    public void AddPlane(Vector3 normal, Vector3 through, double weight)
    {
        double x = normal.X, y = normal.Y, z = normal.Z, w = -Vector3.Dot(normal, through);
        m_XX += weight * x * x;
        m_XY += weight * x * y;
        m_XZ += weight * x * z;
        m_XW += weight * x * w;
        m_YY += weight * y * y;
        m_YZ += weight * y * z;
        m_YW += weight * y * w;
        m_ZZ += weight * z * z;
        m_ZW += weight * z * w;
        m_WW += weight * w * w;
    }

    public void Add(in Quadric other)
    {
        m_XX += other.m_XX;
        m_XY += other.m_XY;
        m_XZ += other.m_XZ;
        m_XW += other.m_XW;
        m_YY += other.m_YY;
        m_YZ += other.m_YZ;
        m_YW += other.m_YW;
        m_ZZ += other.m_ZZ;
        m_ZW += other.m_ZW;
        m_WW += other.m_WW;
    }

    public readonly double At(Vector3 p) =>
        m_XX * p.X * p.X + 2 * m_XY * p.X * p.Y + 2 * m_XZ * p.X * p.Z + 2 * m_XW * p.X
        + m_YY * p.Y * p.Y + 2 * m_YZ * p.Y * p.Z + 2 * m_YW * p.Y + m_ZZ * p.Z * p.Z + 2 * m_ZW * p.Z + m_WW;

    /// <summary>The point with the smallest sum, unless the planes leave it open.</summary>
    public readonly bool TryBest(out Vector3 best)
    {
        best = default;
        double yz = m_YY * m_ZZ - m_YZ * m_YZ, xz = m_XY * m_ZZ - m_YZ * m_XZ, xy = m_XY * m_YZ - m_YY * m_XZ;
        var size = m_XX * yz - m_XY * xz + m_XZ * xy;
        // Cramer's rule divides by this determinant. It is near zero when the planes are all
        // parallel or all run along one line, as no single point is then lowest.
        if (Math.Abs(size) < 1e-13) return false;
        double yw = m_YW * m_ZZ - m_YZ * m_ZW, zw = m_YW * m_YZ - m_YY * m_ZW, xw = m_XY * m_ZW - m_YW * m_XZ;
        best = new(
            (float)(-(m_XW * yz - m_XY * yw + m_XZ * zw) / size),
            (float)(-(m_XX * yw - m_XW * xz + m_XZ * xw) / size),
            (float)(-(-m_XX * zw - m_XY * xw + m_XW * xy) / size));
        return true;
    }
}
