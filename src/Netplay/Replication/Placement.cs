/*
 * Sends an optional spawn position and rotation as whole numbers of fixed steps, so what arrives
 * is rounded. Writing and reading each put a presence flag first, then the position, then the
 * rotation as angles; both sides must keep the same sequence, steps and orders, or everything
 * behind them in the packet is misread.
 */
using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Netplay.Wire;

namespace PawBrawl.Netplay.Replication;

/// <summary>Where an object was spawned. Objects that move afterwards need a component that tells.</summary>
public readonly record struct Placement(Vector3 Position, Quaternion Rotation)
{
    const double c_PositionStep = 0.001, c_AngleStep = 0.1;

    internal static void Write(BitWriter to, Placement? placement)
    {
        to.Put(placement != null);
        if (placement is not { } p) return;
        Write(to, p.Position, c_PositionStep, 12);
        Write(to, p.Rotation.ToAngles(), c_AngleStep, 0);
    }

    internal static Placement? Read(ref BitReader from)
    {
        if (!from.Flag()) return null;
        var position = Read(ref from, c_PositionStep, 12);
        return new Placement(position, Angles.ToRotation(Read(ref from, c_AngleStep, 0)));
    }

    static void Write(BitWriter to, Vector3 value, double step, int order)
    {
        to.Signed(WordForm.Pack(value.X, (float)step), order);
        to.Signed(WordForm.Pack(value.Y, (float)step), order);
        to.Signed(WordForm.Pack(value.Z, (float)step), order);
    }

    /// <summary>
    /// Arguments are evaluated left to right, so X, Y and Z are read as they were written.
    /// </summary>
    static Vector3 Read(ref BitReader from, double step, int order) =>
        new(WordForm.Unpack(from.Signed(order), step), WordForm.Unpack(from.Signed(order), step), WordForm.Unpack(from.Signed(order), step));
}
