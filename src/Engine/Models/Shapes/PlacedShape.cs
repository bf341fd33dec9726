/*
 * Holds the centre and turn of a shape and brings points into its own axes, where the subclass
 * measures them. Bounds turns the subclass's Extent back into the axes of the body.
 */
using System.Numerics;

namespace PawBrawl.Engine.Models.Shapes;

/// <summary>A shape around a centre, which can be turned.</summary>
abstract class PlacedShape : Shape
{
    public Vector3 Centre { get; private set; }

    Quaternion m_Back = Quaternion.Identity;
    bool m_Turned;

    protected PlacedShape(Vector3 centre, Quaternion turn)
    {
        Centre = centre;
        m_Back = Quaternion.Inverse(turn);
        m_Turned = !turn.IsIdentity;
    }

    /// <summary>Half the size along its own axes.</summary>
    protected abstract Vector3 Extent { get; }

    public override (Vector3 Min, Vector3 Max) Bounds
    {
        get
        {
            var m = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(m_Back));
            // Each row is one of the shape's own axes after turning; adding their absolute reaches
            // gives a box that holds the turned extent.
            var reach = Vector3.Abs(new(m.M11, m.M12, m.M13)) * Extent.X
                + Vector3.Abs(new(m.M21, m.M22, m.M23)) * Extent.Y
                + Vector3.Abs(new(m.M31, m.M32, m.M33)) * Extent.Z;
            return (Centre - reach, Centre + reach);
        }
    }

    protected Vector3 Local(Vector3 point) => m_Turned ? Vector3.Transform(point - Centre, m_Back) : point - Centre;

    protected override void Mirror()
    {
        Centre = OtherSide(Centre);
        // Mirroring in x keeps turns about x and reverses those about y and z.
        m_Back = new(m_Back.X, -m_Back.Y, -m_Back.Z, m_Back.W);
    }
}
